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

  /** Whether the server did what was asked. */
  async send(overlay: string, request: () => Promise<unknown>): Promise<boolean> {
    const failed = () => this.loadings.alert('LOGIN_MSG_ERROR_DB', 'COMUN_DIALOG_ERROR_TITLE');
    const reply = await this.sending.run(async () => ({ answer: await request() }), { text: overlay, failed });
    if (reply && reply.answer !== true) await this.loadings.alert(String(reply.answer));
    return reply?.answer === true;
  }
}
