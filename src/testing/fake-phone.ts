type Send = (event: unknown) => void;
type Plugin = Record<string, (options: Record<string, unknown>, send: Send) => unknown>;

/** For tests: the phone's side of the bridge, with these plugins. Take it away with `vi.unstubAllGlobals()`. */
export function fakePhone(plugins: Record<string, Plugin>): void {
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
