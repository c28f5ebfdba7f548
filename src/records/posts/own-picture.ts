/*
 * Shows the picture of the signed-in user, taken from the session or, failing that, from the
 * `user` input.
 */
import { Component, computed, inject, input } from '@angular/core';
import { User } from '../../session/user';
import type { Users } from '../../storage/users';
import { Picture } from '../../ui/page/picture';

/** The signed-in user, beside what they write. */
@Component({
  selector: 'app-own-picture',
  imports: [Picture],
  template: '<app-picture [size]="size()" [person]="true" [src]="image()" [name]="face()?.display_name ?? \'\'" />',
  styles: ':host { display: contents }',
})
export class OwnPicture {
  readonly user = input<Users>();
  readonly size = input<'small' | ''>('small');
  private readonly account = inject(User);
  /**
   * The session's face comes first, and a change to it redraws the picture; `user` counts only
   * while that is null or undefined.
   */
  protected readonly face = computed(() => this.account.face() ?? this.user());
  protected readonly image = computed(() => {
    // `image` holds bare base64, so the data prefix is added here. An empty one is passed on as it
    // is, without a prefix.
    const image = this.face()?.image;
    return image && `data:image/png;base64,${image}`;
  });
}
