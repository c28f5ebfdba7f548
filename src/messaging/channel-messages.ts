import { computed, inject, linkedSignal, signal } from '@angular/core';
import { Loadings } from '../navigation/loadings';
import { OdooProvider } from '../server/odoo-provider';
import { type Many2one, type SearchResult, idOf } from '../server/types';
import { User } from '../session/user';
import { PagedRows, type RowsPage } from '../ui/list/paged-rows';
import { type Person, loadMe } from './author';
import type { Log } from './message-log';
import { type ChannelRecord, type MessageRecord, messageViewModel } from './message.fields';

interface Author {
  readonly name: string;
  readonly image: string | false;
  readonly partner_id: Many2one;
}

/** A chat of the older messenger, which is read whole each time. Make one where `inject` may be called. */
export class ChannelMessages implements Log<MessageRecord> {
  /** The channel as it was read last. */
  readonly data = linkedSignal(() => this.given());
  readonly list = new PagedRows<MessageRecord>(() => this.read().catch((error: unknown) => this.failed(error)));
  readonly messages = this.list.rows;
  readonly me = signal<Person>({ id: 0, name: '' });
  readonly people = computed(() =>
    this.user_img_ids().map(({ partner_id, name }) => ({ id: idOf(partner_id) ?? 0, name })),
  );

  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly user_img_ids = signal<readonly Author[]>([]);

  constructor(private readonly given: () => ChannelRecord | undefined) {
    void loadMe(inject(User)).then((me) => this.me.set(me));
  }

  update(): Promise<void> {
    return this.list.restart({ keep: true });
  }

  pictureOf(partner: number): string {
    const image = this.user_img_ids().find(({ partner_id }) => idOf(partner_id) === partner)?.image;
    return image ? `data:image/png;base64,${image}` : '';
  }

  private async read(): Promise<RowsPage<MessageRecord>> {
    const { id } = this.given()!;
    this.odoo
      .call('mail.channel', 'channel_seen', [id], {})
      .catch((error: unknown) => console.warn('ChannelMessages:', error));
    const [channel] = await this.search<ChannelRecord>({
      model: 'mail.channel',
      domain: [['id', '=', id]],
      context: {},
    });
    if (!channel) return { rows: this.messages(), last: true };
    this.data.set(channel);
    const rows = await this.search<MessageRecord>({
      model: 'mail.message',
      fields: messageViewModel,
      domain: [['id', 'in', channel.channel_message_ids]],
      context: { uid: this.odoo.getContext().uid },
      sort: 'date ASC',
    });
    this.readAuthors(rows).catch((error: unknown) => this.loadings.showError(error));
    // within one second the server knows no order
    return { rows: rows.toSorted((a, b) => String(a.date).localeCompare(String(b.date)) || a.id - b.id), last: true };
  }

  private async readAuthors(messages: readonly MessageRecord[]): Promise<void> {
    const partners = [...new Set(messages.flatMap(({ author_id }) => idOf(author_id) ?? []))];
    const fields = ['name', 'image', 'partner_id'];
    const found = await this.odoo.searchRead4List<Author>(
      'res.users',
      [['partner_id', 'in', partners]],
      fields,
      {},
      '',
      0,
      0,
    );
    this.user_img_ids.set(found.records);
  }

  private async search<T>(params: object): Promise<T[]> {
    return (await this.odoo.sendRequest<SearchResult<T>>('/web/dataset/search_read', params)).records;
  }

  private failed(error: unknown): never {
    void this.loadings.showError(error);
    throw error;
  }
}
