const NAME = 'session_id';

/** Keeps the session id, in memory and as a cookie. */
export class Cookies {
  private session_id: string | null = null;

  /** Any object serves as a jar for a session that the page's own cookies must not know. */
  constructor(private readonly jar: { cookie: string }) {}

  get_sessionId(): string {
    const values = this.jar.cookie
      .split('; ')
      .filter((entry) => entry.startsWith(NAME))
      .map((entry) => entry.split('=')[1]);
    return values.at(-1) || this.session_id || '';
  }

  set_sessionId(value: string): void {
    this.write(value);
    this.session_id = value;
  }

  delete_sessionId(): void {
    this.session_id = null;
    this.write('; expires=Wed, 29 Jun 2016 00:00:00 UTC');
  }

  /** One path for all: a session kept at one address of the app must be gone at every other. */
  private write(text: string): void {
    this.jar.cookie = `${NAME}=${text}; path=/`;
  }
}
