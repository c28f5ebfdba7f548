import { Component, computed, input } from '@angular/core';
import type { Users } from '../../storage/users';
import { Picture } from '../../ui/page/picture';

/** The signed-in user, beside what they write. */
@Component({
  selector: 'app-own-picture',
  imports: [Picture],
  template: '<app-picture [size]="size()" [person]="true" [src]="image()" [name]="user()?.display_name ?? \'\'" />',
  styles: ':host { display: contents }',
})
export class OwnPicture {
  readonly user = input<Users>();
  readonly size = input<'small' | ''>('small');
  protected readonly image = computed(() => {
    const image = this.user()?.image;
    return image && `data:image/png;base64,${image}`;
  });
}
