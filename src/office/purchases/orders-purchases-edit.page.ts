import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { PageBar } from '../../ui/page/page-bar';

/** Only a name, which no screen opens: `QuotationsPurchasesEditPage` edits orders, too. */
@Component({
  selector: 'app-orders-purchases-edit',
  imports: [IonContent, IonHeader, PageBar],
  template: '<ion-header><app-page-bar title="OrdersPurchasesEditPage" /></ion-header><ion-content />',
})
export class OrdersPurchasesEditPage {}
