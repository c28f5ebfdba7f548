import { type SchemaPath, required, validate } from '@angular/forms/signals';
import { EMAIL } from '../ui/form/email-pattern';

const MAX_LENGTH = 70;

export const isEmail = (text: string): boolean => text.length <= MAX_LENGTH && EMAIL.test(text);

/**
 * The account's e-mail address, as typed. Checked here and not by attributes of the field: those would cut a long
 * address that is pasted, and browsers read the pattern by stricter rules.
 */
export function email(path: SchemaPath<string>): void {
  required(path);
  validate(path, ({ value }) => (isEmail(value()) ? undefined : { kind: 'email' }));
}
