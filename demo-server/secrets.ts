import { randomBytes } from 'node:crypto';

interface Ticket {
  uid: number;
  until: number;
}

/** Passwords and tokens, apart from the tables so that no read can ever reach them. */
export class Secrets {
  private readonly passwords = new Map<number, string>();
  private readonly tokens = new Map<string, number>();
  private readonly tickets = new Map<string, Ticket>();

  /** The same passwords, without the tokens and tickets handed out since. */
  copy(): Secrets {
    const copy = new Secrets();
    for (const [uid, password] of this.passwords) copy.passwords.set(uid, password);
    return copy;
  }

  setPassword(uid: number, password: string) {
    this.passwords.set(uid, password);
  }

  /** A token that a social sign-in hands out in place of a password. */
  newToken(uid: number): string {
    const token = randomBytes(18).toString('base64url');
    this.tokens.set(token, uid);
    return token;
  }

  fits(uid: number, secret: unknown): boolean {
    return (
      typeof secret === 'string' &&
      secret !== '' &&
      (this.passwords.get(uid) === secret || this.tokens.get(secret) === uid)
    );
  }

  /** A ticket for a new password, good for one use within a day. */
  newTicket(uid: number): string {
    const ticket = randomBytes(18).toString('base64url');
    this.tickets.set(ticket, { uid, until: Date.now() + 86_400_000 });
    return ticket;
  }

  holderOf(ticket: unknown): number | undefined {
    const found = this.tickets.get(String(ticket));
    return found && found.until > Date.now() ? found.uid : undefined;
  }

  useTicket(ticket: string) {
    this.tickets.delete(ticket);
  }
}
