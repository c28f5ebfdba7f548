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
  /** Set while the bar is on screen. */
  readonly select = signal<((index: number) => void) | null>(null);
  /** The first tab shows its page: from now on others can open above it. */
  readonly ready = signal(false);
}
