type Send = (event: unknown) => void;
type Plugin = Record<string, (options: Record<string, unknown>, send: Send) => unknown>;

/** The phone's network code, in front of whatever stands in for `fetch`. */
const CapacitorHttp: Plugin = {
  request: async ({ url, method, headers, data, disableRedirects }) => {
    if (!disableRedirects) throw new Error('The session header would follow a redirect');
    const answer = await fetch(url as string, { method, headers, body: data } as RequestInit);
    const json = answer.headers.get('Content-Type')?.includes('application/json');
    return {
      status: answer.status,
      headers: Object.fromEntries(answer.headers),
      data: (json
        ? await answer.json()
        : btoa(String.fromCharCode(...new Uint8Array(await answer.arrayBuffer())))) as unknown,
    };
  },
};

/** For tests: the phone's side of the bridge, with these plugins. Take it away with `vi.unstubAllGlobals()`. */
export function fakePhone(own: Record<string, Plugin>): void {
  const plugins: Record<string, Plugin> = { CapacitorHttp, ...own };
  const call = async (plugin: string, method: string, options: Record<string, unknown>, send: Send) =>
    await plugins[plugin]?.[method]?.(options, send);
  vi.stubGlobal('androidBridge', {});
  vi.stubGlobal('Capacitor', {
    isNativePlatform: () => true,
    nativePromise: call,
    nativeCallback: call,
    PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
      name,
      methods: Object.keys(methods).map((method) => ({
        name: method,
        rtype: method === 'addListener' ? 'callback' : 'promise',
      })),
    })),
  });
}
