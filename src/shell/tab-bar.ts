import { Injectable, signal } from '@angular/core';
import type { PageName } from '../navigation/page-names';

export interface Tab {
  readonly page: PageName;
  readonly title: string;
  readonly icon: string;
}

export const TABS: readonly Tab[] = [
  { page: 'HomePage', title: 'COMUN_HOMEPAGE', icon: 'home' },
  { page: 'Tab1Page', title: 'WALL_TITLE', icon: 'newspaper' },
  { page: 'LawfirmsPage', title: 'LAWFIRMS_TITLE', icon: 'business' },
  { page: 'LawyersPage', title: 'LAWYERS_TITLE', icon: 'briefcase' },
  { page: 'ServicesPage', title: 'SERVICES_TITLE', icon: 'documents' },
  { page: 'CommunicationMessengerPage', title: 'MESSENGE_TITLE', icon: 'chatbubbles' },
];

/** Lets the side menu choose a tab as a tap on it would. */
@Injectable({ providedIn: 'root' })
export class TabBar {
  private first: number | undefined;
  /** Set while the bar is on screen. */
  readonly select = signal<((index: number) => void) | null>(null);
  /** The first tab shows its page: from now on others can open above it. */
  readonly ready = signal(false);

  /** The app was started at the address of this tab; -1 for none. */
  openOn(index: number): void {
    if (index >= 0) this.first = index;
  }

  /** Once: whoever signs in next begins on the wall. */
  takeFirst(): number | undefined {
    const { first } = this;
    this.first = undefined;
    return first;
  }
}
