import { Component, type ElementRef, input, signal, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { sendOutline } from 'ionicons/icons';
import { mayHaveBeenWritten } from '../../server/failures';
import type { Users } from '../../storage/users';
import { AutosizeDirective } from '../../ui/form/autosize';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { OwnPicture } from './own-picture';

/** A line to comment in. What could not be sent stays there for another try. */
@Component({
  selector: 'app-write-line',
  imports: [AutosizeDirective, IonIcon, OwnPicture, TranslatePipe],
  template: `
    <div class="write">
      <app-own-picture [user]="user()" />
      <textarea
        #area
        class="write-area"
        autosize
        [rows]="rows()"
        [attr.aria-label]="'WALL_COMMENT_PH' | translate"
        [placeholder]="'WALL_COMMENT_PH' | translate"
        (input)="text.set(area.value)"
        (keydown.enter)="onEnter($event)"
      ></textarea>
      <button
        type="button"
        class="tap"
        [attr.aria-label]="'COMUN_SEND' | translate"
        [disabled]="!text().trim() || sending.busy()"
        (click)="eventSendComment()"
      >
        <ion-icon name="send-outline" aria-hidden="true" />
      </button>
    </div>
    @if (failure(); as text) {
      <p class="note" role="alert">{{ text | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .write {
      display: flex;
      align-items: center;
      gap: 8px;
      padding: 8px 4px 8px 16px;
    }
    .tap:enabled {
      color: var(--ion-color-primary);
    }
    .note {
      padding: 0 16px 8px 56px;
      color: var(--ion-color-danger);
    }
  `,
})
export class WriteLine {
  readonly user = input<Users>();
  readonly rows = input(1);
  readonly send = input.required<(text: string) => Promise<unknown>>();

  protected readonly text = signal('');
  protected readonly failure = signal('');
  protected readonly sending = new OneAtATime();
  private readonly area = viewChild.required<ElementRef<HTMLTextAreaElement>>('area');

  constructor() {
    addIcons({ sendOutline });
  }

  /** With Shift it begins a new line; while a word is being put together, it only chooses it. */
  protected onEnter(event: Event): void {
    if ((event as KeyboardEvent).isComposing) return;
    event.preventDefault();
    void this.eventSendComment();
  }

  protected async eventSendComment(): Promise<void> {
    const text = this.text();
    if (!text.trim()) return;
    const send = () => this.send()(text).then(() => true);
    const failed = (error: unknown) => {
      console.warn('eventSendComment:', error);
      this.failure.set(mayHaveBeenWritten(error) ? 'COMUN_MAYBE_SAVED' : 'COMUN_NOT_SENT');
    };
    this.failure.set('');
    if (await this.sending.run(send, { text: null, failed })) this.empty(text);
  }

  /** Somebody may have written on meanwhile. */
  private empty(sent: string): void {
    const area = this.area().nativeElement;
    area.value = area.value.startsWith(sent) ? area.value.slice(sent.length) : area.value;
    area.dispatchEvent(new Event('input'));
  }
}
