/** Loads the app anew, at its first page. Never resolves: whatever waits for it stays locked until the screen goes. */
export function restart(): Promise<never> {
  location.assign('/');
  return new Promise(() => undefined);
}
