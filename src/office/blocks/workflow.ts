import { Injectable, inject } from '@angular/core';
import { OdooProvider } from '../../server/odoo-provider';
import { OdooTool } from '../../server/odoo-tool';
import type { Values } from '../../server/types';

/** What a button or a wizard is told about the record it acts for. */
export const about = (model: string, id: number): Values => ({ active_id: id, active_ids: [id], active_model: model });

export interface Wizard {
  readonly model: string;
  readonly values: Values;
  /** The button that ends it. */
  readonly button: string;
  /** The record it acts for, mostly `about(model, id)`. */
  readonly context: Values;
  /** The context in which it is made, where that differs from none. */
  readonly createContext?: Values;
}

/** Presses the buttons that the server's own forms have. Never answered from the phone, never sent later. */
@Injectable({ providedIn: 'root' })
export class Workflow {
  private readonly odoo = inject(OdooProvider);
  private readonly tool = inject(OdooTool);

  /** `context` is all that the server gets: the user's own is not added. */
  press<T = unknown>(model: string, method: string, id: number, context: Values = {}): Promise<T> {
    return this.tool.callButton({
      model,
      method,
      domain_id: null,
      context_id: Number(this.odoo.getContext().uid),
      args: [[id], context],
    });
  }

  /** Makes a wizard's record and presses its button. */
  async run<T = unknown>({ model, values, button, context, createContext }: Wizard): Promise<T> {
    const id = await this.odoo.callCreate<number>(
      model,
      'create',
      [values],
      createContext ? { context: { ...createContext } } : {},
    );
    return this.press(model, button, id, context);
  }
}
