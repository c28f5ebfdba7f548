export interface Sent {
  url: string;
  headers: Record<string, string>;
  credentials?: string;
  /** The JSON-RPC params, or the text of a form. */
  params: { [name: string]: unknown; kwargs?: { context?: Record<string, unknown> } };
}

/** For tests: takes the place of `fetch`. `answer` gives a call's result, a whole `Response`, or throws. */
export function fakeServer(answer: (sent: Sent) => unknown): Sent[] {
  const requests: Sent[] = [];
  globalThis.fetch = async (url, init = {}) => {
    const json = typeof init.body === 'string' && init.body.startsWith('{');
    const sent = {
      url: url as string,
      headers: init.headers as Record<string, string>,
      credentials: init.credentials,
      params: (json ? (JSON.parse(init.body as string) as { params: unknown }).params : init.body) as Sent['params'],
    };
    requests.push(sent);
    const reply = await answer(sent);
    return reply instanceof Response ? reply : Response.json({ jsonrpc: '2.0', result: reply });
  };
  return requests;
}

export const refusal = (error: object): Response => Response.json({ error });

export function unreachable(): never {
  throw new TypeError('Failed to fetch');
}
