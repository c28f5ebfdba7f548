/** HTML as somebody would type it: paragraphs, breaks and list items on lines of their own. Plain text stays as it is. */
export function plainText(html: string | false | null | undefined): string {
  if (!html || !/<\/?[a-z][^>]*>/i.test(html)) return html || '';
  const { body } = new DOMParser().parseFromString(html.replace(/\s*\n\s*/g, ' '), 'text/html');
  for (const end of body.querySelectorAll('br, p, div, li, h1, h2, h3, tr')) end.after('\n');
  return body.textContent.replace(/[^\S\n]*\n[^\S\n]*/g, '\n').trim();
}
