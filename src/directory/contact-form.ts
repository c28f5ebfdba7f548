import { Component, type OnInit, computed, inject, input, signal } from '@angular/core';
import { FormField, form, hidden, required } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { paperPlaneOutline } from 'ionicons/icons';
import { ThisPage } from '../navigation/this-page';
import { imageAddress } from '../server/image-address';
import { OdooProvider } from '../server/odoo-provider';
import type { Many2one } from '../server/types';
import { LocalConfigProvider } from '../storage/local-config';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { BackButton } from '../ui/page/back-button';
import { Picture } from '../ui/page/picture';

type Field = 'subject' | 'email' | 'comment';

/** The record that the message is for, as its page shows it. */
export interface ContactRecord {
  readonly id?: number;
  readonly name?: string;
  readonly display_name?: string;
  readonly email?: string | false;
  readonly visible_email?: boolean;
}

/** What one form has that the others have not. */
export interface ContactOptions {
  readonly route: string;
  /** The record's id among the values that are sent. */
  readonly idKey: string;
  /** The other values, in the order in which they are sent. */
  readonly fields: readonly Field[];
  readonly body: string;
  readonly person?: boolean;
  /** Who gets the message; without this, it is whoever created the record. */
  readonly name?: (record: ContactRecord) => string | undefined;
}

/** Writes to a firm or a professional, or about a service. */
@Component({
  selector: 'app-contact-form',
  imports: [
    FormField,
    BackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonTextarea,
    IonTitle,
    IonToolbar,
    Picture,
    TranslatePipe,
  ],
  templateUrl: './contact-form.html',
  styles: ':host { display: contents } .to { display: flex; align-items: center; gap: 12px }',
})
export class ContactForm implements OnInit {
  readonly data = input<ContactRecord>();
  readonly options = input.required<ContactOptions>();

  private readonly message = signal({ subject: '', email: '', comment: '' });
  protected readonly messageForm = form(this.message, (path) => {
    required(path.subject);
    required(path.comment);
    hidden(path.email, () => !this.options().fields.includes('email'));
    required(path.email);
  });
  protected readonly sending = new OneAtATime();
  private readonly createby = signal<Many2one>(false);
  protected readonly to = computed(() => {
    const { name } = this.options();
    const [record, creator] = [this.data(), this.createby()];
    if (name)
      return record?.id
        ? { name: name(record) ?? '', picture: imageAddress(this.config, 'res.partner', record.id, 'image_small', 80) }
        : undefined;
    return creator
      ? { name: creator[1], picture: imageAddress(this.config, 'res.users', creator[0], 'image_medium') }
      : undefined;
  });

  private readonly config = inject(LocalConfigProvider);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);

  constructor() {
    addIcons({ paperPlaneOutline });
  }

  ngOnInit(): void {
    const { email, visible_email } = this.data() ?? {};
    if (email && visible_email) this.message.update((message) => ({ ...message, email }));
    if (!this.options().name) void this.loadProductCreate();
  }

  protected async onClick_Send(event: Event): Promise<void> {
    event.preventDefault();
    const id = this.data()?.id;
    if (!id || !this.messageForm().valid()) return;
    const { route, idKey, fields } = this.options();
    const message = this.message();
    const params = Object.fromEntries([[idKey, id], ...fields.map((field) => [field, message[field]])]) as object;
    await this.sending.run(() => this.odoo.sendRequest(route, params), { done: () => this.tellAndClose() });
  }

  private async tellAndClose(): Promise<void> {
    const { closed } = await this.loadings.alert('CONTACT_INFORMATION_COMMENT_SENDOK');
    await closed;
    await this.page.close();
  }

  private async loadProductCreate(): Promise<void> {
    const id = this.data()?.id;
    if (!id) return;
    try {
      const [service] = await this.odoo.call<{ create_uid: Many2one }[]>(
        'product.product',
        'read',
        [[id], ['create_uid']],
        {},
        true,
      );
      this.createby.set(service?.create_uid ?? false);
    } catch (error) {
      await this.loadings.showError(error);
    }
  }
}
