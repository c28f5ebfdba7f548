/*
 * Describes the card of one partner to RecordView, which the shared screen then draws. The partner
 * comes in as an input; from it the card builds rows with counts that lead to other pages, rows of
 * contact facts, and a segment of tax facts. That segment depends on a second source, the list of
 * tax fields that the server is asked for once at the start. Customer and vendor share all of
 * this, and partner_type decides the title and which invoices are opened.
 */
import { Component, type OnInit, inject, input, signal } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { logoWhatsapp } from 'ionicons/icons';
import { mail, phone, website, whatsapp } from '../../device/outside';
import { onEnter } from '../../navigation/on-enter';
import { Pages } from '../../navigation/pages';
import { ThisPage } from '../../navigation/this-page';
import { type Client, onClientSelected } from '../../records/partners/partners';
import { OdooProvider } from '../../server/odoo-provider';
import { type Domain, nameOf } from '../../server/types';
import type { InfoRow } from '../../ui/record/info-rows';
import { lang } from '../../ui/pipes/selection-pipes';
import { money } from '../../ui/pipes/value-pipes';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { actionDomain, type ServerAction, Workflow } from '../blocks/workflow';
import { GetDataClient } from './get-data-client';

/** The card of a customer or a vendor: what there is with them, and how to reach them. */
@Component({
  selector: 'app-client-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class ClientViewPage implements OnInit {
  readonly data = input<Client>();
  readonly itemsPages = input<readonly number[] | null>();
  /** "vendor", or nothing for a customer. */
  readonly partner_type = input<string>();

  private readonly clients = inject(GetDataClient);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);
  /** The tax fields that the server's country has. */
  private readonly fiscalFields = signal<readonly string[]>([]);

  /**
   * The two inputs are handed over as they are while the class is being built, so they must be
   * declared above this field. The arrow functions read theirs only when called.
   */
  protected readonly record = new RecordView<Client>({
    // Nothing or an empty text counts as 'client'; 'vendor' gives ACCOUNTING_VENDOR, and a word
    // outside the table gives an empty title.
    title: () => ({ client: 'CLIENT_VIEW_TITLE', vendor: 'ACCOUNTING_VENDOR' })[this.partner_type() || 'client'] ?? '',
    data: this.data,
    itemsPages: this.itemsPages,
    reading: onClientSelected,
    reread: 'shown again',
    alert: 'short',
    messages: { model: 'res.partner', reader: 'message_format' },
    head: (client) => ({ picture: this.clients.face(client), name: client.display_name }),
    rows: (client, translate) => [...this.related(client), ...this.facts(client, translate)],
    segments: [
      {
        title: 'PROFILE_INFO_FISCAL',
        // The list starts empty, so the segment stays hidden until the server has named at least
        // one field.
        show: () => this.fiscalFields().length > 0,
        items: (client, translate) => [this.fiscalFacts(client, translate)],
      },
    ],
  });

  constructor() {
    // numberRow refers to this icon as 'logo-whatsapp', which Ionicons can draw only once it is
    // registered.
    addIcons({ logoWhatsapp });
    // Opened without a partner, the page has nothing to show and closes itself on entering.
    onEnter(() => this.data() || this.page.close());
  }

  ngOnInit(): void {
    // The inputs are set by the time of ngOnInit, not yet in the constructor. Without a partner no
    // request is sent.
    if (this.data()) void this.getMultiLocFields();
  }

  /**
   * A failure ends here with a warning: the field list stays empty, the tax segment stays hidden,
   * and the rest of the card works on. This is also why ngOnInit need not wait for it.
   */
  private async getMultiLocFields(): Promise<void> {
    try {
      const { fields } = await this.odoo.sendRequest<{ fields?: string[] }>('/l10n/get/partner_fields', {});
      this.fiscalFields.set(fields ?? []);
    } catch (error) {
      console.warn('Without tax fields:', error);
    }
  }

  /** Without a right to what is counted, there is no count, and no row. */
  private related({ id, customer, supplier, ...client }: Client): InfoRow[] {
    // With child_of the bills of the partner's own contacts and branches count too, not just those
    // of the partner itself.
    const bills: Domain = [
      ['type', '=', 'in_invoice'],
      ['partner_id', 'child_of', id],
    ];
    // The comparison is with undefined, not with zero, so a customer with 0 opportunities still
    // gets the row. The customer and supplier flags are independent: a partner with both can show
    // sales and purchases together.
    return [
      {
        label: 'CRM_DASHBOARD_OPPORTUNITYS',
        show: customer && client.opportunity_count !== undefined,
        count: client.opportunity_count,
        tap: () => this.pages.push('CrmOpportunityPage', { client: id }),
      },
      {
        label: 'CRM_MEETING_TITLE',
        count: client.meeting_count,
        tap: () => this.pages.push('MeetingPage', { client: client.display_name }),
      },
      {
        label: 'CRM_ACTIVITIES_TITLE',
        count: client.activities_count,
        tap: () => this.pages.push('ActivityPage', { client: id }),
      },
      {
        label: 'SALE_VIEW_LABEL_ORDENLINE_INVOICED',
        show: customer && client.total_invoiced !== undefined,
        count: money(client.total_invoiced),
        // Unlike its neighbours this row cannot name its filter itself; it first asks the server
        // for one.
        tap: () => this.onClick_Invoiced(),
      },
      {
        label: 'SALES_TITLE',
        show: customer && client.sale_order_count !== undefined,
        count: client.sale_order_count,
        tap: () => this.pages.push('SalesOrdersPage', { client: id }),
      },
      {
        label: 'PURCHASE_TITLE',
        show: supplier && client.purchase_order_count !== undefined,
        count: client.purchase_order_count,
        tap: () => this.pages.push('OrdersPurchasesPage', { client: id }),
      },
      {
        label: 'ACCOUNTING_VENDORBILLS',
        show: supplier && client.supplier_invoice_count !== undefined,
        count: client.supplier_invoice_count,
        tap: () => this.pages.push('InvoicesPage', { invoice_type: 'purchases', client: bills }),
      },
      { label: 'TASKS_TITLE', count: client.task_count, tap: () => this.pages.push('TaskPage', { client: id }) },
    ];
  }

  private facts(
    { street, city, zip, country_id, website: site, email, ids, ...client }: Client,
    translate: TranslateService,
  ): InfoRow[] {
    // The parts that are missing drop out, and the town line needs both city and zip. Street 'Rua
    // 1', city 'Faro' and zip '8000' without a country give 'Rua 1' and 'Faro 8000' on two lines.
    const address = [street, city && zip && `${city} ${zip}`, nameOf(country_id)].filter(Boolean).join('\n');
    return [
      { label: 'CLIENT_DIR', value: address },
      { label: 'CLIENT_WEB', value: site, tap: site ? () => website(site) : undefined },
      { label: 'CLIENT_TAG', tags: ids?.categories },
      numberRow('CLIENT_PHONE', client.phone),
      numberRow('CLIENT_CELLPHONE', client.mobile),
      { label: 'CLIENT_EMAIL', value: email, tap: email ? () => mail(email) : undefined },
      { label: 'CLIENT_LANG', value: lang(translate, client.lang) },
    ];
  }

  private fiscalFacts(client: Client, translate: TranslateService): InfoRow[] {
    // A fact shows only if it has a value and the server named its field. The value is read from
    // the client under the field's name unless the caller passes one, as for a relation, whose
    // name has to be taken out first.
    const fact = (field: keyof Client, label: string, value = client[field] as string | false): InfoRow => ({
      label,
      value,
      show: !!value && this.fiscalFields().includes(field),
    });
    /** The codes differ from country to country: one without a text shows as it is. */
    const coded = (field: keyof Client, label: string): InfoRow => {
      // ngx-translate returns the key itself when it has no text for it. So 'zz' in tipoprov_ext
      // looks for PROFILE_VIEW_LABEL_TYPEPROVIDERID_zz and, if that comes back unchanged, shows
      // 'zz'.
      const [code, key] = [client[field] as string | false, `${label}_${client[field] as string}`];
      const text = translate.instant(key) as string;
      return fact(field, label, text === key ? code : text);
    };
    return [
      coded('tipoprov_ext', 'PROFILE_VIEW_LABEL_TYPEPROVIDERID'),
      fact('parterel', 'PROFILE_VIEW_LABEL_RELPART'),
      coded('partner_ec_type', 'PROFILE_VIEW_LABEL_CLIENTTYPE'),
      coded('identification_type', 'PROFILE_VIEW_LABEL_TYPEID'),
      fact(
        'property_account_position_id',
        'PROFILE_VIEW_LABEL_FISCALPOSITION',
        nameOf(client.property_account_position_id),
      ),
      fact('vat', 'PROFILE_VIEW_LABEL_FISCALID'),
    ];
  }

  /** The server says which invoices they are. */
  private async onClick_Invoiced(): Promise<void> {
    const invoice_type = this.partner_type() && this.partner_type() !== 'client' ? 'purchases' : 'sales';
    // The first function presses the server's button and takes the domain out of the action it
    // answers with; the second opens the invoices with that domain, and stays on the card if there
    // is none.
    await this.record.run(
      ({ id }) =>
        this.workflow.press<ServerAction | false>('res.partner', 'open_partner_history', id).then(actionDomain),
      (client) => client && this.pages.push('InvoicesPage', { invoice_type, client }),
    );
  }
}

/**
 * Standing below the class is fine for this constant, since rows are built only after the whole
 * module has loaded. Without a number just the label remains, with nothing to tap.
 */
const numberRow = (label: string, number: string | false): InfoRow =>
  number
    ? {
        label,
        value: number,
        tap: () => phone(number),
        also: { label: 'CLIENT_WHATSAPP', icon: 'logo-whatsapp', tap: () => whatsapp(number) },
      }
    : { label };
