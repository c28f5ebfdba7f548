import { onPhone } from './platform';

const MOST_REDIRECTS = 5;

/** As `fetch`, but a redirect to another host fails: the headers would go along, and the session with them. */
export function fetchFromHost(url: string, init: RequestInit): Promise<Response> {
  if (onPhone()) return throughShell(new URL(url), init);
  // A browser does not say where a redirect leads; it can only keep a request within the page's own host.
  const own = new URL(url, location.href).origin === location.origin;
  return fetch(url, { ...init, ...(own ? { mode: 'same-origin' } : { redirect: 'error' }) });
}

/** The `fetch` of the phone's shell follows every redirect, whatever it is told. Its plugin can be stopped. */
async function throughShell(url: URL, init: RequestInit, redirects = 0): Promise<Response> {
  const { CapacitorHttp } = await import('@capacitor/core');
  const answer = await CapacitorHttp.request({
    url: url.href,
    method: init.method ?? 'GET',
    headers: init.headers as Record<string, string>,
    data: init.body,
    responseType: 'blob',
    disableRedirects: true,
  });
  const { status } = answer;
  const header = (name: string) => Object.entries(answer.headers).find(([key]) => key.toLowerCase() === name)?.[1];

  const target = status >= 300 && status < 400 && header('location');
  if (target) {
    const next = new URL(target, url);
    if (next.origin !== url.origin || redirects === MOST_REDIRECTS) throw new TypeError('Redirect not followed');
    return throughShell(next, status >= 307 ? init : { headers: init.headers }, redirects + 1);
  }
  const type = header('content-type') ?? '';
  const body = status >= 400 || status === 204 ? null : content(answer.data, type);
  const response = new Response(body, { status, headers: { 'Content-Type': type } });
  return Object.defineProperty(response, 'url', { value: url.href });
}

/** The plugin parses JSON whatever it is asked for; all else comes as Base64. */
function content(data: unknown, type: string): BodyInit {
  if (type.includes('application/json')) return JSON.stringify(data);
  return Uint8Array.from(atob(data as string), (letter) => letter.charCodeAt(0));
}
