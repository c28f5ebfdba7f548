/*
 * Checks which addresses the app hands to the system, and in what form. The first table calls
 * `outsideAddress` alone; the others go through the helpers for sites, mail, numbers, chats and
 * sharing, down to a faked `window.open`. A helper thus passes only if both its own text and the
 * final escaping are right.
 */
import { mail, openOutside, outsideAddress, phone, website, whatsapp } from './outside';
import { share } from './share';

describe('outside addresses', () => {
  // The parser trims and lowercases the scheme, so " JavaScript:" is refused like "javascript:".
  // "/lawfirms" and the empty string fail to parse, having no base. "%" is left alone, or "50%25"
  // would be escaped twice.
  it.each([
    ['https://bufete.example/a b?q=ñ|x#fin', 'https://bufete.example/a%20b?q=%C3%B1%7Cx#fin'],
    ['https://bufete.example/50%25?a=1&b=2', 'https://bufete.example/50%25?a=1&b=2'],
    ['mailto:ana@bufete.example?subject=Hola Ana', 'mailto:ana@bufete.example?subject=Hola%20Ana'],
    ['tel:+52 998 123', 'tel:+52%20998%20123'],
    [' JavaScript:alert(1)', null],
    ['data:text/html,<script>', null],
    ['file:///etc/passwd', null],
    ['intent://scan/#Intent;end', null],
    ['/lawfirms', null],
    ['', null],
  ])('%s', (address, expected) => expect(outsideAddress(address)).toBe(expected));
});

describe('in a browser', () => {
  const open = vi.fn();
  // `mockClear` gives back the mock itself, so each case starts without calls.
  beforeEach(() => vi.stubGlobal('open', open.mockClear()));
  afterEach(() => vi.unstubAllGlobals());

  // A number is read from its first digit up to a letter, "#", "," or ";": "Tel. 234-567 ext. 12"
  // gives 234567. A chat then drops one or two leading zeros: "0052 998-123" becomes 52998123.
  it.each<[string, () => Promise<unknown>, string]>([
    ['a site without its scheme', () => website('www.bufete.example'), 'https://www.bufete.example/'],
    [
      'a mail address that brings fields of its own',
      () => mail('ana@bufete.example?bcc=x@y.example', 'A & B'),
      'mailto:ana@bufete.example%3Fbcc%3Dx@y.example?subject=A%20%26%20B',
    ],
    ['a number with its country code', () => phone('(+52) 998-123 45'), 'tel:+5299812345'],
    ['a number without one', () => phone('998 123 45'), 'tel:99812345'],
    ['a number without its extension', () => phone('Tel. 234-567 ext. 12'), 'tel:234567'],
    [
      'a chat without the zero and the extension',
      () => whatsapp('099 567 #12'),
      'https://api.whatsapp.com/send?phone=99567',
    ],
    ['a chat with its first digit', () => whatsapp('593 99 567'), 'https://api.whatsapp.com/send?phone=59399567'],
    [
      'a chat',
      () => whatsapp('0052 998-123', '¿Qué tal?'),
      'https://api.whatsapp.com/send?phone=52998123&text=%C2%BFQu%C3%A9%20tal%3F',
    ],
    [
      'a tweet',
      () => share('twitter', { text: 'A & B', link: 'https://orvane.example/1' }),
      'https://twitter.com/intent/tweet?text=A%20%26%20B&url=https%3A%2F%2Forvane.example%2F1',
    ],
    [
      'a shared e-mail',
      () => share('email', { text: 'Hola', link: 'https://orvane.example', subject: 'Orvane' }),
      'mailto:?subject=Orvane&body=Hola%0Ahttps%3A%2F%2Forvane.example',
    ],
  ])('opens %s', async (_what, act, address) => {
    await act();
    expect(open).toHaveBeenCalledExactlyOnceWith(address, address.startsWith('http') ? '_blank' : '_self', 'noopener');
  });

  it('opens nothing for an empty or unsafe value', async () => {
    const opened = await Promise.all([
      website(''),
      mail(' '),
      phone('-'),
      whatsapp(''),
      openOutside('javascript:alert(1)'),
      website('javascript:alert(1)'),
    ]);
    expect(opened).not.toContain(true);
    expect(open).not.toHaveBeenCalled();
  });
});
