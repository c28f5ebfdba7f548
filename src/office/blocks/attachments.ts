import { Component, type OnInit, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { attachOutline, trashOutline } from 'ionicons/icons';
import { pickFile } from '../../device/files';
import { openOutside } from '../../device/outside';
import { ThisPage } from '../../navigation/this-page';
import { AppFailure, isUnreachable, mayHaveBeenWritten } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { serverAddress } from '../../server/server-address';
import { syncdateOf, type Values } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';
import { Download } from '../../ui/page/download';
import { FooterButtons } from '../../ui/page/footer-buttons';
import { ListState } from '../../ui/list/list-state';
import { Loadings } from '../../navigation/loadings';
import { MoreRows } from '../../ui/list/more-rows';
import { OfflineBar } from '../../ui/page/offline-bar';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { Settling } from '../../navigation/settling';
import { type BarButton, PageBar } from '../../ui/page/page-bar';
import { PagedRows } from '../../ui/list/paged-rows';

interface Attachment {
  readonly id: number;
  readonly name: string;
  readonly type: 'binary' | 'url';
  readonly url: string | false;
}

const FIELDS = ['name', 'url', 'type', 'create_uid', 'create_date', 'write_uid', 'write_date'];

/** The window with a record's files: opens them, adds some from the phone, and deletes them. Without a record it closes again. */
@Component({
  selector: 'app-attachments',
  imports: [
    FooterButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonList,
    ListState,
    MoreRows,
    PageBar,
    OfflineBar,
    TranslatePipe,
  ],
  templateUrl: './attachments.html',
  styles: ':host { display: contents } .plain { padding-block: 12px }',
})
export class Attachments implements OnInit {
  readonly model = input.required<string>();
  readonly record = input.required<{ readonly id: number } | undefined>();
  /** Sent as the context when the list of files is read. */
  readonly context = input<Values>({});
  /** Added to the address from which a file is downloaded. */
  readonly query = input('?download=true');
  /** Title of the notice that a file is deleted. */
  readonly deleted = input.required<string>();

  private readonly config = inject(LocalConfigProvider);
  private readonly download = new Download();
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  protected readonly settling = inject(Settling);
  private readonly working = new OneAtATime();

  protected readonly list = new PagedRows<Attachment>(() => this.get_Attachmentlist());
  protected readonly bar: readonly BarButton[] = [
    { label: 'COMUN_ATTACH', icon: 'attach-outline', main: true, tap: () => this.uploadFile() },
  ];
  protected readonly foot_btns = [{ text: 'OKAYBTN', handler: () => this.page.close(false) }];

  constructor() {
    addIcons({ attachOutline, trashOutline });
  }

  ngOnInit(): void {
    if (this.record()) void this.list.restart();
    else void this.page.close();
  }

  protected async download_attachment({ id, name, type, url }: Attachment): Promise<void> {
    if (type === 'url') await this.openLink(url || '');
    else await this.download.file(`/web/content/${id}${this.query()}`, name);
  }

  /** In the system's browser, which knows nothing of the session. */
  private async openLink(url: string): Promise<void> {
    const address = /^\/[^/]/.test(url) ? serverAddress(this.config.getServer(), url) : url.trim();
    const opened = /^https?:/i.test(address) && (await openOutside(address).catch(() => false));
    if (!opened) await this.loadings.showError(new AppFailure('FILE_LINK_NOT_OPENED'));
  }

  protected async uploadFile(): Promise<void> {
    const file = await pickFile().catch((error: unknown) => this.loadings.showError(error));
    if (!file) return;
    const upload = { upload: file.data, filename: file.name, res_model: this.model(), res_id: this.record()!.id };
    const send = async () => {
      await this.odoo.sendRequest('/app_upload/attachment/add', upload);
      await this.readAgain();
    };
    await this.working.run(send, { failed: this.failed });
  }

  protected async delete_attachment({ id }: Attachment): Promise<void> {
    const context = { uid: this.odoo.getContext().uid };
    const remove = () => this.odoo.callCreate('ir.attachment', 'unlink', [[id]], { context });
    const deleted = await this.working.run(remove, { failed: this.failed });
    if (deleted !== true) return;
    const notice = await this.loadings.alert('TASK_ATTACHMENT_DEL_OK', this.deleted(), 'OKAYBTN');
    await notice.closed;
    await this.readAgain();
    this.settling.begin(); // the next file has moved up
  }

  private readAgain(): Promise<void> {
    return this.list.restart({ keep: true, changed: true });
  }

  /** Whether it was done all the same, or a colleague was quicker, the user sees in the list. */
  private readonly failed = async (error: unknown): Promise<void> => {
    await this.loadings.showError(error);
    if (!isUnreachable(error) || mayHaveBeenWritten(error)) await this.readAgain();
  };

  private async get_Attachmentlist() {
    const domain = [
      ['res_model', '=', this.model()],
      ['res_id', '=', this.record()?.id],
      ['type', 'in', ['binary', 'url']],
    ];
    const context = { ...this.context(), uid: this.odoo.getContext().uid };
    try {
      const rows = await this.odoo.call<Attachment[]>('ir.attachment', 'search_read', [], {
        fields: FIELDS,
        domain,
        context,
      });
      return { rows, last: true, syncdate: syncdateOf(rows) };
    } catch (error) {
      void this.loadings.showError(error);
      throw error;
    }
  }
}
