import { isEmail } from './email-rule';

describe('the e-mail rule', () => {
  it.each([
    ['ana@example.com', true],
    ['ana+casa.dos_3@mi-despacho.example.com', true],
    ['ana.b+c@example.com', false],
    ['ana@example.mi-red.com', false],
    ['ana@example.c', false],
    ['ana@example.12', false],
    [' ana@example.com', false],
    ['ana@example.com ', false],
    [`${'a'.repeat(58)}@example.com`, true],
    [`${'a'.repeat(59)}@example.com`, false],
  ])('%s: %s', (text, valid) => expect(isEmail(text)).toBe(valid));
});
