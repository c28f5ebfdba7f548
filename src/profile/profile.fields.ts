type Text = string | false;

/** What users change of their own profile. */
export interface EditedProfile {
  readonly id: number;
  readonly name: Text;
  readonly surname: Text;
  readonly comment: Text;
  readonly phone: Text;
  readonly email: Text;
  readonly website: Text;
  readonly facebook: Text;
  readonly linkedin: Text;
  readonly instagram: Text;
  readonly twitter: Text;
  readonly visible_address: boolean;
  readonly visible_phone: boolean;
  readonly visible_email: boolean;
  readonly visible_website: boolean;
  readonly specialization_ids: readonly number[];
  readonly slogan: Text;
  readonly background_image: Text;
}

// prettier-ignore
export const myProfileEDITModel = [
  'name', 'comment', 'phone', 'email', 'website', 'facebook', 'linkedin', 'instagram', 'twitter', 'visible_address',
  'visible_phone', 'visible_email', 'visible_website', 'specialization_ids', 'slogan', 'surname', 'background_image',
] satisfies (keyof EditedProfile)[];
