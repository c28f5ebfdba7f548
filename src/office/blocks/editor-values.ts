import { dayjs } from '../../dates';
import { OdooTool } from '../../server/odoo-tool';
import type { Values } from '../../server/types';
import { type EditorField, isEmpty } from './editor-field';
import type { EditorForm } from './editor-form';

const CLOCK_TIME = 'YYYY-MM-DDTHH:mm:ss';

/** What a form adds to a record that exists: what was changed, and what always goes. */
export function writtenFields(form: EditorForm): Values {
  const always = form.fields.filter(({ name, always }) => always && !isEmpty(form.values()[name]));
  return { ...form.output(always.map(({ name }) => name)), ...form.changes() };
}

/** What a form adds to the values that a new record began with. The server has defaults for the rest. */
export function createdFields(form: EditorForm, start: Values, defaults: Values): Values {
  const goes = ({ name, control }: EditorField) =>
    name in defaults || (control === 'choices' && name in start) || (form.edited(name) && form.values()[name] === '');
  return { ...form.output(form.fields.filter(goes).map(({ name }) => name)), ...writtenFields(form) };
}

/**
 * Lists become commands, after a data tool's own preparation where there is one. Such a tool takes a point in time as
 * the phone's clock shows it, and gives it back in UTC.
 */
export function prepared(form: EditorForm, values: Values, repair?: (values: Values) => object): Values {
  if (!repair) return OdooTool.savePreparateData(values);
  const times = form.fields
    .filter(({ name, control }) => control === 'datetime' && values[name])
    .map(({ name }) => name);
  const local: Values = { ...values };
  for (const name of times)
    local[name] = dayjs
      .utc(values[name] as string)
      .local()
      .format(CLOCK_TIME);
  const repaired = { ...repair(local) } as Values;
  for (const name of times) if (repaired[name] === local[name]) repaired[name] = values[name];
  return OdooTool.savePreparateData(repaired);
}
