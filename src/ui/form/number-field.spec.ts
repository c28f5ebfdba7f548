import { typedNumber } from './number-field';

it.each<[string, number | null]>([
  ['50,5', 50.5],
  ['50.5', 50.5],
  ['-,5', -0.5],
  ['7,', 7],
  ['1.234,50', 1234.5],
  ['1,234.50', 1234.5],
  ['1.234.567', 1234567],
  ['1 200', 1200],
  [' ', null],
  ['1,2,3', NaN],
  ['-', NaN],
  ['1e3', NaN],
])('takes "%s" for %s', (typed, number) => expect(typedNumber(typed)).toBe(number));
