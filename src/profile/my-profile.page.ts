import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { User } from '../session/user';
import { getDataFollow } from '../records/communities/get-data-follow';
import { onEnterOrLateSave } from '../navigation/late-saves';
import { Pages } from '../navigation/pages';
import { servicesListModel } from '../records/providers/directory.fields';
import { EventListComponent } from '../records/events/event-list';
import { type EventListRecord, eventListModel } from '../records/events/event.fields';
import { imageAddress } from '../server/image-address';
import { OdooProvider } from '../server/odoo-provider';
import { firstOf } from '../records/reads';
import { nameOf, syncdateOf } from '../server/types';
import { LocalConfigProvider } from '../storage/local-config';
import { Users } from '../storage/users';
import { type Reachable, contactRows, joined } from '../records/partners/contact-rows';
import { type InfoRow, InfoRows } from '../ui/record/info-rows';
import { ListState } from '../ui/list/list-state';
import { type NetworkLinks, Networks } from '../records/partners/networks';
import { OfflineBar } from '../ui/page/offline-bar';
import { type Opening, RecordOpener } from '../ui/record/record-opener';
import { PageBar, editButton } from '../ui/page/page-bar';
import { PagedRows, type RowsPage } from '../ui/list/paged-rows';
import { WallTabComponent } from '../records/posts/wall-tab';
import { DEFAULT_COVER, ProfileHead } from '../records/partners/profile-head';
import { ProviderCard } from '../records/providers/provider-card';
import { SERVICE, type ServiceRow } from '../records/providers/provider-kinds';
import { GetDataMembers, membersModel } from '../records/members/get-data-members';
import { type EditedProfile, myProfileEDITModel } from './profile.fields';
import { PictureSource } from '../ui/page/picture-source';

/** The user as the marketplace shows them. */
interface MemberCard extends Reachable, NetworkLinks {
  readonly id: number;
  readonly display_name: string;
  readonly likes: number;
  readonly dislikes: number;
  readonly views: number;
  readonly comment: string | false;
  readonly zip: string | false;
  readonly specialization_ids: readonly { readonly display_name: string }[];
  readonly user_ids: readonly { readonly id: number }[];
  readonly background_image: string | false;
}

/** The signed-in user's public card, and the way to change it. */
@Component({
  selector: 'app-my-profile',
  imports: [
    EventListComponent,
    InfoRows,
    IonContent,
    IonHeader,
    ListState,
    Networks,
    OfflineBar,
    PageBar,
    PictureSource,
    ProfileHead,
    ProviderCard,
    TranslatePipe,
    WallTabComponent,
  ],
  templateUrl: './my-profile.page.html',
  styles: `
    .section {
      margin-bottom: 0;
    }
    .counts {
      padding-top: 12px;
    }
    .tags {
      padding: 0 16px 12px;
    }
  `,
})
export class MyProfilePage {
  protected readonly service = SERVICE;
  protected readonly card = new PagedRows<MemberCard>(() => this.loadData());
  protected readonly data = computed(() => this.card.rows()[0]);
  protected readonly services_ids = signal<readonly ServiceRow[]>([]);
  protected readonly events_ids = signal<readonly EventListRecord[]>([]);
  protected readonly buttons = computed(() => [editButton(() => this.onClick_Edit(), !!this.data())]);

  private readonly user = signal(new Users(0, ''));
  protected readonly photo = computed(() => this.user().uid && this.members.getMembersImg(this.user().uid, 160));
  protected readonly cover = computed(() =>
    this.data()?.background_image ? this.image('background_image') : DEFAULT_COVER,
  );
  protected readonly qr = computed(() => this.image('qr_code', 250));
  protected readonly rows = computed((): InfoRow[] => {
    this.translate.currentLang();
    const data = this.data();
    if (!data) return [];
    const { street, street2, city, state_id, zip, country_id } = data;
    const address = joined([street, street2, city, nameOf(state_id), zip, nameOf(country_id)], ', ');
    const [location, ...others] = contactRows(data, this.translate);
    return [{ ...location!, value: address, show: !!data.visible_address && !!address }, ...others];
  });

  private readonly account = inject(User);
  private readonly config = inject(LocalConfigProvider);
  private readonly follow = inject(getDataFollow);
  private readonly members = inject(GetDataMembers);
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  private readonly translate = inject(TranslateService);
  private readonly opener = inject(RecordOpener);

  constructor() {
    onEnterOrLateSave(() => this.card.restart({ keep: true }));
  }

  private async onClick_Edit(): Promise<void> {
    const context = { perm_action: 'app_partner_chat' };
    const editor: Opening<EditedProfile> = {
      read: async (server, id) => {
        const answer = await server.call<EditedProfile[]>(
          'res.partner',
          'read',
          [[id], myProfileEDITModel],
          { context },
          true,
        );
        return firstOf(answer, answer);
      },
      open: (pages, data) => pages.push('MyProfileEditPage', { data }),
    };
    await this.opener.edit(editor, this.user().partner_id!);
  }

  private async loadData(): Promise<RowsPage<MemberCard>> {
    const user = await this.account.getUser().catch(() => null);
    if (!user) return { rows: [], last: true }; // nobody has signed in here
    this.user.set(user);
    const search = JSON.stringify([['id', '=', user.partner_id]]);
    const reply = await this.follow.getCommunitys<MemberCard>({
      search,
      fields: { items: [...membersModel, 'background_image'] },
    });
    const [data] = reply.items;
    if (!data) throw new Error('The server knows no such partner');
    this.loadIds(data);
    return { rows: [data], last: true, syncdate: syncdateOf(reply) };
  }

  /** A list that cannot be read keeps what it shows. */
  private loadIds({ user_ids }: MemberCard): void {
    const member = user_ids[0]?.id;
    if (!member) return;
    const failed = (error: unknown) => console.warn('MyProfilePage:', error);
    this.members
      .getMembersDatasMore<{ items: ServiceRow[] }>('services', { fields: { items: servicesListModel }, member })
      .then(({ items }) => this.services_ids.set(items), failed);
    this.members
      .getMembersDatasMore<{ event_ids: EventListRecord[] }>('events', {
        fields: { event_ids: eventListModel },
        member,
      })
      .then(({ event_ids }) => this.events_ids.set(event_ids), failed);
  }

  private image(field: string, size?: number): string {
    const id = this.data()?.id;
    return id ? imageAddress(this.config, 'res.partner', id, field, size) : '';
  }
}
