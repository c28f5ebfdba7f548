import { inject, Injectable } from '@angular/core';
import { ArrayTool, looselyEqual } from './array-tool';
import { OdooProvider } from './odoo-provider';
import type { Values } from './types';

type Channel = { message_unread_counter: number };

export interface ChannelSlots {
  channel_direct_message: Channel[];
  channel_channel: Channel[];
  channel_private_group: Channel[];
}

export interface ButtonCall {
  model: string;
  method: string;
  domain_id?: number | null;
  context_id?: number | null;
  args: readonly unknown[];
}

/** Prepares what is written, and posts raw calls. */
@Injectable({ providedIn: 'root' })
export class OdooTool {
  private readonly odoo = inject(OdooProvider);

  /** How many channels have unread messages. */
  static countUnreadChat(slots: ChannelSlots): number {
    const channels = [...slots.channel_direct_message, ...slots.channel_channel, ...slots.channel_private_group];
    return channels.filter((channel) => channel.message_unread_counter > 0).length;
  }

  static objectRemoveFalse(values: object): Values {
    return Object.fromEntries(Object.entries(values).filter(([, value]) => value !== false));
  }

  /** The values of a create. */
  static savePreparateData(data: object, numberToValues: readonly string[] = []): Values {
    const { syncdate: _, ...values } = data as Values;
    for (const [key, value] of Object.entries(values)) values[key] = forServer(value);
    for (const key of numberToValues) values[key] = Number(values[key]);
    return values;
  }

  /** The values of a write: what differs from `old`, and the record's id. */
  static updatePreparateData(old: object, update: object): Values {
    const before = old as Values;
    const { ids: _ids, syncdate: _syncdate, ...values } = JSON.parse(JSON.stringify(update)) as Values;
    for (const [key, value] of Object.entries(values)) {
      if (key !== 'id' && isSame(before[key], value)) delete values[key];
      else values[key] = forServer(value);
    }
    return values;
  }

  /** Calls a model method as it is: nothing stored, no user context. */
  getMethod<T = unknown>(model: string, method: string, args: readonly unknown[]): Promise<T> {
    return this.odoo.sendRequest('/web/dataset/call_kw/', { model, method, args, kwargs: {} });
  }

  /** Presses a button of a record. */
  callButton<T = unknown>(parameters: ButtonCall): Promise<T> {
    return this.odoo.sendRequest('/web/dataset/call_button', parameters);
  }
}

/** Pairs [id, name], as the server reads relations, become ids. */
function withoutNames(value: unknown): unknown {
  const id = (item: unknown): unknown =>
    Array.isArray(item) && item.length === 2 && typeof item[1] === 'string' ? item[0] : item;
  const plain = id(value);
  return Array.isArray(plain) ? plain.map(id) : plain;
}

function forServer(value: unknown): unknown {
  const plain = withoutNames(value);
  return Array.isArray(plain) ? ArrayTool.prepareArrayIds4Remplace(plain) : plain;
}

function isSame(old: unknown, value: unknown): boolean {
  const [before, after] = [withoutNames(old), withoutNames(value)];
  if (Array.isArray(after)) return before != null && `${before as string}` === `${after.join()}`;
  // An empty field reads false, which the text "0" equals, yet somebody typed it.
  const typed = [before, after].some((one) => typeof one === 'string' && one.trim() !== '');
  return looselyEqual(before, after) && !(typed && (before === false || after === false));
}
