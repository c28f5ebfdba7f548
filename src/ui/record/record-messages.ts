import { Component, type OnInit, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslateService } from '@ngx-translate/core';
import type { Many2one } from '../../server/types';
import { ListState } from '../list/list-state';
import type { PagedRows } from '../list/paged-rows';
import { Picture } from '../page/picture';
import { DateUtcToLocalFromNowPipe, dateUtcToLocal } from '../pipes/date-pipes';
import { trueFalse } from '../pipes/value-pipes';
import { Written } from '../page/written';

type Tracked = string | number | boolean | null | undefined;

interface Change {
  readonly changed_field?: string;
  /** The field's type, which not every server tells. */
  readonly field_type?: string;
  readonly old_value?: Tracked;
  readonly new_value?: Tracked;
}

const UTC_TIME = /^(\d{4}-\d\d-\d\d \d\d:\d\d:\d\d)Z?$/;

/** Empty for a field without a value, which neither 0 nor a box without its tick is. */
function trackedText(translate: TranslateService, value: Tracked, type?: string): string {
  if (type === 'boolean' || value === true) return trueFalse(translate, !!value);
  if (!value) return value === 0 ? '0' : '';
  const time = UTC_TIME.exec(String(value))?.[1];
  return time ? dateUtcToLocal(translate, time) : String(value);
}

/** A message on a record, as either of the server's two ways of reading gives it. */
export interface RecordMessage {
  readonly id: number;
  readonly author_id: Many2one;
  /** Who wrote it, when that is nobody whom the server knows. */
  readonly email_from?: string | false;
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
  imports: [DateUtcToLocalFromNowPipe, IonItem, IonList, ListState, Picture, Written],
  template: `
    <app-list-state [state]="messages().state()" (again)="messages().restart()" />
    @if (messages().rows().length) {
      <ion-list>
        @for (message of messages().drawn(); track message.id) {
          @let author = message.author_id ? message.author_id[1] : message.email_from || '';
          <ion-item class="row" lines="full">
            <app-picture
              slot="start"
              size="small"
              [person]="true"
              [src]="message.author_avatar && 'data:image/png;base64,' + message.author_avatar"
              [name]="author"
            />
            <div class="text">
              <b>{{ author || '--' }}</b>&ngsp;<span class="tiny">{{
                message.create_date ?? message.date | dateUtcToLocalFromNow
              }}</span>
              @if (message.subtype_id) {
                &ngsp;<span class="state">{{ message.subtype_id[1] }}</span>
              }
              <app-written [html]="message.body" />
              @for (change of changes(message); track $index) {
                <p class="note">
                  {{ change.field }}:&ngsp;
                  @if (change.before) {
                    {{ change.before }} →&ngsp;
                  }
                  @if (change.isHtml) {
                    <app-written class="inline" [html]="change.now" />
                  } @else {
                    {{ change.now }}
                  }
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
    ':host { display: block; padding-bottom: 88px } app-picture { display: block; align-self: start; margin: 12px 12px 0 0 } b { hyphens: manual }',
})
export class RecordMessages implements OnInit {
  readonly messages = input.required<PagedRows<RecordMessage>>();

  private readonly translate = inject(TranslateService);

  ngOnInit(): void {
    this.messages().draw(); // a record may have hundreds, read long before
  }

  protected changes({ tracking_value_ids = [] }: RecordMessage) {
    return tracking_value_ids
      .filter((change): change is Change => typeof change === 'object' && !!change.changed_field)
      .map(({ changed_field, field_type, old_value, new_value }) => ({
        field: changed_field,
        before: trackedText(this.translate, old_value, field_type),
        now: trackedText(this.translate, new_value, field_type) || '--',
        isHtml: (field_type ?? 'html') === 'html',
      }));
  }
}
