import { Injectable, inject } from '@angular/core';
import { OdooProvider } from '../../server/odoo-provider';
import { OdooTool } from '../../server/odoo-tool';
import type { Domain, Values } from '../../server/types';

/** What a button or a wizard is told about the record it acts for. */
export const about = (model: string, id: number): Values => ({ active_id: id, active_ids: [id], active_model: model });

/** What a button answers when it leads somewhere. An unset `res_id` is 0, and `domain` may be Python source text. */
export interface ServerAction {
  readonly res_model?: string;
  readonly res_id?: number | false;
  readonly domain?: Domain | string | false;
}

type ButtonAnswer = ServerAction | false | null | undefined;

export const NO_RECORDS: Domain = [['id', 'in', []]];

/** The one record that a button's answer names. */
export function actionId(answer: ButtonAnswer): number | undefined {
  return answer && answer.res_id && answer.res_id > 0 ? answer.res_id : undefined;
}

/** The records that a button's answer names: its one record wins, and its domain counts only when it is a list. */
export function actionDomain(answer: ButtonAnswer): Domain | undefined {
  const id = actionId(answer);
  if (id) return [['id', '=', id]];
  return answer && Array.isArray(answer.domain) ? (answer.domain as Domain) : undefined;
}

export interface Wizard {
  readonly model: string;
  readonly values: Values;
  /** The button that ends it. */
  readonly button: string;
  /** The record it acts for, mostly `about(model, id)`. */
  readonly context: Values;
  /** The context in which it is made, where that differs from none. */
  readonly createContext?: Values;
  /** The fields with which it is read back before its button is pressed. */
  readonly readBack?: readonly string[];
}

/** Presses the buttons that the server's own forms have. Never answered from the phone, never sent later. */
@Injectable({ providedIn: 'root' })
export class Workflow {
  private readonly odoo = inject(OdooProvider);
  private readonly tool = inject(OdooTool);

  /** For the buttons whose context names the user. */
  get uid(): number {
    return Number(this.odoo.getContext().uid);
  }

  /** For the buttons that take the user's whole context: a copy, which may be added to. */
  userContext(): Values {
    return { ...this.odoo.getContext() };
  }

  /** `context` is all that the server gets: the user's own is not added. */
  press<T = unknown>(
    model: string,
    method: string,
    id: number,
    context: Values = {},
    { contextId = true } = {},
  ): Promise<T> {
    return this.tool.callButton({
      model,
      method,
      domain_id: null,
      ...(contextId && { context_id: this.uid }),
      args: [[id], context],
    });
  }

  /** Runs a button's method as a call of its model, which has the user's context. */
  call<T = unknown>(model: string, method: string, id: number): Promise<T> {
    return this.odoo.callCreate<T>(model, method, [[id]], {});
  }

  /** Makes a wizard's record and presses its button. */
  async run<T = unknown>({ model, values, button, context, createContext, readBack }: Wizard): Promise<T> {
    const id = await this.odoo.callCreate<number>(
      model,
      'create',
      [values],
      createContext ? { context: { ...createContext } } : {},
    );
    if (!id) throw new Error('The server has not made the wizard');
    if (readBack) await this.odoo.callCreate(model, 'search_read', [[['id', 'in', [id]]], readBack], {});
    return this.press(model, button, id, context);
  }
}
