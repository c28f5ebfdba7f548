import { inject } from '@angular/core';
import { NoViewer, saveandOpenFile } from '../../device/files';
import { Loadings } from '../../navigation/loadings';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { AppFailure } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';

/**
 * Fetches a file from the server, keeps it on the phone and opens it. Every failure is told.
 * Make one where `inject` may be called: `private readonly download = new Download()`.
 */
export class Download {
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly fetching = new OneAtATime();

  /** A record as one of the server's reports prints it. */
  report(report: string, id: number, name: string, timeout?: number): Promise<void> {
    return this.open(`/report/pdf/${report}/${id}`, name, (type) => type.startsWith('application/pdf'), timeout);
  }

  /** A file of any kind. A web page under another name is a sign-in page, or that of a hotel's network. */
  file(path: string, name: string): Promise<void> {
    return this.open(path, name, (type) => !type.startsWith('text/html') || /\.html?$/i.test(name));
  }

  private async open(path: string, name: string, expected: (type: string) => boolean, timeout?: number): Promise<void> {
    const content = await this.fetching.run(
      async () => {
        const answer = await this.odoo.sendRequestGet(path, timeout);
        if (!expected(answer.type)) throw new AppFailure('FILE_NOT_EXPECTED');
        return answer;
      },
      { reads: true },
    );
    if (!content) return;
    try {
      await saveandOpenFile(content, name);
    } catch (error) {
      console.warn('saveandOpenFile:', error);
      await this.loadings.showError(new AppFailure(error instanceof NoViewer ? 'FILE_NOT_OPENED' : 'FILE_NOT_SAVED'));
    }
  }
}
