/*
 * Holds the field list for reading one member in full, and a service for what hangs on a member:
 * services or events, fetched by a request, and the picture, given as an address. member-list.ts
 * passes the list along when it reads a single member by id.
 */
import { Injectable, inject } from '@angular/core';
import { type FieldList, controllerForm } from '../../server/controller-form';
import { imageAddress } from '../../server/image-address';
import { OdooProvider } from '../../server/odoo-provider';
import { LocalConfigProvider } from '../../storage/local-config';

// prettier-ignore
export const membersModel: FieldList = [
  'email', 'phone', 'slogan', 'instagram', 'twitter', 'linkedin', 'facebook', 'website', 'display_name', 'user_id',
  'role_id', 'likes', 'iam_like', 'dislikes', 'iam_dislike', 'views', 'service_ids', 'office_ids', 'event_ids',
  'partner_id', 'follow_me_count', 'follow_me', 'website_url', 'mobile', 'comment', 'street', 'street2', 'city',
  'country', 'zip', 'state_id', 'country_id',
  { specialization_ids: ['display_name'] },
  { user_ids: ['id', 'display_name'] },
  'visible_website', 'visible_phone', 'visible_email', 'visible_address',
];

/** People with a user account; their ids here are those of their users. */
@Injectable({ providedIn: 'root' })
export class GetDataMembers {
  private readonly config = inject(LocalConfigProvider);
  private readonly odoo = inject(OdooProvider);

  /** What belongs to a member, under the keys of `fields`. */
  getMembersDatasMore<T>(
    group: 'services' | 'events',
    params: { readonly fields: Readonly<Record<string, FieldList>>; readonly member: number },
  ): Promise<T> {
    // The group ends the path, so 'events' asks `/app/member/events`. `T` is the caller's word for
    // the shape of the reply; nothing checks it at run time.
    return this.odoo.sendRequestNormal(`/app/member/${group}`, controllerForm(['fields', 'member'], params));
  }

  /**
   * The id must be that of the user, as the picture is looked up in `res.users`; a partner's id
   * would point to somebody else. With one size given the picture is square: width 64 also means
   * height 64.
   */
  getMembersImg(id: number, width = 0, height = width): string {
    return imageAddress(this.config, 'res.users', id, 'image', width, height);
  }
}
