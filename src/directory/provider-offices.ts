import { Component, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { imageAddress } from '../server/image-address';
import { nameOf } from '../server/types';
import { LocalConfigProvider } from '../storage/local-config';
import { ListState } from '../ui/list/list-state';
import { Picture } from '../ui/page/picture';
import type { Office } from './provider-records';

const joined = (...parts: (string | false | undefined)[]) => parts.filter(Boolean).join(' - ');

/** Where a firm or a professional can be found. */
@Component({
  selector: 'app-provider-offices',
  imports: [IonItem, IonList, ListState, Picture],
  template: `
    @if (offices().length) {
      <ion-list>
        @for (office of offices(); track office.id) {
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
export class ProviderOffices {
  readonly offices = input.required<readonly Office[]>();
  private readonly config = inject(LocalConfigProvider);

  protected picture(id: number): string {
    return imageAddress(this.config, 'res.partner.office', id, 'image');
  }

  protected lines({ street, city, state_id, country_id }: Office): string[] {
    return [joined(street, city), joined(nameOf(state_id), nameOf(country_id))].filter(Boolean);
  }
}
