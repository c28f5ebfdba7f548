/** Keeps requests in a living session: they wait for a sign-in that is under way, and go again after one. */
export class SessionKeeper {
  /** Signs in with the stored password; false when that came to nothing. Set by whoever knows the password. */
  signInAgain: (() => Promise<boolean>) | undefined;
  private renewal: Promise<boolean> | undefined;
  private doubted = false;
  private owner = Symbol();

  /** `isAlive` fails when the server does not answer. */
  constructor(
    private readonly sessionId: () => string,
    private readonly isAlive: () => Promise<boolean>,
  ) {}

  /** One sign-in, however many ask for it. */
  renew(): Promise<boolean> {
    return this.hold(() => this.signInAgain?.() ?? Promise.resolve(false));
  }

  /**
   * The session may have ended unseen. Much is answered to guests, too, and would not tell: the next request takes a look
   * at the session first, and all others wait for it.
   */
  doubt(): void {
    this.doubted = true;
  }

  /** Somebody has signed out or in: what was asked before must not be sent in the name of whoever comes next. */
  changeOwner(): void {
    this.owner = Symbol();
    this.renewal = undefined;
    this.doubted = false;
  }

  /** Sends, and once more when the outcome says that the session had ended: the server has done nothing then. */
  async send<T>(attempt: () => Promise<T>, foundEnded: (outcome: Promise<T>) => Promise<boolean>): Promise<T> {
    const { owner } = this;
    if (this.doubted) await this.hold(() => this.look());
    else if (this.renewal) await this.renewal;
    if (owner !== this.owner) throw new Error('The account has changed meanwhile');
    const session = this.sessionId();
    const outcome = attempt();
    if (!this.signInAgain || !(await foundEnded(outcome)) || owner !== this.owner) return outcome;
    const renewedMeanwhile = ![session, ''].includes(this.sessionId());
    return (renewedMeanwhile || (await this.renew())) && owner === this.owner ? attempt() : outcome;
  }

  private hold(work: () => Promise<boolean>): Promise<boolean> {
    const renewal = (this.renewal ??= work().finally(() => {
      if (this.renewal === renewal) this.renewal = undefined;
    }));
    return renewal;
  }

  /** Without an answer the doubt stays, and requests go on as they can. */
  private async look(): Promise<boolean> {
    const { owner } = this;
    const alive = await this.isAlive().catch(() => undefined);
    if (alive === undefined || owner !== this.owner) return false;
    this.doubted = false;
    return alive || (this.signInAgain?.() ?? false);
  }
}
