import { Component, input, output } from '@angular/core';
import { openOutside } from '../../device/outside';

/** What others have written, with its markup. No link in it takes the app away. */
@Component({
  selector: 'app-written',
  template: '<div class="written" [innerHTML]="html()"></div>',
  styles: ':host { display: block } .written :last-child { margin-bottom: 0 }',
  host: { '(click)': 'onClick($event)' },
})
export class Written {
  readonly html = input.required<string>();
  /** The page opens links itself; else the system's browser does. */
  readonly routed = input(false);
  readonly link = output<string>();

  protected onClick(event: Event): void {
    const address = (event.target as Element).closest('a')?.getAttribute('href');
    if (address == null) return;
    event.preventDefault();
    if (this.routed()) this.link.emit(address);
    else void openOutside(address);
  }
}
