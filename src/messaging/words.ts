/** What a message says, on one line. */
export function wordsOf(html: string | false | undefined): string {
  const { body } = new DOMParser().parseFromString(
    (html || '').replace(/<(br|\/(p|div|li|t[dhr]|h\d|d[dt]|pre|blockquote))\b/gi, ' <$1'),
    'text/html',
  );
  return body.textContent.replace(/\s+/g, ' ').trim();
}
