import { Component, DestroyRef, type OnInit, computed, inject, input, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { ThisPage } from '../../navigation/this-page';
import { ArrayTool } from '../../server/array-tool';
import { OdooProvider } from '../../server/odoo-provider';
import { OdooTool } from '../../server/odoo-tool';
import type { Domain, Values } from '../../server/types';
import { ChoiceField } from '../form/choice-field';
import { type FooterButton, FooterButtons } from '../page/footer-buttons';
import { Loadings } from '../../navigation/loadings';
import type { MessageRecord } from './new-message';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { toHtml } from '../pipes/to-html';

const COMPOSER = 'mail.compose.message';
const COMPOSER_FIELDS = [
  'no_auto_thread',
  'mail_server_id',
  'notify',
  'active_domain',
  'subject',
  'composition_mode',
  'is_log',
  'parent_id',
  'partner_ids',
  'res_id',
  'body',
  'model',
  'use_active_domain',
  'email_from',
  'reply_to',
  'template_id',
];

type Partner = readonly [id: number, text: string];

/** A message to chosen people about a record; `NewMessage` opens it. */
@Component({
  selector: 'app-add-new-message',
  imports: [
    ChoiceField,
    FooterButtons,
    FormField,
    IonContent,
    IonFooter,
    IonHeader,
    IonInput,
    IonTextarea,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  templateUrl: './add-new-message.page.html',
})
export class AddNewMessagePage implements OnInit {
  readonly data = input<MessageRecord>();
  readonly model = input('');
  /** Which partners can be chosen. */
  readonly domain = input<Domain>([]);

  protected readonly partnerlist = signal<readonly Partner[] | undefined>(undefined);
  protected readonly suggested = signal<readonly Partner[]>([]);
  protected readonly message = signal({ partnerids: [] as readonly number[], subject: '', body: '' });
  protected readonly messageForm = form(this.message);
  protected readonly foot_btns = computed<FooterButton[]>(() => {
    const { partnerids, subject, body } = this.message();
    const disabled = !partnerids.length || !subject || !body || this.sending.busy();
    return [
      { text: 'DISMISSBTN', handler: () => this.onClick_Dismiss() },
      { text: 'OKAYBTN', disabled, handler: () => this.onClick_SaveMessage() },
    ];
  });

  private readonly destroyRef = inject(DestroyRef);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly sending = new OneAtATime();
  private readonly tool = inject(OdooTool);
  private readonly uid = this.odoo.getContext().uid as number;
  /** What the composer begins with: as the record says, until the server has answered. */
  private defaultmsg: Values = {};
  private told = false;

  ngOnInit(): void {
    const record = this.data();
    if (!record || !this.model()) {
      this.onClick_Dismiss();
      return;
    }
    this.defaultmsg = {
      body: '',
      is_log: false,
      model: this.model(),
      parent_id: null,
      partner_ids: [],
      res_id: record.id,
    };
    this.get_ids();
  }

  private get_ids(): void {
    const tell = (error: unknown) => this.tell(error);
    this.getPartners().catch(tell);
    this.getDefaults()
      .then(() => this.getSuggestions())
      .catch(tell);
  }

  private async getPartners(): Promise<void> {
    const context = { uid: this.uid, force_email: true, show_email: true };
    const kwargs = { args: this.domain(), context, name: '', limit: 0 };
    this.partnerlist.set(await this.odoo.call<Partner[]>('res.partner', 'name_search', [], kwargs));
  }

  private async getDefaults(): Promise<void> {
    const context = { ...this.context(), uid: this.uid };
    const answer = await this.odoo.call<Values>(COMPOSER, 'default_get', [COMPOSER_FIELDS], { context });
    Object.assign(this.defaultmsg, answer);
    const subject = (answer.subject || '') as string;
    this.message.update((message) => ({ ...message, subject: message.subject || subject }));
  }

  private async getSuggestions(): Promise<void> {
    const id = this.defaultmsg.res_id as number;
    const args = [[id], { default_res_id: id, default_model: this.model(), uid: this.uid }];
    const params = { model: this.model(), method: 'message_get_suggested_recipients', kwargs: {}, args };
    // without a partner, a suggestion is a mere address, which the composer does not take
    const answer = await this.odoo.sendRequest<Record<number, (Partner | readonly [false, string])[]>>(
      '/web/dataset/call_kw',
      params,
    );
    const partners = (answer[id] ?? [])
      .filter((one): one is Partner => !!one[0])
      .map(([partner, text]): Partner => [partner, text]);
    this.suggested.set(partners);
    this.message.update((message) => ({
      ...message,
      partnerids: [...new Set([...message.partnerids, ...partners.map(([partner]) => partner)])],
    }));
  }

  private async onClick_SaveMessage(): Promise<void> {
    const send = async () => {
      const kwargs = { context: this.context() };
      const composer = await this.odoo.callCreate<number>(COMPOSER, 'create', [this.values()], kwargs);
      const args = [[composer], { ...this.context(), uid: this.uid }];
      await this.tool.callButton({
        model: COMPOSER,
        method: 'send_mail_action',
        domain_id: null,
        context_id: this.uid,
        args,
      });
    };
    await this.sending.run(send, { done: () => this.page.close(false) });
  }

  private onClick_Dismiss(): void {
    void this.page.close(false);
  }

  private values(): Values {
    const { partnerids, subject, body } = this.message();
    return {
      attachment_ids: [],
      body: toHtml(body),
      composition_mode: 'comment',
      is_log: false,
      mail_server_id: false,
      model: this.model(),
      no_auto_thread: false,
      notify: false,
      parent_id: false,
      partner_ids: ArrayTool.prepareArrayIds4Remplace(partnerids),
      reply_to: false,
      res_id: this.data()!.id,
      subject,
      template_id: false,
      use_active_domain: false,
    };
  }

  private context(): Values {
    const names = ['body', 'res_id', 'is_log', 'model', 'parent_id', 'partner_ids'];
    return {
      default_attachment_ids: [],
      ...Object.fromEntries(names.map((name) => [`default_${name}`, this.defaultmsg[name]])),
      mail_post_autofollow: true,
      params: {},
    };
  }

  /** One alert is enough when the server is gone, and none when the window is. */
  private tell(error: unknown): void {
    console.warn('AddNewMessagePage.get_ids:', error);
    if (this.told || this.destroyRef.destroyed) return;
    this.told = true;
    void this.loadings.showError(error);
  }
}
