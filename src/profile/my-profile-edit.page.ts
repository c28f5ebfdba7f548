import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { ThisPage } from '../navigation/this-page';
import { AllNames } from '../ui/form/all-names';
import { imageAddress } from '../server/image-address';
import { OdooProvider } from '../server/odoo-provider';
import { OdooTool } from '../server/odoo-tool';
import { User } from '../session/user';
import { LocalConfigProvider } from '../storage/local-config';
import { ChoiceField } from '../ui/form/choice-field';
import type { Option } from '../ui/form/choice-window';
import { ChosenPictures } from '../ui/form/chosen-pictures';
import { type FooterButton, FooterButtons } from '../ui/page/footer-buttons';
import { ListState } from '../ui/list/list-state';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { PageBar } from '../ui/page/page-bar';
import { PictureField } from '../ui/form/picture-field';
import type { EditedProfile } from './profile.fields';

/** Two pictures travel with the rest. */
const SAVE_TIMEOUT = 60_000;

const CONTACTS = [
  { name: 'phone', label: 'PROFILE_VIEW_LABEL_PHONE_PH', keys: 'tel' },
  { name: 'email', label: 'PROFILE_VIEW_LABEL_EMAIL', keys: 'email' },
  { name: 'website', label: 'PROFILE_VIEW_LABEL_WEBSITE', keys: 'url' },
  { name: 'facebook', label: 'Facebook', keys: 'url' },
  { name: 'linkedin', label: 'Linkedin', keys: 'url' },
  { name: 'instagram', label: 'Instagram', keys: 'url' },
  { name: 'twitter', label: 'Twitter', keys: 'url' },
] as const;
const SWITCHES = [
  { name: 'visible_address', label: 'GENERIC_GROUP_EDIT_LABEL_SHOWADDRESS' },
  { name: 'visible_phone', label: 'GENERIC_GROUP_EDIT_LABEL_SHOWPHONE' },
  { name: 'visible_email', label: 'GENERIC_GROUP_EDIT_LABEL_SHOWEMAIL' },
  { name: 'visible_website', label: 'GENERIC_GROUP_EDIT_LABEL_SHOWWEBSITE' },
] as const;

/** The fields as their controls hold them. */
function controlsOf(data: EditedProfile | undefined) {
  const text = (name: keyof EditedProfile) => (data?.[name] || '') as string;
  return {
    name: text('name'),
    surname: text('surname'),
    comment: text('comment'),
    phone: text('phone'),
    email: text('email'),
    website: text('website'),
    facebook: text('facebook'),
    linkedin: text('linkedin'),
    instagram: text('instagram'),
    twitter: text('twitter'),
    visible_address: !!data?.visible_address,
    visible_phone: !!data?.visible_phone,
    visible_email: !!data?.visible_email,
    visible_website: !!data?.visible_website,
    specialization_ids: data?.specialization_ids ?? [],
  };
}

/** Changes the user's own public profile. */
@Component({
  selector: 'app-my-profile-edit',
  imports: [
    ChoiceField,
    FooterButtons,
    FormField,
    IonContent,
    IonFooter,
    IonHeader,
    IonInput,
    IonTextarea,
    IonToggle,
    ListState,
    PageBar,
    PictureField,
    TranslatePipe,
  ],
  templateUrl: './my-profile-edit.page.html',
  styles: `
    .section {
      margin-bottom: 0;
    }
    ion-toggle {
      padding-block: 10px;
    }
  `,
})
export class MyProfileEditPage {
  readonly data = input<EditedProfile>();

  protected readonly contacts = CONTACTS;
  protected readonly switches = SWITCHES;
  private readonly dataOld = computed(() => controlsOf(this.data()));
  private readonly values = linkedSignal(() => this.dataOld());
  protected readonly profile = form(this.values, (path) => required(path.name));
  protected readonly imagen = new ChosenPictures();
  protected readonly background = new ChosenPictures();
  protected readonly photo = computed(() => this.image('image'));
  protected readonly cover = computed(() => (this.data()?.background_image ? this.image('background_image') : ''));

  protected readonly specializations = new AllNames('kexa.specialization');
  protected readonly known = computed(() =>
    this.values().specialization_ids.map((id): Option => [id, this.specializations.of(id) ?? '']),
  );
  protected readonly buttons = computed<FooterButton[]>(() => [
    { text: 'COMUN_BTN_CANCEL', disabled: this.saving.busy(), handler: () => this.page.close() },
    { text: 'COMUN_BTN_SAVE', disabled: this.saving.busy(), handler: () => this.onClick_Next() },
  ]);

  private readonly account = inject(User);
  private readonly config = inject(LocalConfigProvider);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly saving = new OneAtATime();

  private async onClick_Next(): Promise<void> {
    const id = this.data()?.id;
    if (!id) return;
    const save = async () => {
      const [[image], [background_image]] = await Promise.all([this.imagen.all(), this.background.all()]);
      const values = {
        ...OdooTool.updatePreparateData(this.dataOld(), this.values()),
        id,
        ...(image && { image }),
        ...(background_image && { background_image }),
      };
      return this.odoo.objectupdate('res.partner', id, values, false, false, { timeout: SAVE_TIMEOUT });
    };
    await this.saving.run(save, {
      done: (saved) => (saved ? this.leave() : this.loadings.showError('EVENT_LIST_PERMISION_ERROR')),
    });
  }

  private leave(): Promise<boolean> {
    // name and picture also stand in the menu and beside the user's posts
    this.account.loadLocalUserInfo().then(
      (row) => this.account.getUserInfo2(row),
      () => undefined,
    );
    return this.page.close();
  }

  private image(field: string): string {
    const id = this.data()?.id;
    return id ? imageAddress(this.config, 'res.partner', id, field) : '';
  }
}
