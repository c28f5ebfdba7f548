import 'fake-indexeddb/auto';

/** Nothing is laid out here, so nothing ever comes into sight. */
globalThis.IntersectionObserver ??= class {
  observe = vi.fn();
  unobserve = vi.fn();
  disconnect = vi.fn();
} as unknown as typeof IntersectionObserver;
