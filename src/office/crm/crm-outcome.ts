import { inject } from '@angular/core';
import type { CrmRecord } from '../../records/crm/crm.fields';
import { OdooProvider } from '../../server/odoo-provider';
import { Choices } from '../../ui/form/choices';
import type { RecordView } from '../../ui/record/record-view';
import { about, Workflow } from '../blocks/workflow';
import { getDataCRM, type Named } from './get-data-crm';

/** Ends an opportunity, won or lost, for the page that shows it. Make one where `inject` may be called. */
export class CrmOutcome {
  private readonly choices = inject(Choices);
  private readonly odoo = inject(OdooProvider);
  private readonly workflow = inject(Workflow);
  /** An opportunity can be lost without a reason, too. */
  private readonly lostReasons = inject(getDataCRM)
    .getCRMViewLostReason()
    .catch((error: unknown): Named[] => {
      console.warn('Lost reasons:', error);
      return [];
    });

  constructor(private readonly record: RecordView<CrmRecord>) {}

  onClick_MarkWon(): Promise<boolean> {
    return this.record.act(({ id }) => this.odoo.callCreate('crm.lead', 'action_set_won', [[id]]));
  }

  async onClick_MarkLost(): Promise<void> {
    const reasons = (await this.lostReasons).map(([value, name]) => ({ value, name }));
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
}
