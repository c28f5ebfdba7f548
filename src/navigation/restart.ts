/** Whatever waits for a new start stays locked until the screen goes. */
const gone = () => new Promise<never>(() => undefined);

/** Loads the app anew, at its first page. */
export function restart(): Promise<never> {
  location.assign('/');
  return gone();
}

/** Not without a connection: that would trade the running app for the browser's error page. */
export async function reloadIfReachable(): Promise<void> {
  const answer = await fetch(document.baseURI, { cache: 'no-store', signal: AbortSignal.timeout(5000) }).catch(
    () => null,
  );
  if (!answer?.ok) return;
  location.reload();
  await gone();
}
