import { Directive, ElementRef, inject } from '@angular/core';

/** A text area that grows and shrinks with its text. Ionic's own has `autoGrow`. */
@Directive({ selector: 'textarea[autosize]', host: { '(input)': 'adjust()' } })
export class AutosizeDirective {
  private readonly area = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;

  protected adjust(): void {
    const { style } = this.area;
    style.overflow = 'hidden';
    style.height = 'auto';
    style.height = `${this.area.scrollHeight}px`;
  }
}
