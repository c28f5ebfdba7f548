import { inject } from '@angular/core';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';

/**
 * Sends a request about an account (sign-up, reset mail, new password), one at a time. The server answers true, or a
 * message that is shown as it stands. Make one where `inject` may be called.
 */
export class AccountRequest {
  private readonly loadings = inject(Loadings);
  private readonly sending = new OneAtATime();

  /** `title` stands over the server's message. */
  constructor(private readonly title?: string) {}

  /** `done` follows when the server did what was asked. Say `reads` for what does no harm when it is done twice. */
  async send(
    overlay: string,
    request: () => Promise<unknown>,
    done: () => Promise<unknown>,
    { reads = false } = {},
  ): Promise<void> {
    await this.sending.run(request, {
      text: overlay,
      reads,
      failure: 'LOGIN_MSG_ERROR_DB',
      done: (answer) => (answer === true ? done() : this.loadings.alert(String(answer), this.title)),
    });
  }
}
