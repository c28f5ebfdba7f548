import { wordsOf } from './words';

it('keeps the words of blocks and cells apart, and those of one word together', () => {
  const html = '<h3>Gastos</h3><table><tr><th>Hotel</th><td>3</td><td>120</td></tr></table><p>Ho<b>la</b><br>Ana</p>';
  expect(wordsOf(html)).toBe('Gastos Hotel 3 120 Hola Ana');
});
