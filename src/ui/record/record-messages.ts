import { Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import type { Many2one } from '../../server/types';
import { ListState } from '../list/list-state';
import type { PagedRows } from '../list/paged-rows';
import { Picture } from '../page/picture';
import { DateUtcToLocalFromNowPipe } from '../pipes/date-pipes';

interface Change {
  readonly changed_field?: string;
  readonly old_value?: string | number | false;
  readonly new_value?: string | number | false;
}

/** A message on a record, as either of the server's two ways of reading gives it. */
export interface RecordMessage {
  readonly id: number;
  readonly author_id: Many2one;
  readonly author_avatar?: string | false;
  readonly body: string | false;
  readonly subtype_id: Many2one;
  readonly create_date?: string;
  readonly date?: string;
  /** Ids alone where the changes are not told. */
  readonly tracking_value_ids?: readonly (Change | number)[];
}

@Component({
  selector: 'app-record-messages',
  imports: [DateUtcToLocalFromNowPipe, IonItem, IonList, ListState, Picture],
  template: `
    <app-list-state [state]="messages().state()" (again)="messages().restart()" />
    @if (messages().rows().length) {
      <ion-list>
        @for (message of messages().rows(); track message.id) {
          <ion-item class="row" lines="full">
            <app-picture
              slot="start"
              size="small"
              [person]="true"
              [src]="message.author_avatar && 'data:image/png;base64,' + message.author_avatar"
              [name]="message.author_id && message.author_id[1]"
            />
            <div class="text">
              <b>{{ message.author_id && message.author_id[1] }}</b>&ngsp;<span class="tiny">{{
                message.create_date ?? message.date | dateUtcToLocalFromNow
              }}</span>
              @if (message.subtype_id) {
                &ngsp;<span class="state">{{ message.subtype_id[1] }}</span>
              }
              <div class="written" [innerHTML]="message.body || ''"></div>
              @for (change of changes(message); track $index) {
                <p class="note">
                  {{ change.changed_field }}:&ngsp;
                  @if (change.old_value) {
                    <span [innerHTML]="change.old_value"></span> →&ngsp;
                  }
                  <span [innerHTML]="change.new_value || '--'"></span>
                </p>
              }
            </div>
          </ion-item>
        }
      </ion-list>
    }
  `,
  // the button for a new message floats over the end
  styles:
    ':host { display: block; padding-bottom: 88px } app-picture { display: block; align-self: start; margin: 12px 12px 0 0 }',
})
export class RecordMessages {
  readonly messages = input.required<PagedRows<RecordMessage>>();

  protected changes({ tracking_value_ids = [] }: RecordMessage): Change[] {
    return tracking_value_ids.filter((change) => typeof change === 'object' && !!change.changed_field) as Change[];
  }
}
