import { type Signal, computed, inject, linkedSignal, signal } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { AdsControl } from '../session/ads-control';
import { DirectChatHelper } from '../records/partners/direct-chat';
import type { Place } from '../device/position';
import { onEnterOrLateSave } from '../navigation/late-saves';
import { Pages } from '../navigation/pages';
import { ThisPage } from '../navigation/this-page';
import { afterPaint } from '../ui/page/after-paint';
import type { Coming } from '../ui/record/record-opener';
import { OdooProvider } from '../server/odoo-provider';
import { Loadings } from '../navigation/loadings';
import type { PictureOf } from '../records/providers/directory';
import type { ProviderKind } from '../records/providers/provider-kinds';
import { ShownRecord } from '../ui/record/shown-record';
import type { Followed } from '../records/votes/votes';
import type { ProviderInfo } from './provider-info';
import type { ProviderRecord, Related } from './provider-records';

/** Top of the page: as much as is known yet. */
export interface ProviderHead {
  readonly name: string | undefined;
  readonly line: string | undefined;
  readonly tag?: string;
  readonly price?: number;
  /** Of the server, in a style: "url(/web/image/…)". */
  readonly cover?: string | false;
  readonly follow?: Followed;
  /** Whom to chat with. */
  readonly partner: number | undefined;
}

/** A part of the page: what it says about itself, or records that belong to it. */
export interface Segment {
  readonly value: 'info' | 'services' | 'lawyers' | 'offices';
  readonly label: string;
  readonly info?: (translate: TranslateService) => ProviderInfo;
  readonly of?: Related<{ readonly id: number }>;
}

/** All that makes one record page of the directory different from the others. */
export interface RecordOptions<T extends ProviderRecord> {
  readonly kind: Pick<ProviderKind<never>, 'model' | 'person'>;
  readonly picture: PictureOf;
  readonly read: (server: OdooProvider, id: number, shown?: T) => Promise<object | undefined>;
  /** A field that nobody but the whole record has. */
  readonly whole: keyof T;
  readonly head: (record: T) => ProviderHead;
  /** Where to find it on a map; a page without this has no map. */
  readonly place?: (record: T) => { readonly geo: Place; readonly address: string } | undefined;
  readonly segments: (record: T) => readonly Segment[];
  readonly contact: 'ContactInformationLawfirmPage' | 'ContactInformationLawyerPage' | 'ContactInformationPage';
}

/** What the page was opened with: a list's row, a record as others read it, or the whole one. */
export interface OpenedWith {
  readonly data: Signal<object | undefined>;
  readonly itemsPages: Signal<readonly number[]>;
  readonly coming: Signal<Coming | undefined>;
}

/**
 * A firm, a professional or a service, and what a visitor does with it.
 * Make one as a field of the page and show it with `<app-directory-record [record]="record" />`.
 */
export class DirectoryRecord<T extends ProviderRecord> {
  readonly shown = new ShownRecord<T>((id, shown) => this.options.read(this.odoo, id, shown) as Promise<T | undefined>);
  readonly head = computed(() => this.of(this.options.head));
  readonly segments = computed(() => this.of(this.options.segments) ?? []);
  /** Stays the same from record to record, as long as there is something to show under it. */
  readonly segment = linkedSignal<readonly Segment[], Segment['value']>({
    source: this.segments,
    computation: (segments, before) =>
      (segments.find(({ value }) => value === before?.value) ?? segments[0])?.value ?? 'info',
  });
  /** Of the specialities; here, since the part that shows them goes with a change of segment. */
  readonly viewMoreSpec = signal(false);
  /** The segments take a slow phone as long as all above them: they follow while the page slides in. */
  readonly headPainted = signal(false);

  private readonly chat = new DirectChatHelper();
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly pages = inject(Pages);
  private entered = false;

  constructor(
    readonly options: RecordOptions<T>,
    private readonly opened: OpenedWith,
  ) {
    void inject(AdsControl).createAds();
    onEnterOrLateSave(() => this.enter());
  }

  /** Before the page comes into view, so that it does so with what is known. */
  start(): void {
    const data = this.opened.data() as T | undefined;
    const coming = this.opened.coming() as Coming<T> | undefined;
    if (data) this.shown.open(data, this.opened.itemsPages(), { coming, whole: this.options.whole in data });
  }

  onClick_ContactInformation(): void {
    void this.pages.push(this.options.contact, { data: this.shown.record() });
  }

  onClick_DirectChat(): void {
    const partner = this.head()?.partner;
    if (partner) void this.chat.launchDirectChat(partner);
  }

  onClick_Map(): void {
    const place = this.of(this.options.place);
    if (place) void this.pages.push('MapsViewPage', place);
    else void this.loadings.alert('MAPS_DIALOG_NOGEO', 'COMUN_ALERT');
  }

  onClick_Share(event: Event): void {
    void this.pages.popover('OrvaneCommunityShareSocialMenuPage', event, {
      data: this.shown.record(),
      model: this.options.kind.model,
    });
  }

  private enter(): void {
    if (!this.shown.record()) void this.page.close();
    else if (this.entered && this.shown.state() !== 'loading') this.shown.again();
    this.entered = true;
    afterPaint(() => this.headPainted.set(true));
  }

  private of<R>(read: ((record: T) => R) | undefined): R | undefined {
    const record = this.shown.record();
    return record && read?.(record);
  }
}
