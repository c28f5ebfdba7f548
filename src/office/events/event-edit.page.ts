import { Component, computed, inject, input } from '@angular/core';
import { type EventERPRecord, eventGetDefaults } from '../../records/events/event.fields';
import { GetDataEvent } from '../../records/events/get-data-event';
import { isRightMissing } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { LocalConfigProvider } from '../../storage/local-config';
import { ChosenPictures } from '../../ui/form/chosen-pictures';
import { PictureField } from '../../ui/form/picture-field';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { OfficeUser } from '../blocks/office-user';

@Component({
  selector: 'app-event-edit',
  imports: [OfficeEditorScreen, PictureField],
  template: `
    <app-office-editor [editor]="editor">
      <app-picture-field label="EVENT_SHORT_BANNER" [wide]="true" [current]="banner()" [picture]="picture" />
    </app-office-editor>
  `,
  styles: 'app-picture-field { padding: 0 16px 24px; }',
})
export class EventEditPage {
  readonly data = input<EventERPRecord>();

  private readonly config = inject(LocalConfigProvider);
  private readonly odoo = inject(OdooProvider);
  private readonly user = inject(OfficeUser);

  protected readonly picture = new ChosenPictures();
  protected readonly editor = new OfficeEditor<EventERPRecord>({
    title: () => (this.data() ? 'EVENT_EDIT_TITLE' : 'EVENT_ADD_TITLE'),
    model: 'event.event',
    data: this.data,
    start: () => ({ active: true, website_published: true, user_id: this.user.uid }),
    defaults: () => this.odoo.call('event.event', 'default_get', [eventGetDefaults], {}),
    repair: GetDataEvent.repairEventsToSave,
    extra: async ({ seats_availability }) => ({
      image_banner: (await this.picture.all())[0],
      // the public pages know the number alone, and 0 as no limit
      ...(seats_availability === 'unlimited' && { seats_max: 0 }),
    }),
    failure: (error) =>
      isRightMissing(error) && !this.data() ? 'EVENT_ADD_NOT_ALLOWED' : 'EVENT_LIST_PERMISION_ERROR',
    fields: [
      {
        name: 'name',
        label: 'EVENT_NAME',
        control: 'text',
        required: true,
        section: { title: 'EVENT_EDIT_LABEL_TEXTTOP' },
      },
      { name: 'website_short_description', label: 'EVENT_SHORT_DESCRIPTION', control: 'notes', rows: 3, starred: true },
      {
        name: 'address_id',
        label: 'EVENT_LOCATION',
        control: 'choice',
        options: { model: 'res.partner', context: { show_address: 1 } },
      },
      { name: 'organizer_id', label: 'EVENT_ORGANIZER', control: 'choice', options: { model: 'res.partner' } },
      { name: 'twitter_hashtag', label: 'EVENT_TWITTER_HASHTAG', control: 'text', starred: true },
      { name: 'user_id', label: 'EVENT_RESPONSIBLE', control: 'choice', options: { model: 'res.users' } },
      { name: 'event_type_id', label: 'EVENT_CATEGORY', control: 'choice', options: { model: 'event.type' } },
      { name: 'date_begin', label: 'EVENT_DATE_START', control: 'datetime', required: true },
      { name: 'date_end', label: 'EVENT_DATE_END', control: 'datetime', required: true },
      { name: 'seats_min', label: 'EVENT_MINIMUM_ATTENDEES', control: 'number' },
      {
        name: 'seats_availability',
        label: 'EVENT_MAXIMUM_ATTENDEES',
        control: 'radio',
        options: [
          ['limited', 'EVENT_LIMITED'],
          ['unlimited', 'EVENT_UNLIMITED'],
        ],
      },
      {
        name: 'seats_max',
        label: 'EVENT_MAXIMUM_ATTENDEES_NUMBER',
        control: 'number',
        show: ({ seats_availability }) => seats_availability === 'limited',
      },
    ],
  });
  protected readonly banner = computed(() => {
    const id = this.data()?.id;
    return id ? GetDataEvent.getEventImg(this.config, id, 140, 0) : '';
  });
}
