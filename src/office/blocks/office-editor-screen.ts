import { Component, ElementRef, Injector, afterNextRender, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslateService } from '@ngx-translate/core';
import { ListState } from '../../ui/list/list-state';
import { type FooterButton, FooterButtons } from '../../ui/page/footer-buttons';
import { PageBar, saveButton } from '../../ui/page/page-bar';
import { EditorFields } from './editor-fields';
import type { OfficeEditor } from './office-editor';

/** What a page puts inside stands below the fields; with the attribute `above`, before them. */
@Component({
  selector: 'app-office-editor',
  imports: [EditorFields, FooterButtons, IonContent, IonFooter, IonHeader, ListState, PageBar],
  templateUrl: './office-editor-screen.html',
  styles: ':host { display: contents }',
})
export class OfficeEditorScreen<T extends object> {
  readonly editor = input.required<OfficeEditor<T>>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly translate = inject(TranslateService);

  protected readonly head = computed(() => this.editor().options.head?.(this.translate, this.editor().record()));
  protected readonly barButtons = computed(() =>
    this.editor().options.buttons ? [] : [saveButton(() => this.save())],
  );
  protected readonly footerButtons = computed<FooterButton[]>(() => {
    const editor = this.editor();
    const { buttons } = editor.options;
    if (!buttons || !editor.state()) return [];
    const ok = { text: buttons.ok, disabled: editor.form.tree().invalid(), handler: () => this.save() };
    return buttons.cancel ? [{ text: buttons.cancel, handler: () => editor.close() }, ok] : [ok];
  });

  protected async save(): Promise<void> {
    if (this.editor().check()) return this.editor().save();
    const showFirst = () =>
      this.host.querySelector('.ion-invalid')?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    afterNextRender(showFirst, { injector: this.injector });
  }
}
