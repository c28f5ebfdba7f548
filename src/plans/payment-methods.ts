/*
 * Offers the ways to pay as radio buttons and unfolds the message of one of them. `accordeon`
 * handles each tap: it toggles `opened`, which holds a place in the list, and sets `acquirer`,
 * which holds an id. Both are models, so the parent can preset them and learns of changes. With
 * `marked` set and nothing chosen, the card is flagged as invalid and an error text appears below
 * it.
 */
import { Component, inject, input, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addOutline, removeOutline } from 'ionicons/icons';
import { imageAddress } from '../server/image-address';
import { LocalConfigProvider } from '../storage/local-config';
import { Picture } from '../ui/page/picture';
import { Written } from '../ui/page/written';

export interface PaymentMethod {
  readonly id: number;
  readonly name: string;
  /** HTML: what to know before paying this way. */
  readonly pre_msg: string | false;
}

/** One way to pay is chosen, and the message of one at most is open. */
@Component({
  selector: 'app-payment-methods',
  imports: [IonIcon, Picture, TranslatePipe, Written],
  template: `
    @let missing = marked() && !acquirer();
    <div
      class="card"
      role="radiogroup"
      [attr.aria-label]="'SALE_VIEW_LABEL_PAYMENTMETHOD' | translate"
      [attr.aria-invalid]="missing"
    >
      @for (method of methods(); track method.id) {
        <label>
          <input type="radio" name="acquirer" [checked]="acquirer() === method.id" (click)="accordeon($index)" />
          <app-picture size="small" [src]="getAcquirerImg(method.id)" [name]="method.name" />
          <span class="name">{{ method.name }}</span>
          @if (method.pre_msg) {
            <ion-icon [name]="opened() === $index ? 'remove-outline' : 'add-outline'" aria-hidden="true" />
          }
        </label>
        @if (method.pre_msg && opened() === $index) {
          <app-written class="note" [html]="method.pre_msg" />
        }
      }
    </div>
    @if (missing) {
      <p class="note missing">{{ 'SHOP_FORM_METHOD_ERROR' | translate }}</p>
    }
  `,
  styles: `
    label {
      display: flex;
      align-items: center;
      gap: 12px;
      padding: 12px 16px;
      cursor: pointer;
    }
    label:not(:first-child) {
      border-top: 1px solid var(--line);
    }
    input {
      flex: none;
      width: 1.25rem;
      height: 1.25rem;
      margin: 0;
      accent-color: var(--ion-color-primary);
    }
    .name {
      flex: 1;
    }
    app-written,
    .missing {
      padding: 0 16px 12px;
    }
    [aria-invalid='true'] {
      border-color: var(--ion-color-danger);
    }
    .missing {
      color: var(--ion-color-danger);
    }
  `,
})
export class PaymentMethods {
  /**
   * Ids must differ, as the rows are tracked by them, and 0 cannot be one, as it stands for no
   * choice.
   */
  readonly methods = input.required<readonly PaymentMethod[]>();
  /** The id of the chosen one; 0 for none. */
  readonly acquirer = model(0);
  /** The place of the one whose message is open. */
  readonly opened = model<number | null>(0);
  /** Marks that none is chosen. */
  readonly marked = input(false);

  private readonly config = inject(LocalConfigProvider);

  constructor() {
    addIcons({ addOutline, removeOutline });
  }

  /**
   * Tapping the chosen method again folds its message but keeps it chosen. With place 0 open, a
   * tap on place 2 sets `opened` to 2, and a second tap sets it to null while `acquirer` stays.
   * That is why the template listens to `click`: a radio button that is already checked fires no
   * `change`.
   */
  protected accordeon(place: number): void {
    this.opened.update((open) => (open === place ? null : place));
    // The `!` holds because `place` is the index of a row drawn from `methods`.
    this.acquirer.set(this.methods()[place]!.id);
  }

  protected getAcquirerImg(id: number): string {
    return imageAddress(this.config, 'payment.acquirer', id, 'image_small', 64);
  }
}
