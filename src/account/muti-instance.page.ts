/*
 * Shows the stored accounts and signs in with the one that is tapped. The list is read each time
 * the page is about to appear, and again after an account was added or deleted. These paths all
 * end in getInstances, which is what fills the signal behind the list. A failed read or delete
 * goes to the console, and the page stays usable.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addOutline, cloudOutline, flashOutline, personOutline, trashOutline } from 'ionicons/icons';
import { Pages } from '../navigation/pages';
import { MultiInstances } from '../storage/multi-instances';
import { SignIn } from '../session/sign-in';
import { BackButton } from '../ui/page/back-button';

/** Accounts on several servers, one tap away from each other. */
@Component({
  selector: 'app-muti-instance',
  imports: [
    BackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonList,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  templateUrl: './muti-instance.page.html',
  styles: 'ion-item-option { text-transform: none }',
})
export class MutiInstancePage {
  /**
   * Empty until the first read succeeds. After that it holds the result of the last successful
   * read.
   */
  protected readonly datas = signal<readonly MultiInstances[]>([]);
  private readonly pages = inject(Pages);
  private readonly signIn = inject(SignIn);

  constructor() {
    addIcons({ addOutline, cloudOutline, flashOutline, personOutline, trashOutline });
  }

  /**
   * Ionic calls this on every entry, also when it brings back a page kept in the navigation stack,
   * where ngOnInit would not run again.
   */
  ionViewWillEnter(): void {
    void this.getInstances();
  }

  /**
   * Picks out the three sign-in fields, so nothing else of the stored instance is passed on.
   */
  protected onClick_Login({ server, user, password }: MultiInstances): void {
    void this.signIn.signIn({ server, user, password });
  }

  protected async onClick_newInstance(): Promise<void> {
    await this.pages.window('AddInstancesPage');
    // Runs after the promise of the window has resolved, so that an account added meanwhile gets
    // into the list.
    await this.getInstances();
  }

  /**
   * The list is read again whether or not the delete worked, so it shows what storage holds and
   * not what was expected of the delete.
   */
  protected async onClick_delete(instance: MultiInstances): Promise<void> {
    try {
      await instance.delete();
    } catch (error) {
      console.warn('MutiInstancePage.onClick_delete:', error);
    }
    await this.getInstances();
  }

  /**
   * Catches its own errors, which is why ionViewWillEnter can call it without awaiting it.
   */
  private async getInstances(): Promise<void> {
    try {
      // The read is awaited before set is called, so a failure leaves the previous list on the
      // screen.
      this.datas.set(await MultiInstances.all());
    } catch (error) {
      console.warn('MutiInstancePage.getInstances:', error);
    }
  }
}
