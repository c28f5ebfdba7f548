const BLOCKS =
  'address, article, aside, blockquote, caption, center, dd, details, div, dl, dt, fieldset, figcaption, figure, footer, ' +
  'form, h1, h2, h3, h4, h5, h6, header, hr, li, main, nav, ol, p, pre, section, summary, table, tr, ul';

/**
 * HTML as somebody would type it: each block and each row of a table on a line of its own, links with their address. Only
 * for what the server holds as HTML: in a text, "<ana@example.com>" is no tag.
 */
export function plainText(html: string | false | null | undefined): string {
  return html ? textOf(new DOMParser().parseFromString(html, 'text/html').body) : '';
}

function textOf(root: Element): string {
  const lines = [''];
  const write = (text: string) => (lines[lines.length - 1] += text);
  const ownLine = () => /[^ ]/.test(lines.at(-1)!) && lines.push('');

  const add = (node: Node): void => {
    if (node instanceof Text) {
      const [first = '', ...others] = node.parentElement?.closest('pre')
        ? node.data.split('\n')
        : [node.data.replace(/[ \t\r\n\f]+/g, ' ')];
      write(first);
      lines.push(...others);
    }
    if (!(node instanceof Element) || node.matches('style, script, title')) return;
    if (node.matches('br')) return void lines.push('');
    const link = node.matches('a[href]');
    const block = node.matches(BLOCKS) || (link && !!node.querySelector(BLOCKS));
    if (block) ownLine();
    if (node.matches('tr')) write(rowText([...node.children].map(textOf)));
    else if (link) write(linkText(node));
    else node.childNodes.forEach(add);
    if (block) ownLine();
  };
  root.childNodes.forEach(add);
  return lines
    .map((line) => line.trim())
    .join('\n')
    .trim();
}

/** A table that only arranges has rows with a single text. */
const rowText = (cells: string[]): string => cells.join(cells.filter(Boolean).length > 1 ? ' | ' : '');

function linkText(link: Element): string {
  const bare = (address: string) => address.trim().replace(/^(https?:\/\/|mailto:|tel:)|\/$/g, '');
  const [text, address] = [textOf(link), link.getAttribute('href')!];
  const leads = !/^\s*(#|$)/.test(address) && bare(text) !== bare(address);
  const [before = '', after = ''] = [/^\s/, /\s$/].map((space) => (space.test(link.textContent) ? ' ' : ''));
  return before + (leads ? `${text} (${address})`.trim() : text) + after;
}
