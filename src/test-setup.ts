import 'fake-indexeddb/auto';

vi.setConfig({ testTimeout: 30_000, hookTimeout: 30_000 }); // a busy machine is no fault of the app

/** Nothing is laid out here, so nothing ever comes into sight. */
globalThis.IntersectionObserver ??= class {
  observe = vi.fn();
  unobserve = vi.fn();
  disconnect = vi.fn();
} as unknown as typeof IntersectionObserver;

/** A computer with a mouse. */
globalThis.matchMedia ??= (media) => ({ matches: media === '(pointer: fine)' }) as MediaQueryList;

// Lists draw their rows frame by frame: what is under way ends here, before the window is taken away from under it.
afterAll(async () => {
  vi.useRealTimers();
  const nextFrame = new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  globalThis.requestAnimationFrame = () => 0;
  await nextFrame;
});
