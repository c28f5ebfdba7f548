/*
 * Runs HTML snippets through plainText and compares the whole result, so a stray space or line
 * break fails a row just as a missing word does.
 */
import { plainText } from './plain-text';

// A row holds the end of the test's title, the HTML and the exact text. In 'cells' the second
// table row has one text, "Taxi", so no " | " is written.
it.each([
  [
    'cells',
    '<table><tr><th>Hotel</th><td><p>3</p></td>\n<td>120</td></tr><tr><td>Taxi</td></tr></table>',
    'Hotel | 3 | 120\nTaxi',
  ],
  [
    'blocks',
    'Uno<h4>dos</h4><blockquote>tres</blockquote><span>cuatro</span><dl><dt>cinco</dt></dl>seis',
    'Uno\ndos\ntres\ncuatro\ncinco\nseis',
  ],
  ['empty lines', '<p>a<br></p>\n <p><br></p><p>&nbsp;</p> <div><div>b<br/>c</div></div>', 'a\n\n\nb\nc'],
  ['lines as they were typed', '<pre>a\n  b</pre>', 'a\nb'],
  [
    'the address of a link',
    'Ver <a href="https://one.example/a?b=1">el plano</a>, ya',
    'Ver el plano (https://one.example/a?b=1), ya',
  ],
  [
    'an address once',
    '<a href="https://one.example/">one.example</a> <a href="mailto:a@one.example">a@one.example</a>',
    'one.example a@one.example',
  ],
  [
    'a link apart from what stands around it',
    'ver<a href="https://one.example"> aquí </a>ya <a href="#">y</a> <a href="https://one.example"><p>uno</p></a>dos',
    'ver aquí (https://one.example) ya y\nuno (https://one.example)\ndos',
  ],
  ['no styles', '<style>p { color: red }</style><p>a</p><style>b {}</style>', 'a'],
])('keeps %s', (_, html, text) => {
  expect(plainText(html)).toBe(text);
});
