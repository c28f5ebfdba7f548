/** Runs once the next frame is on screen: for what may follow, so that the rest shows sooner. */
export function afterPaint(run: () => unknown): void {
  requestAnimationFrame(() => setTimeout(run));
}
