import { Component, computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline, warningOutline } from 'ionicons/icons';
import { ThisPage } from '../navigation/this-page';
import { getDataWall } from '../records/posts/get-data-wall';
import { OdooProvider } from '../server/odoo-provider';
import { type FooterButton, FooterButtons } from '../ui/page/footer-buttons';
import { OneAtATime } from '../navigation/one-at-a-time';

interface Reason {
  readonly id: number;
  readonly name: string;
}

/** Tells the network's staff what is wrong with a post. Closes with true when that was sent. */
@Component({
  selector: 'app-wall-options-report',
  imports: [FooterButtons, IonContent, IonFooter, IonHeader, IonIcon, IonTextarea, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './wall-options-report.page.html',
  styles: `
    .note {
      display: flex;
      gap: 8px;
    }
    .note ion-icon {
      flex: none;
      font-size: 1.25rem;
    }
    .tap {
      border: 1px solid var(--line);
      background: var(--surface);
      color: inherit;
      white-space: normal;
    }
    .tap[aria-pressed='true'] {
      border-color: var(--ion-color-primary);
      background: var(--ion-color-primary);
      color: var(--ion-color-primary-contrast);
    }
  `,
})
export class WallOptionsReportPage {
  /** The post. */
  readonly dataid = input<number>();

  protected readonly reasons = signal<readonly Reason[]>([]);
  /** In the order in which they were chosen. */
  protected readonly reasonsSelect = signal<readonly number[]>([]);
  protected readonly comment = signal('');
  protected readonly buttons = computed<FooterButton[]>(() => {
    const disabled = (!this.comment() && !this.reasonsSelect().length) || this.sending.busy();
    return [
      { text: 'COMUN_BTN_CANCEL', handler: () => this.dismiss() },
      { text: 'WALL_OPTIONS_COMMENTS_SEND', disabled, handler: () => this.onClick_Comments() },
    ];
  });

  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly sending = new OneAtATime();
  private readonly wall = inject(getDataWall);

  constructor() {
    addIcons({ informationCircleOutline, warningOutline });
    void this.init();
  }

  protected onSelectReasons({ id }: Reason): void {
    this.reasonsSelect.update((chosen) =>
      chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id],
    );
  }

  private async init(): Promise<void> {
    try {
      this.reasons.set((await this.odoo.searchRead<Reason>('denounce.reason', [], ['name', 'id'], 0)).records);
    } catch (error) {
      console.warn('WallOptionsReportPage.init:', error); // a comment alone can be sent, too
    }
  }

  private async onClick_Comments(): Promise<void> {
    const id = this.dataid();
    if (!id) return;
    const send = () => this.wall.setComments(id, this.reasonsSelect(), this.comment());
    await this.sending.run(send, { done: () => this.page.close(true) });
  }

  private dismiss(): void {
    void this.page.close(false);
  }
}
