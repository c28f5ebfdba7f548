import { Directive, output } from '@angular/core';

const selected = (): string => getSelection()?.toString().trim() ?? '';

/**
 * A tap on what can also be copied: a stroke of the mouse that has selected something opens nothing. One letter is a
 * click of an unsteady hand. Keys have no `detail`.
 */
@Directive({ selector: '[appTap]', host: { '(mousedown)': 'begin()', '(click)': 'end($event.detail)' } })
export class Tap {
  readonly appTap = output();

  /** What was selected when the mouse went down. */
  private before = '';

  protected begin(): void {
    this.before = selected();
  }

  protected end(clicks: number): void {
    const now = selected();
    if (!clicks || now.length < 2 || now === this.before) this.appTap.emit();
  }
}
