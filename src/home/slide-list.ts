import { Component, inject, input } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  briefcaseOutline,
  businessOutline,
  chevronForwardOutline,
  documentsOutline,
  ticketOutline,
} from 'ionicons/icons';
import { Pages } from '../navigation/pages';
import type { PagedRows } from '../ui/list/paged-rows';
import type { HomeList } from './home-lists';

/** Cards side by side under their title. The title and the last card lead to all of them; a list without cards is not there. */
@Component({
  selector: 'app-slide-list',
  imports: [IonBadge, IonIcon, IonSkeletonText, TranslatePipe],
  templateUrl: './slide-list.html',
  styleUrl: './slide-list.scss',
})
export class SlideList {
  readonly list = input.required<Omit<HomeList<unknown>, 'read'>>();
  readonly rows = input.required<PagedRows<unknown>>();
  private readonly pages = inject(Pages);

  constructor() {
    addIcons({ briefcaseOutline, businessOutline, chevronForwardOutline, documentsOutline, ticketOutline });
  }

  protected onClick_List(): void {
    void this.pages.push(this.list().page);
  }
}
