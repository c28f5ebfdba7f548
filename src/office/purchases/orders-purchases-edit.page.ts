import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { ListState } from '../../ui/list/list-state';
import { PageBar } from '../../ui/page/page-bar';

/** Kept for its address. Orders are edited on `QuotationsPurchasesEditPage`, as quotations are. */
@Component({
  selector: 'app-orders-purchases-edit',
  imports: [IonContent, IonHeader, ListState, PageBar],
  template: `
    <ion-header><app-page-bar title="OrdersPurchasesEditPage" /></ion-header>
    <ion-content><app-list-state state="empty" /></ion-content>
  `,
})
export class OrdersPurchasesEditPage {}
