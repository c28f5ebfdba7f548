import { Directive, ElementRef, inject } from '@angular/core';

/** A text area that grows and shrinks with its text. Ionic's own has `autoGrow`. */
@Directive({ selector: 'textarea[autosize]', host: { '(input)': 'adjust()' } })
export class AutosizeDirective {
  private readonly area = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;

  protected adjust(): void {
    const { style } = this.area;
    style.overflow = 'hidden'; // a scroll bar would change where the lines break
    style.height = 'auto';
    style.height = `${this.area.scrollHeight}px`;
    // at its greatest height it must scroll, or the start of the text would be out of reach
    if (this.area.scrollHeight > this.area.clientHeight + 1) style.overflow = 'hidden auto';
  }
}
