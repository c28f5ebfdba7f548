import { Component, input } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { peopleOutline } from 'ionicons/icons';
import { Picture } from '../ui/page/picture';
import { DateUtcToLocalFromNowPipe } from '../ui/pipes/date-pipes';
import { type Person, authorName } from './author';
import type { ChatMessage } from './conversation';
import { wordsOf } from './words';

/** A conversation in a list; stands in an `ion-item`. */
@Component({
  selector: 'app-chat-row',
  imports: [DateUtcToLocalFromNowPipe, IonBadge, IonIcon, Picture],
  template: `
    @if (person()) {
      <app-picture [person]="true" [src]="picture()" [name]="name()" />
    } @else {
      <span class="pic"><ion-icon name="people-outline" aria-hidden="true" /></span>
    }
    <div class="text">
      <div class="line">
        <h2 class="name">{{ name() }}</h2>
        @if (last(); as message) {
          <span class="tiny">{{ message.date | dateUtcToLocalFromNow }}</span>
        }
      </div>
      <div class="line">
        <p class="note">
          @if (last(); as message) {
            {{ authorName(message.author_id, people()) }}: {{ wordsOf(message.body) }}
          }
        </p>
        @if (unread()) {
          <ion-badge color="danger">{{ unread() }}</ion-badge>
        }
      </div>
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      align-items: center;
      gap: 16px;
      min-width: 0;
    }
    .pic ion-icon {
      font-size: 1.5rem;
    }
    .line {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 8px;
    }
    .tiny,
    ion-badge {
      flex: none;
    }
    .note {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
  `,
})
export class ChatRow {
  readonly name = input.required<string>();
  readonly picture = input<string | false>('');
  readonly person = input(false);
  readonly unread = input(0);
  readonly last = input<ChatMessage>();
  /** Those in it whose plain names are known. */
  readonly people = input<readonly Person[]>([]);
  protected readonly authorName = authorName;
  protected readonly wordsOf = wordsOf;

  constructor() {
    addIcons({ peopleOutline });
  }
}
