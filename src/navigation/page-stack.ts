import { Component, DestroyRef, ElementRef, type OnInit, type Type, inject, input, viewChild } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { addressOf } from './address';
import { PAGE_TABLE, START_PAGE, type PageName } from './page-names';
import { type Stack, Stacks } from './stacks';
import { type Step, Trail } from './trail';

interface Entry extends Step {
  readonly name: string;
}

/** A stack of pages: the root of the app, a tab, a window. */
@Component({
  selector: 'app-page-stack',
  imports: [IonNav],
  template: '<ion-nav #nav [swipeGesture]="swipe()" (ionNavDidChange)="onChange()" />',
})
export class PageStack implements Stack, OnInit {
  readonly root = input.required<PageName>();
  readonly params = input<object>({});
  /** False while another tab is in front. */
  readonly shown = input(true);
  readonly swipe = input<boolean | undefined>(undefined);

  private readonly table = inject(PAGE_TABLE);
  private readonly startPage = inject(START_PAGE);
  private readonly stacks = inject(Stacks);
  private readonly trail = inject(Trail);
  private readonly holder = inject(PageStack, { optional: true, skipSelf: true });
  private readonly nav = viewChild.required<unknown, ElementRef<HTMLIonNavElement>>('nav', { read: ElementRef });
  /** On which page of its holder this stack lives. */
  private readonly level = this.holder?.depth ?? 0;
  private readonly inner = new Set<PageStack>();
  private readonly entries: Entry[] = [];
  private readonly opening = new Set<string>();
  private leaving: Promise<boolean> | undefined;
  /** A link may ask for a page while the first one is still loading: it lies above that one all the same. */
  private first: Promise<unknown> = Promise.resolve();

  constructor() {
    if (this.holder) this.holder.inner.add(this);
    else this.stacks.add(this);
    inject(DestroyRef).onDestroy(() => {
      if (this.holder) this.holder.inner.delete(this);
      else this.stacks.remove(this);
      this.trail.forget(this.entries);
    });
  }

  ngOnInit(): void {
    this.first = this.setRoot(this.root(), this.params());
  }

  get top(): string {
    return this.entries.at(-1)?.name ?? '';
  }

  get depth(): number {
    return this.entries.length;
  }

  get front(): PageStack {
    for (const stack of this.inner) {
      if (stack.shown() && stack.level === this.depth) return stack.front;
    }
    return this;
  }

  async push(name: string, params: object): Promise<boolean> {
    await this.first;
    return this.open(name, async (component) => {
      const entry: Entry = { name, undo: () => void this.pop() };
      this.entries.push(entry);
      this.trail.forward(entry);
      this.showAddress();
      await this.nav().nativeElement.push(component, params);
    });
  }

  setRoot(name: string, params: object): Promise<boolean> {
    return this.open(name, async (component) => {
      this.trail.forget(this.entries);
      this.entries.splice(0, this.entries.length, { name, undo: () => undefined });
      this.showAddress();
      await this.nav().nativeElement.setRoot(component, params);
      if (this.stacks.root === this) await this.offerWayOut();
    });
  }

  /** A second tap while the page is leaving takes no further one along. */
  pop(): Promise<boolean> {
    if (this.depth < 2) return Promise.resolve(false);
    this.leaving ??= this.nav()
      .nativeElement.pop()
      .finally(() => (this.leaving = undefined));
    return this.leaving;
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

  /** Arrows and swipes pop by themselves; the entries follow what is there. */
  protected async onChange(): Promise<void> {
    const length = await this.nav().nativeElement.getLength();
    if (this.opening.size || !length || length >= this.depth) return;
    this.trail.forget(this.entries.splice(length));
    this.showAddress();
  }

  /** A page opened by its address has nothing beneath it: its back button leads to the app's first page. */
  private async offerWayOut(): Promise<void> {
    const page = (await this.nav().nativeElement.getActive())?.element;
    const button = page?.querySelector('ion-back-button');
    if (!button) return;
    page?.classList.add('can-go-back');
    button.addEventListener('click', () => this.depth === 1 && void this.setRoot(this.startPage(), {}));
  }

  /** Loads the page's code and opens it, once, however often it is tapped meanwhile. */
  private async open(name: string, show: (component: Type<unknown>) => Promise<unknown>): Promise<boolean> {
    const load = this.table[name];
    if (!load) console.error(`There is no page "${name}"`);
    if (!load || this.opening.has(name)) return false;
    this.opening.add(name);
    try {
      await show(await load());
      return true;
    } catch (error) {
      console.error(`The page "${name}" did not open`, error);
      return false;
    } finally {
      this.opening.delete(name);
      void this.onChange();
    }
  }

  showAddress(): void {
    this.trail.showAddress('/' + addressOf(this.stacks.front.top));
  }
}
