import { Component, DestroyRef, computed, inject, input, signal } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cameraOutline, imagesOutline, sendOutline } from 'ionicons/icons';
import { pickPictures, takePicture } from '../device/camera';
import { Pages } from '../navigation/pages';
import { getDataWall } from '../server/get-data-wall';
import type { Users } from '../storage/users';
import { Loadings } from '../ui/loadings';
import { OneAtATime } from '../ui/one-at-a-time';
import { OwnPicture } from '../ui/posts/own-picture';
import { PictureStrip } from '../ui/posts/picture-strip';

/** A new post: a text, pictures, or both. */
@Component({
  selector: 'app-wall-publish',
  imports: [IonBackButton, IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTextarea, IonTitle, IonToolbar, OwnPicture, PictureStrip, TranslatePipe],
  templateUrl: './wall-publish.page.html',
  styles: `
    .author, .ways { display: flex; align-items: center; gap: 12px; }
    app-picture-strip { overflow: hidden; border-radius: var(--radius); }
  `,
})
export class WallPublishPage {
  readonly user = input<Users>();

  protected readonly text = signal('');
  /** JPEG data in Base64, in the order in which they were added. */
  private readonly images = signal<readonly string[]>([]);
  protected readonly shown = computed(() => this.images().map((image) => `data:image/jpeg;base64,${image}`));
  protected readonly publishing = new OneAtATime();
  private readonly destroyRef = inject(DestroyRef);
  private readonly loadings = inject(Loadings);
  private readonly pages = inject(Pages);
  private readonly wall = inject(getDataWall);

  constructor() {
    addIcons({ cameraOutline, imagesOutline, sendOutline });
  }

  protected isEmpty(): boolean {
    return !this.text().trim() && !this.images().length;
  }

  protected onClick_takePinture(): void {
    void this.add(takePicture().then((picture) => (picture ? [picture] : [])));
  }

  protected onClick_pickPinture(): void {
    void this.add(pickPictures());
  }

  protected async onclick_publish(): Promise<void> {
    let problem = 'WALL_PUBLISH_UPLOAD_IMAGE_ERR_MSG';
    const publish = async (): Promise<true> => {
      const ids = await this.uploadImage();
      problem = 'WALL_PUBLISH_UPLOAD_ERR_MSG';
      const attachments = ids.length ? await this.wall.getImagendata(ids) : [];
      const inOrder = attachments.toSorted((a, b) => ids.indexOf(a.id) - ids.indexOf(b.id));
      await this.wall.publish(this.text(), inOrder);
      return true;
    };
    const failed = (error: unknown) => {
      console.warn('onclick_publish:', error);
      return this.loadings.alert(problem, 'COMUN_DIALOG_ERROR_TITLE');
    };
    const done = await this.publishing.run(publish, { text: 'WALL_PUBLISH_UPLOAD_MSG', failed });
    if (done && !this.destroyRef.destroyed) await this.pages.close();
  }

  /** All at once, so that the wait is that of the slowest. */
  private uploadImage(): Promise<number[]> {
    return Promise.all(this.images().map((image, index) => this.wall.sentImage(image, `mobileapp${index}`)));
  }

  private async add(pictures: Promise<readonly string[]>): Promise<void> {
    try {
      const added = await pictures;
      this.images.update((images) => [...images, ...added]);
    } catch (error) {
      console.warn('WallPublishPage:', error);
    }
  }
}
