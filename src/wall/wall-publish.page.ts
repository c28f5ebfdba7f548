import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cameraOutline, imagesOutline, sendOutline } from 'ionicons/icons';
import { ThisPage } from '../navigation/this-page';
import { getDataWall } from '../records/posts/get-data-wall';
import type { Users } from '../storage/users';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { ChosenPictures } from '../ui/form/chosen-pictures';
import { type BarButton, PageBar } from '../ui/page/page-bar';
import { OwnPicture } from '../records/posts/own-picture';
import { PictureStrip } from '../records/posts/picture-strip';

/** A new post: a text, pictures, or both. */
@Component({
  selector: 'app-wall-publish',
  imports: [IonButton, IonContent, IonHeader, IonIcon, IonTextarea, OwnPicture, PageBar, PictureStrip, TranslatePipe],
  templateUrl: './wall-publish.page.html',
  styles: `
    .author,
    .ways {
      display: flex;
      align-items: center;
      gap: 12px;
    }
    app-picture-strip {
      overflow: hidden;
      border-radius: var(--radius);
    }
  `,
})
export class WallPublishPage {
  readonly user = input<Users>();

  protected readonly text = signal('');
  protected readonly images = new ChosenPictures(true);
  protected readonly shown = computed(() => this.images.ready().map((image) => `data:image/jpeg;base64,${image}`));
  protected readonly buttons = computed((): BarButton[] => {
    const disabled = (!this.text().trim() && !this.shown().length && !this.images.busy()) || this.publishing.busy();
    return [
      { label: 'WALL_PUBLISH_SEND', icon: 'send-outline', main: true, disabled, tap: () => this.onclick_publish() },
    ];
  });
  private readonly publishing = new OneAtATime();
  private readonly loadings = inject(Loadings);
  private readonly page = inject(ThisPage);
  private readonly wall = inject(getDataWall);

  constructor() {
    addIcons({ cameraOutline, imagesOutline, sendOutline });
  }

  private async onclick_publish(): Promise<void> {
    let problem = 'WALL_PUBLISH_UPLOAD_IMAGE_ERR_MSG';
    const publish = async () => {
      const ids = await this.uploadImage();
      if (!ids.length && !this.text().trim()) throw new Error('None of the pictures could be read');
      problem = 'WALL_PUBLISH_UPLOAD_ERR_MSG';
      const attachments = ids.length ? await this.wall.getImagendata(ids) : [];
      const inOrder = attachments.toSorted((a, b) => ids.indexOf(a.id) - ids.indexOf(b.id));
      await this.wall.publish(this.text(), inOrder);
    };
    const failed = (error: unknown) => this.loadings.showFailure(error, problem);
    await this.publishing.run(publish, { text: 'WALL_PUBLISH_UPLOAD_MSG', failed, done: () => this.page.close() });
  }

  /** All at once, so that the wait is that of the slowest. */
  private async uploadImage(): Promise<number[]> {
    const images = await this.images.all();
    return Promise.all(images.map((image, index) => this.wall.sentImage(image, `mobileapp${index}`)));
  }
}
