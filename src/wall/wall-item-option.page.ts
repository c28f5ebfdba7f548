import { Component, computed, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { Pages } from '../navigation/pages';
import { ThisPage } from '../navigation/this-page';
import { getDataWall } from '../records/posts/get-data-wall';
import { mayHaveBeenWritten } from '../server/failures';

interface Option {
  readonly text: string;
  readonly run: () => unknown;
}

/** What can be done with a post. Closes with true when something was, or may have been. */
@Component({
  selector: 'app-wall-item-option',
  imports: [IonItem, IonList, TranslatePipe],
  template: `
    <ion-list>
      @for (option of options(); track option.text) {
        <ion-item button [detail]="false" (click)="option.run()">{{ option.text | translate }}</ion-item>
      }
    </ion-list>
  `,
})
export class WallItemOptionPage {
  /** The post. */
  readonly dataid = input<number>();
  readonly iamautor = input(false);

  protected readonly options = computed((): Option[] => (this.iamautor() ? this.ofAuthor : this.ofOthers));
  private readonly loadings = inject(Loadings);
  private readonly page = inject(ThisPage);
  private readonly pages = inject(Pages);
  private readonly sending = new OneAtATime();
  private readonly wall = inject(getDataWall);
  private readonly ofAuthor: Option[] = [
    { text: 'WALL_OPTIONS_PRIVATE', run: () => this.send((id) => this.wall.setPrivate(id)) },
    { text: 'WALL_OPTIONS_DELETE', run: () => this.send((id) => this.wall.setDelete(id)) },
  ];
  private readonly ofOthers: Option[] = [
    { text: 'WALL_OPTIONS_HIDE', run: () => this.send((id) => this.wall.setHide(id)) },
    { text: 'WALL_OPTIONS_FOLLOW', run: () => this.send((id) => this.wall.setToggleFollow(id)) },
    { text: 'WALL_OPTIONS_COMMENTS', run: () => this.onClick_Comments() },
  ];

  private async send(request: (id: number) => Promise<unknown>): Promise<void> {
    const id = this.dataid();
    const close = () => this.page.close(true);
    const failed = async (error: unknown) => {
      await this.loadings.showError(error);
      if (mayHaveBeenWritten(error)) await close(); // a second tap would turn it round: the wall shows first what there is
    };
    if (id) await this.sending.run(() => request(id), { failed, done: close });
  }

  private async onClick_Comments(): Promise<void> {
    const sent = await this.pages.window('WallOptionsReportPage', { dataid: this.dataid() });
    await this.page.close(sent === true);
  }
}
