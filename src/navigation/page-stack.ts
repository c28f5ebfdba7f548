import {
  Component,
  DestroyRef,
  ElementRef,
  EnvironmentInjector,
  Injector,
  type OnInit,
  type Type,
  effect,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { AngularDelegate } from '@ionic/angular/common';
import { IonNav } from '@ionic/angular/ion-nav';
import type { FrameworkDelegate } from '@ionic/core/components';
import { keepFocus } from './keep-focus';
import { keepStrokes } from './keep-strokes';
import { NotOpenedPage } from './not-opened.page';
import { PAGE_TABLE, START_PAGE, type PageName, type PageTable } from './page-names';
import { Saves } from './saves';
import { type Stack, Stacks } from './stacks';
import { ThisPage } from './this-page';
import { type Step, Trail } from './trail';
import { TryAgain, notOpened } from './try-again';

interface Entry extends Step {
  readonly name: string;
  readonly page: ThisPage;
}

/** A stack of pages: the root of the app, a tab, a window. */
@Component({
  selector: 'app-page-stack',
  imports: [IonNav],
  template: '<ion-nav #nav [swipeGesture]="swipe()" (ionNavWillChange)="onMove()" (ionNavDidChange)="onRest()" />',
})
export class PageStack implements Stack, OnInit {
  readonly root = input.required<PageName>();
  readonly params = input<object>({});
  /** False while another tab is in front. */
  readonly shown = input(true);
  readonly swipe = input<boolean | undefined>(undefined);
  /** The window that holds this stack: it closes in place of the first page. */
  readonly frame = input<ThisPage>();

  private readonly table = inject(PAGE_TABLE);
  private readonly startPage = inject(START_PAGE);
  private readonly stacks = inject(Stacks);
  private readonly trail = inject(Trail);
  private readonly tryAgain = inject(TryAgain);
  private readonly injector = inject(Injector);
  private readonly environment = inject(EnvironmentInjector);
  private readonly delegates = inject(AngularDelegate);
  private readonly holder = inject(PageStack, { optional: true, skipSelf: true });
  private readonly nav = viewChild.required<unknown, ElementRef<HTMLIonNavElement>>('nav', { read: ElementRef });
  /** On which page of its holder this stack lives. */
  private readonly livesOn = inject(ThisPage);
  /** Each tab counts its own saves; a window adds to those of the page that opened it. */
  readonly saves = this.holder ? new Saves() : (this.stacks.saves ?? inject(Saves));
  private readonly inner = new Set<PageStack>();
  private readonly entries: Entry[] = [];
  private readonly opening = new Map<string, () => boolean>();
  /** Set while pages slide in or out. */
  private moving: { readonly over: Promise<void>; readonly end: () => void } | undefined;
  /** A link may ask for a page while the first one is still loading: it lies above that one all the same. */
  private first: Promise<unknown> = Promise.resolve();

  constructor() {
    if (this.holder) this.holder.inner.add(this);
    else this.stacks.add(this);
    effect(() => this.shown() && this.trail.follow());
    inject(DestroyRef).onDestroy(() => {
      if (this.holder) this.holder.inner.delete(this);
      else this.stacks.remove(this);
      this.trail.forget(this.entries.splice(0));
      this.onRest();
    });
  }

  ngOnInit(): void {
    this.first = this.replace(this.root(), this.params());
  }

  get top(): string {
    return this.entries.at(-1)?.name ?? '';
  }

  get depth(): number {
    return this.entries.length;
  }

  get slide(): Promise<void> | undefined {
    return this.moving?.over;
  }

  get front(): PageStack {
    for (const stack of this.inner) {
      if (stack.shown() && stack.livesOn === this.entries.at(-1)?.page) return stack.front;
    }
    return this;
  }

  async push(name: string, params: object): Promise<boolean> {
    const isWanted = this.trail.place();
    await this.first;
    return this.open(name, isWanted, async (load) => {
      const pushed = await this.tryAgain.open(async () => {
        const component = await load();
        while (this.moving) await this.moving.over; // it may be the page that asked that is sliding out
        if (!isWanted()) return false;
        const entry = this.entry(name);
        this.entries.push(entry);
        this.trail.open(entry, this.nav().nativeElement);
        // Ionic would wait one more frame for its elements, which are drawn by then
        return this.nav().nativeElement.push(component, params, { delegate: this.delegate(entry), deepWait: false });
      });
      return !!pushed;
    });
  }

  async setRoot(name: string, params: object): Promise<boolean> {
    await this.first; // a sign-out at the start may be quicker than the first page's code
    await this.trail.uncover(this.nav().nativeElement);
    return this.replace(name, params);
  }

  async popToRoot(): Promise<void> {
    if (this.depth > 1) await this.nav().nativeElement.popToRoot();
  }

  /** A change of tab shows and hides the page in front without a transition of its own. */
  async tell(
    ...events: ('ionViewWillEnter' | 'ionViewDidEnter' | 'ionViewWillLeave' | 'ionViewDidLeave')[]
  ): Promise<void> {
    const view = await this.nav().nativeElement.getActive();
    for (const event of events) view?.element?.dispatchEvent(new CustomEvent(event));
  }

  protected onMove(): void {
    let end = (): void => undefined;
    const over = new Promise<void>((resolve) => (end = resolve));
    this.moving ??= { over, end };
  }

  protected onRest(): void {
    this.moving?.end();
    this.moving = undefined;
  }

  private entry(name: string): Entry {
    const page: ThisPage = { close: (result) => this.close(entry, result) };
    const entry: Entry = { name, page, undo: () => void page.close() };
    return entry;
  }

  /** Makes the page, with its handle on itself. Arrows and swipes remove pages by themselves: the entries follow. */
  private delegate(entry: Entry): FrameworkDelegate {
    const injector = Injector.create({
      providers: [
        { provide: ThisPage, useValue: entry.page },
        { provide: Saves, useValue: this.saves },
      ],
      parent: this.injector,
    });
    const angular = this.delegates.create(this.environment, injector);
    return {
      attachViewToDom: async (container, component, params, classes) => {
        try {
          const page = (await angular.attachViewToDom(container, component, params, classes)) as HTMLElement;
          keepFocus(page);
          keepStrokes(page);
          if (this.stacks.root === this && this.entries[0] === entry) this.offerWayOut(page, entry);
          return page;
        } catch (error) {
          this.drop(entry);
          this.onRest();
          throw error;
        }
      },
      removeViewFromDom: (container, element) => {
        this.drop(entry);
        return angular.removeViewFromDom(container, element);
      },
    };
  }

  private drop(entry: Entry): void {
    if (this.entries.includes(entry)) this.trail.forget(this.entries.splice(this.entries.indexOf(entry), 1));
  }

  private async close(entry: Entry, result?: unknown): Promise<boolean> {
    while (this.moving) await this.moving.over; // it may be this very page that is sliding out
    const index = this.entries.indexOf(entry);
    if (index < 0) return false;
    if (index > 0) return this.nav().nativeElement.removeIndex(index);
    const frame = this.frame();
    if (frame) return frame.close(result);
    // a page opened by its address has nothing beneath it
    return this.stacks.root === this && this.depth === 1 && this.setRoot(this.startPage(), {});
  }

  /** A page opened by its address has nothing beneath it: its back button leads to the app's first page. */
  private offerWayOut(page: HTMLElement, entry: Entry): void {
    const leave = (): void => void entry.page.close();
    // Ionic takes the class away whenever a first page comes into view
    page.addEventListener('ionViewWillEnter', () => {
      const button = page.querySelector('ion-back-button');
      if (button?.closest('ion-nav') !== page.parentElement) return;
      page.classList.add('can-go-back');
      button.addEventListener('click', leave);
    });
  }

  /** A stack is never left empty: a first page that does not open has a stand-in that says so. */
  private replace(name: string, params: object, again = false): Promise<boolean> {
    const show = (component: Type<unknown>, inputs: object) => {
      const entry = this.entry(name);
      this.trail.forget(this.entries.splice(0, this.depth, entry));
      return this.nav().nativeElement.setRoot(component, inputs, { delegate: this.delegate(entry) });
    };
    return this.open(
      name,
      () => true,
      async (load) => {
        try {
          return await show(await load(), params);
        } catch (error) {
          await notOpened(error, again);
          await show(NotOpenedPage, { again: () => this.replace(name, params, true), inWindow: !!this.frame() });
          return false;
        }
      },
    );
  }

  /** Opens a page once, however often it is tapped while its code is loading. */
  private async open(
    name: string,
    isWanted: () => boolean,
    show: (load: PageTable[string]) => Promise<boolean>,
  ): Promise<boolean> {
    const load = this.table[name];
    if (!load) console.error(`There is no page "${name}"`);
    if (!load || this.opening.get(name)?.()) return false;
    this.opening.set(name, isWanted);
    try {
      return await show(load);
    } finally {
      if (this.opening.get(name) === isWanted) this.opening.delete(name);
    }
  }
}
