import { Component, inject, input, signal } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { crmReading } from '../../records/crm/crm';
import type { CrmRecord } from '../../records/crm/crm.fields';
import { OdooProvider } from '../../server/odoo-provider';
import { idOf } from '../../server/types';
import { Choices } from '../../ui/form/choices';
import { editButton } from '../../ui/page/page-bar';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { CrmFacts, crmHead, isClosed } from './crm-facts';
import { CrmOutcome } from './crm-outcome';
import { getDataCRM, type Stage } from './get-data-crm';

@Component({
  selector: 'app-crm-opportunity-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class CrmOpportunityViewPage {
  readonly data = input<CrmRecord>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly choices = inject(Choices);
  private readonly crm = inject(getDataCRM);
  private readonly facts = inject(CrmFacts);
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  /** By the id of the opportunity that can be in them. */
  private readonly stages = signal<Readonly<Record<number, readonly Stage[]>>>({});

  protected readonly record = new RecordView<CrmRecord>({
    title: 'CRM_VIEW_TITLE',
    buttons: (data) => [editButton(() => this.pages.push('CrmEditPage', { data }), !!data.stage_id && !isClosed(data))],
    data: this.data,
    itemsPages: this.itemsPages,
    reading: crmReading,
    reread: 'shown again',
    alert: 'short',
    messages: { model: 'crm.lead', reader: 'read' },
    head: crmHead,
    rows: (lead, translate) => {
      const facts = this.facts.rows(lead, translate);
      return [
        facts.meetings,
        facts.activities,
        facts.quotations,
        facts.orders,
        facts.customer,
        facts.email,
        facts.phone,
        facts.salesperson,
        facts.nextActivity,
        facts.closing,
        facts.product,
        facts.rating,
        facts.tags,
        facts.notes,
      ];
    },
    actions: ({ id, active, probability }) => [
      {
        text: 'CRM_OPPORTUNITY_VIEW_ACTION_BUTTON1',
        show: active && probability !== 100,
        needs: 'fresh', // the quotation is for whoever is the customer by now
        handler: () => this.onClick_NewQuotation(),
      },
      {
        text: 'CRM_VIEW_BUTTON_WON',
        show: active && probability !== 100,
        handler: () => this.outcome.onClick_MarkWon(),
      },
      {
        text: 'CRM_VIEW_BUTTON_LOST',
        show: active || probability >= 100,
        role: 'destructive',
        handler: () => this.outcome.onClick_MarkLost(),
      },
      {
        text: 'CRM_LABEL_CHANGESTAGE',
        show: !!this.stages()[id]?.length,
        role: 'destructive',
        handler: () => this.onClick_ChangeState(),
      },
      { text: 'TASK_ATTACHMENT', harmless: true, handler: () => this.onClick_AttachmentPage() },
    ],
    loaded: (lead) => this.readStages(lead),
  });

  private readonly outcome: CrmOutcome = new CrmOutcome(this.record);

  private async readStages(lead: CrmRecord): Promise<void> {
    try {
      const stages = await this.crm.getStages(lead);
      this.stages.update((known) => ({ ...known, [lead.id]: stages }));
    } catch (error) {
      console.warn('Stages:', error); // an opportunity whose stages are not known has no action that changes them
    }
  }

  private async onClick_NewQuotation(): Promise<void> {
    await this.record.run(
      async ({ id, partner_id, team_id }) => ({
        ...(await this.crm.getCRMOPPORTUNITY_default_get(id, idOf(partner_id), idOf(team_id))),
        partner_id,
      }),
      (dataauto) => this.pages.push('QuotationsEditPage', { dataauto }),
    );
  }

  private async onClick_ChangeState(): Promise<void> {
    const { id: lead, stage_id: before } = this.record.data()!;
    const stages = (this.stages()[lead] ?? []).map(({ id, display_name }) => ({ value: id, name: display_name }));
    const now = idOf(before);
    const [stage_id] = (await this.choices.ask('CRM_LABEL_CHANGESTAGE', stages, now ? [now] : [], false)) ?? [];
    if (stage_id && stage_id !== now)
      await this.record.act(({ id }) => this.odoo.objectupdate('crm.lead', id, { stage_id }));
  }

  private async onClick_AttachmentPage(): Promise<void> {
    await this.pages.window('AttachmentPageOpportunity', { data: this.record.data() });
    await this.record.refresh();
  }
}
