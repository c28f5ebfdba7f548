import { Injectable, inject } from '@angular/core';
import type { Opening } from '../../ui/record/record-opener';
import { crmReading } from '../../records/crm/crm';
import type { CrmRecord } from '../../records/crm/crm.fields';
import { ArrayTool } from '../../server/array-tool';
import { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import type { OptionSource } from '../blocks/editor-field';
import { OfficeUser } from '../blocks/office-user';
import { about, Workflow } from '../blocks/workflow';

export type Named = [id: number, name: string];

export interface Stage {
  readonly id: number;
  readonly display_name: string;
}

export const onCRMOPPORTYNITYSelected: Opening<CrmRecord> = {
  ...crmReading,
  open: (pages, data, itemsPages) => pages.push('CrmOpportunityViewPage', { data, itemsPages }),
};

export const onCRMLeadSelected: Opening<CrmRecord> = {
  ...crmReading,
  open: (pages, data, itemsPages) => pages.push('CrmLeadViewPage', { data, itemsPages }),
};

// prettier-ignore
const quotationFields = [
  'message_follower_ids', 'order_line', 'campaign_id', 'currency_id', 'client_order_ref', 'date_order', 'partner_id',
  'message_ids', 'amount_tax', 'delivery_count', 'warehouse_id', 'confirmation_date', 'company_id', 'note',
  'inactivity_limit_date', 'state', 'fiscal_position_id', 'invoice_count', 'pricelist_id', 'amount_total', 'incoterm',
  'partner_invoice_id', 'name', 'employee_commission', 'validity_date', 'picking_policy', 'payment_term_id',
  'supervisory', 'amount_untaxed', 'picking_ids', 'origin', 'opportunity_id', 'project_id', 'invoice_status',
  'partner_shipping_id', 'user_id', 'team_id', 'related_project_id', 'total_inactivity_time', 'medium_id', 'tag_ids',
  'source_id',
];

// prettier-ignore
const offerFields = [
  'origin', 'message_follower_ids', 'state_message', 'order_line', 'campaign_id', 'currency_id', 'team_id',
  'client_order_ref', 'project_project_id', 'payment_acquirer_id', 'date_order', 'partner_id', 'message_ids',
  'amount_tax', 'invoice_status', 'documents_count', 'negotiation_ids', 'company_id', 'note', 'state', 'tasks_count',
  'pricelist_id', 'amount_total', 'payment_tx_id', 'timesheet_count', 'network_order_id', 'validity_date', 'tasks_ids',
  'payment_term_id', 'quote_viewed', 'partner_invoice_id', 'amount_untaxed', 'require_payment', 'fiscal_position_id',
  'opportunity_id', 'project_id', 'invoice_count', 'name', 'partner_shipping_id', 'user_id', 'confirmation_date',
  'options', 'website_description', 'medium_id', 'tag_ids', 'source_id', 'related_project_id', 'template_id',
];

/** What the screens of the CRM ask of the server beside their own record. */
@Injectable({ providedIn: 'root' })
export class getDataCRM {
  private readonly odoo = inject(OdooProvider);
  private readonly user = inject(OfficeUser);
  private readonly workflow = inject(Workflow);

  getCRMViewLostReason(): Promise<Named[]> {
    return this.odoo.call('crm.lost.reason', 'name_search', [], { name: '', args: [], operator: 'ilike' });
  }

  /** The colleagues of a user, as a field of a form asks and searches for them. */
  getSalesPersonList(user: number, company: () => Promise<number>): OptionSource {
    const groups = ['base.group_user', 'base.group_partner_manager', 'sales_team.group_sale_salesman_all_leads'];
    return {
      model: 'res.users',
      args: async () => [
        ['id', '!=', user],
        ['company_ids', '=', [await company()]],
      ],
      context: { default_groups_ref: groups, exclude_rule: true },
    };
  }

  /** How to reach a customer, as a lead has it: it is written there, so the phone's word does not count. */
  async getContact(partner: number | false): Promise<Values> {
    const [found] = partner
      ? await this.odoo.callCreate<Values[]>('res.partner', 'read', [[partner], ['email', 'phone']])
      : [];
    return { email_from: found?.email || false, phone: found?.phone || false };
  }

  /** The stages that the record can be in: its own, its team's, and those of all teams. */
  async getStages({ stage_id, team_id }: Pick<CrmRecord, 'stage_id' | 'team_id'>): Promise<Stage[]> {
    const domain = [
      '|',
      ['id', '=', stage_id && stage_id[0]],
      '|',
      ['team_id', '=', team_id && team_id[0]],
      ['team_id', '=', false],
    ];
    const params = {
      model: 'crm.stage',
      fields: ['id', 'display_name'],
      domain,
      context: { uid: this.user.uid },
      offset: 0,
      limit: false,
      sort: '',
    };
    return (await this.odoo.sendRequest<{ records: Stage[] }>('/web/dataset/search_read', params)).records;
  }

  /** Turns a lead into an opportunity, which keeps its id. Ends at the first step that fails. */
  async convert(lead: number): Promise<void> {
    const context = { ...about('crm.lead', lead), needaction_menu_ref: 'crm.menu_crm_opportunities' };
    const model = 'crm.lead2opportunity.partner';
    const fields = ['user_id', 'name', 'opportunity_ids', 'team_id', 'action', 'partner_id'];
    const defaults = await this.odoo.callCreate<Values>(model, 'default_get', [fields], { context: { ...context } });
    // Of all defaults, this one comes as plain ids, which the server would not take back.
    const opportunity_ids = ArrayTool.prepareArrayIds4Remplace(defaults.opportunity_ids);
    const values = { ...defaults, name: 'convert', opportunity_ids };
    await this.workflow.run({
      model,
      values,
      button: 'action_apply',
      context: about('crm.lead', lead),
      createContext: context,
    });
  }

  /** The values that a new quotation for the opportunity begins with. */
  getCRMOPPORTUNITY_default_get(opportunity: number, partner?: number, team?: number): Promise<Values> {
    const defaults = { default_opportunity_id: opportunity, default_partner_id: partner, default_team_id: team };
    return this.odoo.call('sale.order', 'default_get', [quotationFields], {
      context: { ...about('crm.lead', opportunity), ...defaults },
    });
  }

  /** The values that a firm's offer to a request of the network begins with. */
  getCRMNetworkOrderOffer_default_get(order: number, partner?: number): Promise<Values> {
    const defaults = { default_network_order_id: order, default_partner_id: partner, default_user_id: this.user.uid };
    return this.odoo.call('sale.order', 'default_get', [offerFields], {
      context: { ...about('network.order', order), ...defaults },
    });
  }
}
