/**
 * HTML as somebody would type it: paragraphs, breaks and list items on lines of their own. Only for what the server
 * holds as HTML: in a text, "<ana@example.com>" is no tag.
 */
export function plainText(html: string | false | null | undefined): string {
  const { body } = new DOMParser().parseFromString((html || '').replace(/\s*\n\s*/g, ' '), 'text/html');
  for (const end of body.querySelectorAll('br, p, div, li, h1, h2, h3, tr')) end.after('\n');
  return body.textContent.replace(/[^\S\n]*\n[^\S\n]*/g, '\n').trim();
}
