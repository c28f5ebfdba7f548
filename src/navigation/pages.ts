import { Injectable, Injector, inject, onIdle, runInInjectionContext } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { injectOverlays } from './inject-overlays';
import { PAGE_TABLE, type PageName, type PageParams, type PageTable } from './page-names';
import { Stacks } from './stacks';
import { ThisPage } from './this-page';
import { Trail } from './trail';
import { TryAgain } from './try-again';
import { WindowFrame } from './window-frame';

interface Overlay {
  remove(): void;
  present(): Promise<void>;
  dismiss(data?: unknown, role?: string): Promise<boolean>;
  onDidDismiss(): Promise<{ data?: unknown }>;
}

/** Opens pages by their names, on the stack in front, as a window or as a popover over it. */
@Injectable({ providedIn: 'root' })
export class Pages {
  private readonly table = inject(PAGE_TABLE);
  private readonly stacks = inject(Stacks);
  private readonly trail = inject(Trail);
  private readonly tryAgain = inject(TryAgain);
  private readonly controllers = injectOverlays();
  private readonly injector = inject(Injector);
  private readonly overlays: Overlay[] = [];
  private readonly opening = new Map<PageName, () => boolean>();

  push<N extends PageName>(name: N, params: PageParams<N> = {}): Promise<boolean> {
    return this.stacks.front.push(name, params);
  }

  /** Loads the code of pages before the tap that opens them: when the app is idle, and one by one, to keep the line free. */
  prepare(...names: PageName[]): void {
    const load = async (): Promise<void> => {
      for (const name of names) {
        await runInInjectionContext(this.injector, onIdle);
        if (navigator.onLine) await this.table[name]?.();
      }
    };
    load().catch(() => undefined); // a page is loaded again when it opens
  }

  /** Covers the whole app, tabs included, or the window on top. */
  pushOverAll<N extends PageName>(name: N, params: PageParams<N> = {}): Promise<boolean> {
    return this.stacks.layer.push(name, params);
  }

  /** Replaces everything: after signing in and out. */
  async setRoot<N extends PageName>(name: N, params: PageParams<N> = {}): Promise<boolean> {
    while (this.overlays.length) await this.overlays.at(-1)?.dismiss();
    return this.stacks.root.setRoot(name, params);
  }

  /** Resolves with what the page hands to `ThisPage.close`, or undefined. */
  window<N extends PageName>(name: N, params: PageParams<N> = {}): Promise<unknown> {
    return this.show(name, async (frame, load) => {
      const [{ modals }] = await Promise.all([this.controllers(), load()]); // or the window would open empty
      return modals.create({
        component: WindowFrame,
        componentProps: { page: name, params, frame },
        backdropDismiss: false, // a click beside it would lose what was typed
      });
    });
  }

  /** A small page at the place that was tapped. */
  popover<N extends PageName>(name: N, event: Event, params: PageParams<N> = {}): Promise<unknown> {
    return this.show(name, async (frame, load) => {
      const [{ popovers }, component] = await Promise.all([this.controllers(), load()]);
      const injector = Injector.create({ providers: [{ provide: ThisPage, useValue: frame }], parent: this.injector });
      const label = this.injector.get(TranslateService).instant('COMUN_MORE') as string;
      const htmlAttributes = { role: 'dialog', 'aria-label': label }; // Ionic calls it modal, and gives it no role
      return popovers.create({ component, componentProps: params, event, injector, htmlAttributes });
    });
  }

  /** Opens once, however often it is tapped while its code is loading, and not at all for whoever has gone back. */
  private async show(
    name: PageName,
    create: (frame: ThisPage, load: PageTable[string]) => Promise<Overlay>,
  ): Promise<unknown> {
    const load = this.table[name];
    if (!load) console.error(`There is no page "${name}"`);
    if (!load || this.opening.get(name)?.()) return undefined;
    const isWanted = this.trail.place();
    this.opening.set(name, isWanted);
    let overlay: Overlay | undefined;
    const frame: ThisPage = { close: async (result) => !!(await overlay?.dismiss(result)) };
    try {
      overlay = await this.tryAgain.open(() => create(frame, load));
      if (!overlay) return undefined;
      if (!isWanted()) return void overlay.remove();
      this.overlays.push(overlay);
      await overlay.present();
    } finally {
      if (this.opening.get(name) === isWanted) this.opening.delete(name);
    }
    const { data } = await overlay.onDidDismiss();
    this.overlays.splice(this.overlays.indexOf(overlay), 1);
    return data;
  }
}
