import { Component, type OnInit, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { User } from '../../session/user';
import { Users } from '../../storage/users';
import { ListState } from '../../ui/list/list-state';
import { MoreRows } from '../../ui/list/more-rows';
import { PostCard } from './post-card';
import { WallPosts } from './wall-posts';

/** The wall of one partner, as a part of that partner's page. */
@Component({
  selector: 'wall-tab',
  imports: [ListState, MoreRows, PostCard, TranslatePipe],
  template: `
    @for (post of items(); track post.id) {
      <app-post-card [post]="post" [user]="user()" />
    }
    <app-list-state
      [cards]="true"
      [state]="posts.list.state()"
      empty="COMUN_LABEL_NODATASHOW"
      (again)="posts.list.next()"
    />
    @if (accordeon() && posts.list.rows().length > max2see) {
      <button type="button" class="tap" [attr.aria-expanded]="!seeMore()" (click)="changeAccordeon()">
        {{ (seeMore() ? 'COMUN_SEE_MORE' : 'COMUN_SEE_LESS') | translate }}
      </button>
    }
    @if (!folded()) {
      <app-more-rows [list]="posts.list" />
    }
  `,
  styles: ':host { display: block } .tap { margin: 0 auto 16px }',
  host: { '[style.display]': "shown() ? null : 'none'" },
})
export class WallTabComponent implements OnInit {
  /** Whose wall it is. */
  readonly superdata = input.required<{ readonly id: number }>();
  /** Begins with the first posts alone. */
  readonly accordeon = input(false);
  /** It is read when it first shows. Out of view it keeps its posts, and what was typed below them. */
  readonly shown = input(true);

  /** How many posts a folded wall shows. */
  protected readonly max2see = 5;
  protected readonly posts = new WallPosts(() => ({ news: 'wall', wall_id: this.superdata().id }));
  protected readonly seeMore = signal(true);
  /** A folded wall reads no further: nobody would see it. */
  protected readonly folded = computed(
    () => this.accordeon() && this.seeMore() && this.posts.list.rows().length > this.max2see,
  );
  protected readonly items = computed(() =>
    this.folded() ? this.posts.list.rows().slice(0, this.max2see) : this.posts.list.rows(),
  );
  protected readonly user = signal(new Users(0, ''));
  private readonly account = inject(User);

  constructor() {
    const waiting = effect(() => {
      if (!this.shown()) return;
      waiting.destroy();
      untracked(() => void this.posts.list.restart());
    });
  }

  ngOnInit(): void {
    void this.loadUserInfo();
  }

  /** For the host's pull-to-refresh. */
  refresh(): Promise<void> {
    return this.posts.reload();
  }

  protected changeAccordeon(): void {
    this.seeMore.update((folded) => !folded);
  }

  private async loadUserInfo(): Promise<void> {
    const row = await this.account.loadLocalUserInfo().catch(() => null);
    if (!row) return; // nobody has signed in here
    this.user.set(row);
    await this.account.getFirmUserInfo(row);
  }
}
