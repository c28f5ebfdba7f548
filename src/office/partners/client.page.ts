/*
 * Describes the list of partners to OfficeList: what to ask the server for, how to search, sort,
 * filter and group it, and how a partner becomes a row. The same page serves customers and
 * vendors, as the opener chooses with a domain and a partner_type. Tapping a row opens the card
 * and passes partner_type on, so that a vendor is still treated as a vendor there.
 */
import { Component, inject, input } from '@angular/core';
import { type Client, type ClientRow, clientListModel, onClientSelected } from '../../records/partners/partners';
import type { Opening } from '../../ui/record/record-opener';
import { type Domain, nameOf } from '../../server/types';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';
import { GetDataClient } from './get-data-client';

/**
 * Odoo joins these conditions with "and". The empty parent_id keeps out the contacts that belong
 * to another partner.
 */
const CUSTOMERS: Domain = [
  ['customer', '=', true],
  ['parent_id', '=', false],
  ['customer', '=', 1],
];

/** Customers, or whom the opener asks for. */
@Component({
  selector: 'app-client',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class ClientPage {
  readonly domain = input<Domain>();
  /** "vendor", or nothing for customers. */
  readonly partner_type = input<string>();

  private readonly clients = inject(GetDataClient);
  private readonly user = inject(OfficeUser);
  /**
   * Keeps everything that onClientSelected brings and replaces only how the card is opened,
   * because the card needs partner_type as well. It has to stand above the list, which takes it
   * while being built.
   */
  private readonly opening: Opening<Client> = {
    ...onClientSelected,
    open: (pages, data, itemsPages) =>
      pages.push('ClientViewPage', { data, itemsPages, partner_type: this.partner_type() }),
  };

  /**
   * The uid in the filter of one's own partners is read once, when the page is created, so the
   * user must be injected before this field.
   */
  protected readonly list = new OfficeList<ClientRow>({
    title: () => ({ client: 'CLIENT_TITLE', vendor: 'ACCOUNTING_VENDORS' })[this.partner_type() || 'client'] ?? '',
    model: 'res.partner',
    fields: clientListModel,
    // Only a missing domain falls back to the customers. An empty one is kept, and then sets no
    // condition.
    domain: () => this.domain() ?? CUSTOMERS,
    signsIn: true,
    refreshesUser: true,
    search: ['display_name', 'city', 'country_id'],
    orders: [
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
    ],
    filters: [
      { name: 'CRM_FILTER_MYPARTNERS', domain: [['user_id', '=', this.user.uid]] },
      { name: 'CRM_FILTER_PERSONS', domain: [['is_company', '=', 0]] },
      { name: 'CRM_FILTER_COMPANIES', domain: [['is_company', '=', 1]] },
      {
        name: 'CRM_FILTER_CUSTOMERS',
        domain: [
          ['customer', '=', 1],
          ['parent_id', '=', false],
        ],
      },
      {
        name: 'CRM_FILTER_VENDORS',
        domain: [
          ['supplier', '=', 1],
          ['parent_id', '=', false],
        ],
      },
      { name: 'CRM_FILTER_MASSMAILING', domain: [['opt_out', '=', false]] },
      { name: 'CRM_FILTER_ARCHIVED', domain: [['active', '=', false]] },
    ],
    groups: {
      by: [
        { name: 'INVOICES_SALESPERSON', parameter: 'user_id' },
        { name: 'PROFILE_VIEW_LABEL_BCOUNTRY_PH', parameter: 'country_id' },
        { name: 'PROFILE_VIEW_LABEL_ADDRESS_PH6', parameter: 'state_id' },
        { name: 'PROFILE_VIEW_LABEL_ADDRESS_PH4', parameter: 'city' },
        { name: 'PROFILE_VIEW_LABEL_ADDRESS_PH3', parameter: 'zip' },
        { name: 'MENU_LABEL_COMPANY', parameter: 'company_id' },
        { name: 'INVOICES_SALETEAM', parameter: 'team_id' },
      ],
      // prettier-ignore
      fields: [
        'purchase_order_count', 'display_name', 'title', 'sale_order_count', 'street', 'country_id', 'parent_id',
        'user_id', 'comercial_name', 'email', 'city', 'state_id', 'street2', 'zip', 'color', 'type',
        'opportunity_count', 'function', 'phone', 'image_small', 'is_company', 'category_id', 'meeting_count', 'mobile',
      ],
    },
    // City and country are joined by a comma if both are there; a partner with the country alone
    // gets just its name. With neither, the empty text becomes false, so the line counts as absent
    // and not as blank.
    row: (client) => ({
      picture: this.clients.face(client),
      title: client.display_name,
      lines: [[client.city, nameOf(client.country_id)].filter(Boolean).join(', ') || false, client.email],
    }),
    open: this.opening,
    leadsTo: 'ClientViewPage',
    reload: (first) => first,
  });
}
