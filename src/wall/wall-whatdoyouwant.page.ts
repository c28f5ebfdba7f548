import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { TranslatePipe } from '@ngx-translate/core';
import { ThisPage } from '../navigation/this-page';
import { OdooProvider } from '../server/odoo-provider';
import type { Domain } from '../server/types';
import { ChoiceField } from '../ui/form/choice-field';
import type { Options } from '../ui/form/choice-window';
import { type FooterButton, FooterButtons } from '../ui/page/footer-buttons';
import { OneAtATime } from '../navigation/one-at-a-time';
import { PageBar } from '../ui/page/page-bar';

interface Request {
  readonly specialization_ids: readonly number[];
  readonly service_id: number | false;
  readonly country_id: number | false;
  readonly description: string;
}

/** A short request for a legal service. */
@Component({
  selector: 'app-wall-whatdoyouwant',
  imports: [
    ChoiceField,
    FooterButtons,
    FormField,
    IonContent,
    IonFooter,
    IonHeader,
    IonTextarea,
    PageBar,
    TranslatePipe,
  ],
  templateUrl: './wall-whatdoyouwant.page.html',
})
export class WallWhatdoyouwantPage {
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly sending = new OneAtATime();

  private readonly request = signal<Request>({
    specialization_ids: [],
    service_id: false,
    country_id: false,
    description: '',
  });
  protected readonly requestForm = form(this.request, (path) => required(path.description));
  protected readonly specializations = this.search('kexa.specialization');
  protected readonly categories = this.search('product.category', [['is_legal_service', '=', true]]);
  protected readonly countries = this.search('res.country');
  protected readonly buttons = computed<FooterButton[]>(() => [
    { text: 'COMUN_BTN_CANCEL', handler: () => this.dismiss() },
    {
      text: 'WALL_OPTIONS_COMMENTS_SEND',
      disabled: !this.requestForm().valid() || this.sending.busy(),
      handler: () => this.onClick_Send(),
    },
  ]);

  private async onClick_Send(): Promise<void> {
    const { description, specialization_ids, service_id, country_id } = this.request();
    const params = {
      description,
      ...(specialization_ids.length && { specialization_ids }),
      ...(service_id && { service_id }),
      ...(country_id && { country_id }),
    };
    const send = async () => {
      if (!(await this.odoo.sendRequest('/network/order/', params)))
        throw new Error('The server did not take the request');
    };
    await this.sending.run(send, { done: () => this.page.close() });
  }

  private dismiss(): void {
    void this.page.close();
  }

  /** The first ones, read when the page opens, or those whose name is like what was typed; a single letter says too little. */
  private search(model: string, condition: Domain = []): Options {
    const read = async (named: Domain, limit: number) => {
      const domain = [...condition, ...named];
      const { records } = await this.odoo.searchRead<{ id: number; name: string }>(model, domain, ['name'], limit);
      return records.map(({ id, name }) => [id, name] as const);
    };
    let first = read([], 25);
    first.catch((error: unknown) => console.warn('Read again when they are asked for:', error));
    return (text) => (text.length > 1 ? read([['name', '%>', text]], 0) : (first = first.catch(() => read([], 25))));
  }
}
