import { Component, type ElementRef, effect, model, output, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { send } from 'ionicons/icons';
import { AutosizeDirective } from '../ui/form/autosize';

/** The line to write messages in, last in a conversation's page. More tools go inside, before the text. */
@Component({
  selector: 'app-chat-line',
  imports: [AutosizeDirective, IonIcon, TranslatePipe],
  template: `
    <ng-content />
    <textarea
      #area
      class="write-area"
      autosize
      rows="1"
      enterkeyhint="send"
      autocapitalize="sentences"
      [attr.aria-label]="'MESSENGE_MSG_SEND' | translate"
      [placeholder]="'MESSENGE_MSG_SEND' | translate"
      (input)="text.set(area.value)"
      (keydown.enter)="onEnter($event)"
      (click)="tapped.emit()"
    ></textarea>
    <!-- no tap may take the focus away, and the keyboard with it: not even a second one, when nothing is left to send -->
    <button
      type="button"
      class="tap send"
      [attr.aria-label]="'MESSENGE_BTN_SEND' | translate"
      [attr.aria-disabled]="!text().trim()"
      (mousedown)="$event.preventDefault()"
      (click)="submit()"
    >
      <ion-icon name="send" aria-hidden="true" />
    </button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: flex-end;
      gap: 8px;
      padding: 8px;
    }
    textarea {
      max-height: 30vh;
    }
    .send {
      border-radius: 50%;
      background: var(--ion-color-secondary);
      color: var(--ion-color-primary);
    }
    .send[aria-disabled='true'] {
      opacity: 0.4;
    }
  `,
})
export class ChatLine {
  readonly text = model('');
  readonly send = output();
  readonly tapped = output();
  private readonly area = viewChild.required<ElementRef<HTMLTextAreaElement>>('area');

  constructor() {
    addIcons({ send });
    effect(() => this.show(this.text()));
  }

  focus(): void {
    this.area().nativeElement.focus();
  }

  /** After a message was sent, at once: on a slow phone, somebody may type on before the next frame, and would add to it. */
  show(text: string): void {
    const area = this.area().nativeElement;
    if (area.value === text) return;
    area.value = text;
    area.dispatchEvent(new Event('input')); // it grows and shrinks with what is typed
  }

  /** With Shift it begins a new line; while a word is being put together, it only chooses it. */
  protected onEnter(event: Event): void {
    if ((event as KeyboardEvent).isComposing) return;
    event.preventDefault();
    this.submit();
  }

  protected submit(): void {
    if (this.text().trim()) this.send.emit();
  }
}
