import { Injectable, inject } from '@angular/core';
import { byModel } from '../../records/reads';
import { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import { withIds } from '../blocks/editor-field';

@Injectable({ providedIn: 'root' })
export class GetDataAccouting {
  private readonly odoo = inject(OdooProvider);

  /** A payment has a day and no time: turned into UTC, it would drift to the day before. */
  repairPaymentToSave(values: Values): Values {
    const { payment_date } = values;
    return { ...withIds(values), ...(typeof payment_date === 'string' && { payment_date: payment_date.slice(0, 10) }) };
  }

  /** The ways in which a journal pays out, the usual one first. */
  async getOutboundMethods(journal: number): Promise<number[]> {
    const read = byModel<{ outbound_payment_method_ids: number[] }>('account.journal', ['outbound_payment_method_ids']);
    return (await read(this.odoo, journal))?.outbound_payment_method_ids ?? [];
  }
}
