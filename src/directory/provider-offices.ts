import { Component, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { GetDataLawfirms } from '../records/providers/get-data-lawfirms';
import { nameOf } from '../server/types';
import { LocalConfigProvider } from '../storage/local-config';
import { ListState } from '../ui/list/list-state';
import { Picture } from '../ui/page/picture';
import type { Office } from './provider-records';

const joined = (...parts: (string | false | undefined)[]) => parts.filter(Boolean).join(' - ');

/** Where a firm or a professional can be found. */
@Component({
  selector: 'office-list',
  imports: [IonItem, IonList, ListState, Picture],
  template: `
    @if (itemsList().length) {
      <ion-list>
        @for (office of itemsList(); track office.id) {
          <ion-item class="row" lines="full">
            <app-picture slot="start" [src]="picture(office.id)" [name]="office.name" />
            <div class="text">
              <h2 class="name">{{ office.name }}</h2>
              @for (line of lines(office); track $index) {
                <p class="note">{{ line }}</p>
              }
            </div>
          </ion-item>
        }
      </ion-list>
    } @else {
      <app-list-state state="empty" />
    }
  `,
})
export class OfficeListComponent {
  readonly itemsList = input.required<readonly Office[]>();
  private readonly config = inject(LocalConfigProvider);

  protected picture(id: number): string {
    return GetDataLawfirms.getOfficesImg(this.config, id);
  }

  protected lines({ street, city, state_id, country_id }: Office): string[] {
    return [joined(street, city), joined(nameOf(state_id), nameOf(country_id))].filter(Boolean);
  }
}
