/** Asks a running server as the app does. An error in the answer is thrown. */
export async function ask<T = unknown>(url: string, params: unknown, session = ''): Promise<T> {
  const response = await fetch(url, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', 'X-Openerp-Session-Id': session },
    body: JSON.stringify({ jsonrpc: '2.0', method: 'call', params }),
  });
  const { result, error } = (await response.json()) as { result: T; error?: { data: { message: string } } };
  if (error) throw new Error(error.data.message);
  return result;
}

/** Signs one of the demo's people in, by what stands before the "@". */
export const authenticate = (server: { url: string }, name: string) =>
  ask<{ session_id: string; partner_id: number }>(`${server.url}/web/session/app/authenticate`, {
    login: `${name}@example.com`,
    password: 'demo',
  });
