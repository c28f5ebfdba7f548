import { Component, inject, input, signal } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { OdooProvider } from '../../server/odoo-provider';
import { idOf } from '../../server/types';
import { Choices } from '../../ui/choices';
import { editButton } from '../office-bar';
import { OfficeRecord } from '../office-record';
import { OfficeRecordScreen } from '../office-record-screen';
import { about, Workflow } from '../workflow';
import { CrmFacts, crmHead, isClosed } from './crm-facts';
import type { CrmRecord } from './crm.fields';
import { crmReading, getDataCRM, type Named, type Stage } from './get-data-crm';

@Component({
  selector: 'app-crm-opportunity-view',
  imports: [OfficeRecordScreen],
  template: '<app-office-record [record]="record" />',
})
export class CrmOpportunityViewPage {
  readonly data = input<CrmRecord>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly choices = inject(Choices);
  private readonly crm = inject(getDataCRM);
  private readonly facts = inject(CrmFacts);
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);
  private readonly stages = signal<readonly Stage[]>([]);
  private readonly lostReasons = signal<readonly Named[]>([]);

  protected readonly record = new OfficeRecord<CrmRecord>({
    title: 'CRM_DASHBOARD_OPPORTUNITY',
    buttons: (data) => [editButton(() => this.pages.push('CrmEditPage', { data }), !!data.stage_id && !isClosed(data))],
    data: this.data,
    itemsPages: this.itemsPages,
    reading: crmReading,
    reread: 'shown again',
    messages: { model: 'crm.lead', reader: 'read' },
    head: crmHead,
    rows: (lead, translate) => {
      const facts = this.facts.rows(lead, translate);
      return [
        ...[facts.meetings, facts.activities, facts.quotations, facts.orders, facts.customer, facts.email, facts.phone, facts.salesperson],
        ...[facts.nextActivity, facts.closing, facts.product, facts.rating, facts.tags, facts.notes],
      ];
    },
    actions: ({ active, probability }) => [
      { text: 'CRM_OPPORTUNITY_VIEW_ACTION_BUTTON1', show: active && probability !== 100, handler: () => this.onClick_NewQuotation() },
      { text: 'CRM_VIEW_BUTTON_WON', show: active && probability !== 100, handler: () => this.onClick_MarkWon() },
      { text: 'CRM_VIEW_BUTTON_LOST', show: active || probability >= 100, role: 'destructive', handler: () => this.onClick_MarkLost() },
      { text: 'CRM_LABEL_CHANGESTAGE', show: this.stages().length > 0, role: 'destructive', handler: () => this.onClick_ChangeState() },
      { text: 'TASK_ATTACHMENT', handler: () => this.onClick_AttachmentPage() },
    ],
    loaded: (lead) => this.readChoices(lead),
  });

  /** Without them the actions that offer them have less to offer. */
  private async readChoices(lead: CrmRecord): Promise<void> {
    const reasons = this.lostReasons().length ? null : this.crm.getCRMViewLostReason().then((found) => this.lostReasons.set(found));
    const stages = this.crm.getStages(lead).then((found) => lead.id === this.record.data()?.id && this.stages.set(found));
    for (const { reason } of (await Promise.allSettled([reasons, stages])).filter((result) => result.status === 'rejected')) console.warn('Choices of the CRM:', reason);
  }

  private async onClick_NewQuotation(): Promise<void> {
    await this.record.working.run(async () => {
      const { id, partner_id, team_id } = this.record.data()!;
      const dataauto = await this.crm.getCRMOPPORTUNITY_default_get(id, idOf(partner_id), idOf(team_id));
      await this.pages.push('QuotationsEditPage', { dataauto: { ...dataauto, partner_id } });
    });
  }

  private onClick_MarkWon(): Promise<void> {
    return this.record.act(({ id }) => this.odoo.callCreate('crm.lead', 'action_set_won', [[id]]));
  }

  private async onClick_MarkLost(): Promise<void> {
    const reasons = this.lostReasons().map(([value, name]) => ({ value, name }));
    const chosen = await this.choices.ask('CRM_VIEW_BUTTON_LOST_LABEL_REASON', reasons, [], false);
    if (!chosen) return;
    await this.record.act(({ id }) =>
      this.workflow.run({
        model: 'crm.lead.lost',
        values: { lead_id: id, lost_reason_id: chosen[0] },
        button: 'action_lost_reason_apply',
        context: { ...about('crm.lead', id), default_lead_id: id },
      }),
    );
  }

  private async onClick_ChangeState(): Promise<void> {
    const stages = this.stages().map(({ id, display_name }) => ({ value: id, name: display_name }));
    const now = idOf(this.record.data()?.stage_id);
    const [stage_id] = (await this.choices.ask('CRM_LABEL_CHANGESTAGE', stages, now ? [now] : [], false)) ?? [];
    if (stage_id) await this.record.act(({ id }) => this.odoo.objectupdate('crm.lead', id, { stage_id }));
  }

  private async onClick_AttachmentPage(): Promise<void> {
    await this.pages.window('AttachmentPageOpportunity', { data: this.record.data() });
    await this.record.refresh();
  }
}
