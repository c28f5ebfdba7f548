import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OnClickEvents } from '../link-router';
import { LocalConfigProvider } from '../../storage/local-config';
import { FollowButton } from '../votes/follow-button';
import { Picture } from '../../ui/page/picture';
import { type Provider, type ProviderKind, countLabel } from './provider-kinds';
import { VoteBar } from '../votes/vote-bar';

/** A firm, a professional or a service in a list. Native elements throughout, because a long list holds hundreds of them. */
@Component({
  selector: 'app-provider-card',
  imports: [CurrencyPipe, FollowButton, Picture, TranslatePipe, VoteBar],
  templateUrl: './provider-card.html',
  styleUrl: './provider-card.scss',
  host: { class: 'card' },
})
export class ProviderCard<T extends Provider> {
  readonly record = input.required<T>();
  readonly kind = input.required<ProviderKind<T>>();
  /** Which kind of firm the list shows. */
  readonly config = input<string>();

  protected readonly countLabel = countLabel;
  protected readonly face = computed(() => this.kind().face(this.record()));
  protected readonly picture = computed(() => this.kind().picture(this.settings, this.record().id));

  private readonly links = inject(OnClickEvents);
  private readonly settings = inject(LocalConfigProvider);

  protected open(): void {
    const row = this.record();
    void this.links.onClick_Component({
      model: this.links[this.kind().action],
      id: row.id,
      row,
      config: this.config(),
    });
  }
}
