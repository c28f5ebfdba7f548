const NAME = 'session_id';

/** Keeps the session id in memory, and as a cookie for the next run and for what the browser fetches by itself. */
export class Cookies {
  /** Null until this run has had a session, empty when that has ended. */
  private session_id: string | null = null;

  /** Any object serves as a jar for a session that the page's own cookies must not know. */
  constructor(private readonly jar: { cookie: string }) {}

  /** The server repeats the cookie in its answers, so a late picture brings a former one back: that is put right. */
  get_sessionId(): string {
    const values = this.jar.cookie
      .split('; ')
      .filter((entry) => entry.startsWith(NAME))
      .map((entry) => entry.split('=')[1]);
    const cookie = values.at(-1) ?? '';
    if (this.session_id !== null && this.session_id !== cookie) this.set_sessionId(this.session_id);
    return this.session_id ?? cookie;
  }

  set_sessionId(value: string): void {
    this.write(value || '; expires=Wed, 29 Jun 2016 00:00:00 UTC');
    this.session_id = value;
  }

  delete_sessionId(): void {
    this.set_sessionId('');
  }

  /** One path for all: a session kept at one address of the app must be gone at every other. */
  private write(text: string): void {
    this.jar.cookie = `${NAME}=${text}; path=/; samesite=lax`;
  }
}
