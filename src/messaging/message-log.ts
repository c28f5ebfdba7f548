import {
  Component,
  type ElementRef,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { imageAddress } from '../server/image-address';
import { LocalConfigProvider } from '../storage/local-config';
import { ListState } from '../ui/list/list-state';
import { MoreRows } from '../ui/list/more-rows';
import { Picture } from '../ui/page/picture';
import { DateUtcToLocalFromNowPipe } from '../ui/pipes/date-pipes';
import { Written } from '../ui/page/written';
import { authorName } from './author';
import type { ChatMessage, Conversation } from './conversation';
import type { Draft } from './outbox';

/** What a log shows. Only a conversation that shows a message before the server has it has drafts. */
export interface Log<M extends ChatMessage>
  extends
    Pick<Conversation<M>, 'list' | 'messages' | 'me' | 'people'>,
    Partial<Pick<Conversation<M>, 'drafts' | 'sendAgain' | 'discard'>> {
  /** The picture of a partner, where the log has read its own. */
  pictureOf?(partner: number): string;
}

/**
 * A conversation from bottom to top: it rests on its newest message, and stays where it is while older ones come in above.
 * Fills an `ion-content` that does not scroll itself.
 */
@Component({
  selector: 'app-message-log',
  imports: [DateUtcToLocalFromNowPipe, IonSpinner, ListState, MoreRows, Picture, TranslatePipe, Written],
  templateUrl: './message-log.html',
  styleUrl: './message-log.scss',
})
export class MessageLog<M extends ChatMessage> {
  readonly chat = input.required<Log<M>>();
  /** A tap on a message opens it. */
  readonly opens = input(false);
  readonly open = output<M>();

  protected readonly drafts = computed(() => this.chat().drafts?.() ?? []);
  /** Somebody reads further up. */
  protected readonly away = signal(false);
  private readonly last = computed(() => this.chat().messages().at(-1)?.id ?? 0);
  /** What the newest message was when the reader went up. */
  private readonly known = linkedSignal({ source: this.away, computation: () => untracked(this.last) });
  protected readonly hasNews = computed(() => this.away() && this.last() > this.known());
  protected readonly authorName = authorName;

  private readonly config = inject(LocalConfigProvider);
  private readonly log = viewChild.required<ElementRef<HTMLElement>>('log');

  showNewest(): void {
    this.log().nativeElement.scrollTop = 0;
  }

  protected onScroll({ scrollTop }: HTMLElement): void {
    this.away.set(scrollTop < -100); // counted from the end
  }

  protected isMine({ author_id }: M): boolean {
    return !!author_id && author_id[0] === this.chat().me().id;
  }

  /** What has gone out may have arrived: the conversation tells once it is read. */
  protected isUnsent({ failed, after }: Draft): boolean {
    return failed() && (after === undefined || this.chat().list.state() !== 'loading');
  }

  protected getUserImg(partner: number | false): string {
    if (!partner) return '';
    return this.chat().pictureOf?.(partner) ?? imageAddress(this.config, 'res.partner', partner, 'image_small', 64);
  }
}
