export interface Notice {
  id: number;
  channel: unknown;
  message: unknown;
}
interface Waiter {
  partner: number;
  wake: () => void;
}

const KEPT = 100_000; // ms; a poll that knows no notice yet gets those of this time

/** What the long poll waits for. Notices are for one partner each. */
export class Bus {
  /** how long a poll is held open when nothing happens */
  hold = 50_000;
  private last = 0;
  private notices: (Notice & { partner: number; at: number })[] = [];
  private readonly waiters = new Set<Waiter>();

  send(partners: number[], channel: unknown, message: unknown) {
    const at = Date.now();
    this.notices = this.notices.filter((notice) => at - notice.at < KEPT);
    for (const partner of new Set(partners)) this.notices.push({ id: ++this.last, partner, at, channel, message });
    for (const waiter of [...this.waiters]) if (partners.includes(waiter.partner)) waiter.wake();
  }

  async poll(partner: number, last: number, signal: AbortSignal): Promise<Notice[]> {
    const newer = () =>
      this.notices
        .filter((notice) => notice.partner === partner && notice.id > last && Date.now() - notice.at < KEPT)
        .map(({ id, channel, message }) => ({ id, channel, message }));
    const waiting = newer();
    if (waiting.length || signal.aborted) return waiting;
    await new Promise<void>((resolve) => {
      const wake = () => {
        clearTimeout(timer);
        signal.removeEventListener('abort', wake);
        this.waiters.delete(waiter);
        resolve();
      };
      const waiter = { partner, wake };
      const timer = setTimeout(wake, this.hold);
      this.waiters.add(waiter);
      signal.addEventListener('abort', wake);
    });
    return newer();
  }

  release() {
    for (const waiter of [...this.waiters]) waiter.wake();
  }
}
