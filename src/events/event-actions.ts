// What the page of an event can do beside what its controls offer. No screen uses it yet, and no start loads it.
import { inject } from '@angular/core';
import { Pages } from '../navigation/pages';
import type { EventViewRecord } from '../records/events/event.fields';
import { OnClickEvents } from '../records/link-router';
import { readRecords } from '../records/reads';
import { type Followed, Votes } from '../records/votes/votes';
import { OdooProvider } from '../server/odoo-provider';
import type { Many2one } from '../server/types';
import type { FooterButton } from '../ui/page/footer-buttons';
import { NewMessage } from '../ui/record/new-message';
import type { ShownRecord } from '../ui/record/shown-record';

interface Tag {
  readonly display_name: string;
  readonly color: number;
}

/** Make one where `inject` may be called. */
export class EventActions {
  private readonly links = inject(OnClickEvents);
  private readonly message = inject(NewMessage);
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  private readonly votes = inject(Votes);

  constructor(private readonly shown: Pick<ShownRecord<EventViewRecord>, 'record' | 'again'>) {}

  async onClick_NewMessage(): Promise<void> {
    const event = this.shown.record();
    if (!event) return;
    await this.message.openNewMessage(event, 'event.event');
    this.shown.again();
  }

  async onClick_MoreBtn(tap: Event, buttons: readonly FooterButton[]): Promise<void> {
    if (await this.pages.popover('FootBtnsOptionPage', tap, { buttons })) this.shown.again();
  }

  /** It is the record's partner who is followed. */
  async onClick_Social_Fan(record: Followed & { readonly partner_id: Many2one }): Promise<void> {
    if (!record.partner_id) return;
    await this.votes.setFollow(record, record.partner_id[0]);
  }

  onClick_Custom(model: number, id: number, config?: string): Promise<void> {
    return this.links.onClick_Component({ model, id, config });
  }

  async getTags(ids: readonly number[]): Promise<[name: string, color: number][]> {
    const tags = await readRecords<Tag>(this.odoo, 'account.analytic.tag', ids, ['display_name', 'color']);
    return tags.map(({ display_name, color }) => [display_name, color]);
  }
}
