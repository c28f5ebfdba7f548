/** Keeps requests in a living session: they wait for a sign-in that is under way, and go again after one. */
export class SessionKeeper {
  /** Signs in with the stored password; false when that came to nothing. Set by whoever knows the password. */
  signInAgain: (() => Promise<boolean>) | undefined;
  private renewal: Promise<boolean> | undefined;
  private owner = Symbol();

  constructor(private readonly sessionId: () => string) {}

  /** One sign-in, however many ask for it. */
  renew(): Promise<boolean> {
    const renewal = (this.renewal ??= this.signInAgain?.().finally(() => {
      if (this.renewal === renewal) this.renewal = undefined;
    }));
    return renewal ?? Promise.resolve(false);
  }

  /** Somebody has signed out or in: what was asked before must not be sent in the name of whoever comes next. */
  changeOwner(): void {
    this.owner = Symbol();
    this.renewal = undefined;
  }

  /** Sends, and once more when the outcome says that the session had ended: the server has done nothing then. */
  async send<T>(attempt: () => Promise<T>, foundEnded: (outcome: Promise<T>) => Promise<boolean>): Promise<T> {
    const { owner } = this;
    if (this.renewal) await this.renewal;
    if (owner !== this.owner) throw new Error('The account has changed meanwhile');
    const session = this.sessionId();
    const outcome = attempt();
    if (!this.signInAgain || !(await foundEnded(outcome)) || owner !== this.owner) return outcome;
    const renewedMeanwhile = ![session, ''].includes(this.sessionId());
    return (renewedMeanwhile || (await this.renew())) && owner === this.owner ? attempt() : outcome;
  }
}
