import { Component, inject, signal } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cameraOutline, scanOutline } from 'ionicons/icons';
import { scanCode } from '../device/qr';
import { OnClickEvents } from '../records/link-router';
import { BackButton } from '../ui/page/back-button';
import { ThisPage } from '../navigation/this-page';
import { Logo } from '../ui/page/logo';
import { ProblemBoxComponent } from '../ui/page/problem-box';

/** Reads a QR code and opens the record that it links to. The camera's picture lies behind the app. */
@Component({
  selector: 'app-qr-scan',
  imports: [BackButton, IonButtons, IonHeader, IonIcon, IonToolbar, Logo, ProblemBoxComponent, TranslatePipe],
  templateUrl: './qr-scan.page.html',
  styleUrl: './qr-scan.page.scss',
  host: { '[class.scanning]': '!failed()' },
})
export class QrScanPage {
  protected readonly failed = signal(false);
  private readonly links = inject(OnClickEvents);
  private readonly page = inject(ThisPage);
  private leave = new AbortController();

  constructor() {
    addIcons({ cameraOutline, scanOutline });
  }

  ionViewWillEnter(): void {
    void this.StarScan();
  }

  ionViewWillLeave(): void {
    this.leave.abort();
    this.hideCamera();
  }

  protected async StarScan(): Promise<void> {
    this.leave = new AbortController();
    this.failed.set(false);
    this.showCamera();
    try {
      const url = await scanCode(this.leave.signal);
      if (url === null) return;
      await this.page.close();
      await this.links.onClick_Component({ url });
    } catch (error) {
      console.warn('QrScanPage:', error);
      this.hideCamera();
      this.failed.set(true);
    }
  }

  private showCamera(): void {
    document.documentElement.classList.add('camera-view');
  }

  private hideCamera(): void {
    document.documentElement.classList.remove('camera-view');
  }
}
