import { Injectable, inject } from '@angular/core';
import { Pages } from '../../navigation/pages';

/** What a message needs to know of the record that it is about. */
export interface MessageRecord {
  readonly id: number;
}

@Injectable({ providedIn: 'root' })
export class NewMessage {
  private readonly pages = inject(Pages);

  /** Lets somebody write on a record of the model; ends when the window has closed, whether or not something was sent. */
  async openNewMessage(record: MessageRecord, model: string): Promise<void> {
    await this.pages.window('AddNewMessagePage', { data: record, model });
  }
}
