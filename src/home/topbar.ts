import { Component, type ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeOutline, searchOutline } from 'ionicons/icons';
import { MenuButton } from '../ui/page/menu-button';
import { Pages } from '../navigation/pages';
import { Logo } from '../ui/page/logo';

/** Menu, logo, and a search box that opens over the logo. */
@Component({
  selector: 'app-topbar',
  imports: [IonButtons, IonIcon, IonToolbar, Logo, MenuButton, TranslatePipe],
  templateUrl: './topbar.html',
  styleUrl: './topbar.scss',
})
export class TopbarComponent {
  readonly search_box = input(false);
  protected readonly show_search = signal(false);
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');
  private readonly pages = inject(Pages);

  constructor() {
    addIcons({ closeOutline, searchOutline });
  }

  /** The field takes the focus while the tap lasts: only then do phones bring up their keyboard. */
  protected onClick_Search(): void {
    const field = this.field()!.nativeElement;
    field.value = '';
    this.show_search.update((open) => !open);
    if (this.show_search()) field.focus();
    else field.blur();
  }

  protected onEnter_Search(event: Event): void {
    event.preventDefault();
    const field = this.field()!.nativeElement;
    const search = field.value;
    if (!this.show_search() || !search) return;
    this.show_search.set(false);
    field.blur();
    void this.pages.push('SearchPage', { search });
    field.value = '';
  }

  /** Whoever turns elsewhere has done with the box, but not who turns to its button. */
  protected inputblur({ currentTarget, relatedTarget }: FocusEvent): void {
    const inside = (currentTarget as HTMLElement).contains(relatedTarget as Node | null);
    if (!inside && this.field()!.nativeElement.value) this.show_search.set(false);
  }
}
