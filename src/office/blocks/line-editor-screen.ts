import { Component, type ElementRef, afterRenderEffect, inject, input, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addOutline, createOutline, trashOutline } from 'ionicons/icons';
import { Settling } from '../../navigation/settling';
import { money } from '../../ui/pipes/value-pipes';
import { EditorFields } from './editor-fields';
import type { LineEditor, LineProduct } from './line-editor';

/** The lines of an order, or in their place the form of one. */
@Component({
  selector: 'app-line-editor',
  imports: [EditorFields, IonButton, IonIcon, TranslatePipe],
  templateUrl: './line-editor-screen.html',
  styleUrl: './line-editor-screen.scss',
  providers: [Settling], // its own: the rest of the editor does not wait
})
export class LineEditorScreen<P extends LineProduct> {
  readonly lines = input.required<LineEditor<P>>();

  protected readonly money = money;
  /** A line that moves up brings its trash can under the finger that has just removed another. */
  protected readonly moment = inject(Settling);
  private readonly form = viewChild<ElementRef<HTMLElement>>('form');

  constructor() {
    addIcons({ addOutline, createOutline, trashOutline });
    // it opens at the foot of the page, mostly out of sight
    afterRenderEffect(() => this.form()?.nativeElement.scrollIntoView({ block: 'start', behavior: 'smooth' }));
  }
}
