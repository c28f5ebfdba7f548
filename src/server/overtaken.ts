import { ChangedMeanwhile, isSessionOver, isUnreachable } from './failures';
import type { OdooRPCService } from './odoo-rpc';
import { type Many2one, type Values, idOf } from './types';

/** Somebody else has written the record since the user has seen it. */
export class Overtaken extends ChangedMeanwhile {
  constructor(
    /** What is otherwise now. */
    readonly values: Values,
  ) {
    super('EDIT_CHANGED');
  }
}

/**
 * Before a write goes over what the user knows of a record: fails with `Overtaken` when that is no longer so. A server that
 * does not say has no objection: the write will tell what is wrong.
 */
export async function checkKnown(
  rpc: OdooRPCService,
  model: string,
  id: number,
  known: Values,
  data: Values,
): Promise<void> {
  const read = rpc.call<Values[]>(model, 'read', [[id], [...Object.keys(known), 'write_uid']]);
  const answer = await read.catch((failure: unknown) => {
    if (isUnreachable(failure) || isSessionOver(failure)) throw failure;
  });
  const { write_uid, ...now } = answer?.[0] ?? {};
  // A save of one's own may have lost its answer; Odoo names its administrator when that put somebody in charge. No save
  // changes the state: that was done elsewhere, if only by oneself.
  const isOwn = idOf(write_uid as Many2one) === rpc.getContext().uid;
  const isLost = ([field, value]: [string, unknown]) =>
    field in known &&
    (field === 'state' || !isOwn) &&
    [known[field], data[field]].every((one) => plain(one) !== plain(value));
  const lost = Object.entries(now).filter(isLost);
  if (lost.length) throw new Overtaken(Object.fromEntries(lost));
}

/** Relations are their ids: a name may have another form. Several come in the server's own order, and go in one command. */
function plain(value: unknown): string {
  if (!Array.isArray(value)) return JSON.stringify(value);
  const [first, second] = value as unknown[];
  if (typeof second === 'string') return JSON.stringify(first);
  const ids = (Array.isArray(first) && first[0] === 6 ? first[2] : value) as unknown[];
  return JSON.stringify(ids.toSorted());
}
