import {
  Component,
  DestroyRef,
  ElementRef,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  viewChildren,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import * as icons from './tab-icons';
import { addressOf } from '../navigation/address';
import { PageStack } from '../navigation/page-stack';
import { type Step, Trail } from '../navigation/trail';
import { TABS, TabBar } from './tab-bar';

/** Six tabs, each with a stack of pages that stays while another tab is shown. */
@Component({
  selector: 'app-tabs',
  imports: [IonIcon, IonLabel, IonTabBar, IonTabButton, PageStack, TranslatePipe],
  templateUrl: './tabs.page.html',
  styleUrl: './tabs.page.scss',
})
export class TabsPage {
  /** 0 stands for none given: the bar opens on the wall, unless the address names another tab. */
  readonly tabIndex = input(0);
  private readonly addressed = inject(TabBar).takeFirst();
  protected readonly selected = linkedSignal(() => this.tabIndex() || (this.addressed ?? 1));
  protected readonly tabs = TABS;
  protected readonly addressOf = addressOf;
  private readonly opened = signal<ReadonlySet<number>>(new Set());
  /** A tab loads its page when it is first chosen. */
  protected readonly visited = computed(() => new Set([...this.opened(), this.selected()]));

  private readonly trail = inject(Trail);
  private readonly stacks = viewChildren(PageStack);
  private readonly steps: Step[] = [];
  /** When the selected tab came to the front. */
  private cameAt = -Infinity;

  constructor() {
    addIcons(icons);
    const bar = inject(TabBar);
    bar.select.set((index) => this.onClick_Tab(index));
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    host.addEventListener('ionViewDidEnter', ({ target }) => target !== host && bar.ready.set(true), { capture: true });
    inject(DestroyRef).onDestroy(() => {
      bar.ready.set(false);
      bar.select.set(null);
      this.trail.forget(this.steps);
    });
  }

  /**
   * The chosen tab goes back to its first page, unless it has just come to the front: a double tap is meant for the tab, and
   * must not close a page on which something was typed. Another tab comes to the front as it was left.
   */
  protected onClick_Tab(index: number): void {
    const before = this.selected();
    if (index === before) {
      if (performance.now() - this.cameAt > 1000) void this.stackOf(index)?.popToRoot();
      return;
    }
    const step = { undo: () => this.show(before) };
    this.steps.push(step);
    this.trail.forward(step);
    this.show(index);
  }

  private show(index: number): void {
    void this.stackOf(this.selected())?.tell('ionViewWillLeave', 'ionViewDidLeave');
    this.opened.set(this.visited());
    this.selected.set(index);
    this.cameAt = performance.now();
    void this.stackOf(index)?.tell('ionViewWillEnter', 'ionViewDidEnter');
  }

  private stackOf(index: number): PageStack | undefined {
    return this.stacks().find((stack) => stack.root() === TABS[index]?.page);
  }
}
