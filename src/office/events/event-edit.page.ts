import { Component, computed, inject, input } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { EventERPRecord } from '../../records/events/events';
import { imageAddress } from '../../server/image-address';
import { LocalConfigProvider } from '../../storage/local-config';
import type { Option } from '../../ui/form/choice-window';
import { PictureField } from '../../ui/form/picture-field';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';

@Component({
  selector: 'app-event-edit',
  imports: [OfficeEditorScreen, PictureField],
  template: `
    <app-office-editor [editor]="editor">
      <app-picture-field
        label="EVENT_SHORT_BANNER"
        [wide]="true"
        [current]="banner()"
        [image]="picture()"
        (imageChange)="setPicture($event)"
      />
    </app-office-editor>
  `,
  styles: 'app-picture-field { padding: 0 16px 24px; }',
})
export class EventEditPage {
  readonly data = input<EventERPRecord>();

  private readonly config = inject(LocalConfigProvider);
  private readonly translate = inject(TranslateService);
  private readonly option = (value: string, text: string): Option => [value, this.translate.instant(text) as string];

  protected readonly editor = new OfficeEditor<EventERPRecord>({
    title: () => (this.data() ? 'EVENT_EDIT_TITLE' : 'EVENT_ADD_TITLE'),
    model: 'event.event',
    data: this.data,
    start: () => ({ seats_availability: 'unlimited' }),
    fields: [
      { name: 'name', label: 'EVENT_NAME', control: 'text', required: true },
      { name: 'website_short_description', label: 'EVENT_SHORT_DESCRIPTION', control: 'notes' },
      {
        name: 'address_id',
        label: 'EVENT_LOCATION',
        control: 'choice',
        options: { model: 'res.partner', context: { show_address: 1 } },
      },
      { name: 'organizer_id', label: 'EVENT_ORGANIZER', control: 'choice', options: { model: 'res.partner' } },
      { name: 'twitter_hashtag', label: 'EVENT_TWITTER_HASHTAG', control: 'text' },
      { name: 'user_id', label: 'EVENT_RESPONSIBLE', control: 'choice', options: { model: 'res.users' } },
      { name: 'event_type_id', label: 'EVENT_CATEGORY', control: 'choice', options: { model: 'event.type' } },
      { name: 'date_begin', label: 'EVENT_DATE_START', control: 'datetime', required: true },
      { name: 'date_end', label: 'EVENT_DATE_END', control: 'datetime', required: true },
      { name: 'seats_min', label: 'EVENT_MINIMUM_ATTENDEES', control: 'number' },
      {
        name: 'seats_availability',
        label: 'EVENT_MAXIMUM_ATTENDEES',
        control: 'choice',
        options: [this.option('limited', 'EVENT_LIMITED'), this.option('unlimited', 'EVENT_UNLIMITED')],
      },
      {
        name: 'seats_max',
        label: 'EVENT_MAXIMUM_ATTENDEES_NUMBER',
        control: 'number',
        show: ({ seats_availability }) => seats_availability === 'limited',
      },
    ],
  });
  /** A new one, which is sent with the rest. */
  protected readonly picture = computed(() => (this.editor.values().image_banner as string | undefined) ?? null);
  protected readonly banner = computed(() => {
    const id = this.data()?.id;
    return id ? imageAddress(this.config, 'event.event', id, 'image_banner', 140, 0) : '';
  });

  protected setPicture(image_banner: string | null): void {
    this.editor.values.update(({ image_banner: _, ...values }) =>
      image_banner ? { ...values, image_banner } : values,
    );
  }
}
