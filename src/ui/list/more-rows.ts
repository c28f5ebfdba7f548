import { Component, ElementRef, afterRenderEffect, effect, inject, input, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { FAILURES } from './list-state';
import type { PagedRows } from './paged-rows';

/**
 * At the end of a list's rows: reads the next page shortly before it comes into view, or offers to try a failed one again.
 * That the whole list could not be read anew is said at the top of the page, where its reader is.
 */
@Component({
  selector: 'app-more-rows',
  host: { '[class.above]': 'above()' },
  imports: [IonButton, IonSpinner, TranslatePipe],
  template: `
    @if (list().stale() && !above()) {
      <p #stale class="offline stale" role="alert">
        <span>{{ 'COMUN_NOT_REFRESHED' | translate }}</span>
        <ion-button fill="outline" size="small" (click)="list().restart({ keep: true })">{{
          'COMUN_BTN_RELOAD' | translate
        }}</ion-button>
      </p>
    } @else if (list().rows().length && list().failed()) {
      <p class="notice note" role="alert">
        {{ FAILURES[list().failure()] | translate }}
        <ion-button fill="outline" size="small" (click)="list().next()">{{
          'COMUN_BTN_RELOAD' | translate
        }}</ion-button>
      </p>
    } @else if (list().rows().length && list().more()) {
      <p class="notice note">
        <i #end></i><ion-spinner name="lines-small" aria-hidden="true" />{{ 'COMUN_LOADING' | translate }}
      </p>
    }
  `,
  styles: `
    .notice {
      position: relative;
      padding-block: 24px;
    }
    .stale {
      position: sticky;
      top: 0;
      z-index: 2;
      justify-content: space-between;
      ion-button {
        flex: none;
      }
    }
    i {
      position: absolute;
      bottom: 0;
      height: 600px;
      visibility: hidden;
    }
    :host(.above) i {
      top: 0;
      bottom: auto;
    }
  `,
})
export class MoreRows {
  readonly list = input.required<PagedRows<unknown>>();
  /** The list grows upwards. */
  readonly above = input(false);
  protected readonly FAILURES = FAILURES;
  private readonly end = viewChild<ElementRef<HTMLElement>>('end');
  private readonly stale = viewChild<ElementRef<HTMLElement>>('stale');

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect((onCleanup) => {
      const notice = this.stale()?.nativeElement;
      if (notice) host.closest('ion-content')?.prepend(notice);
      onCleanup(() => notice?.remove());
    });
    effect((onCleanup) => {
      const end = this.end()?.nativeElement;
      const list = this.list();
      // looks again after each read, since a short page can leave the end in view
      if (!end || list.loading() || list.drawn() !== list.rows()) return;
      // a busy phone tells several changes at once: the last one holds
      const observer = new IntersectionObserver((changes) => changes.at(-1)?.isIntersecting && void list.next());
      observer.observe(end);
      onCleanup(() => observer.disconnect());
    });
  }
}
