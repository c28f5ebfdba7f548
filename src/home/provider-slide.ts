import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalConfigProvider } from '../storage/local-config';
import { Picture } from '../ui/page/picture';
import { type Provider, type ProviderKind, countLabel } from '../records/providers/provider-kinds';
import { VoteBar } from '../records/votes/vote-bar';

/** A firm, a professional or a service on a narrow card. Counts stand one to a line, so that long words fit. */
@Component({
  selector: 'app-provider-slide',
  imports: [CurrencyPipe, Picture, TranslatePipe, VoteBar],
  template: `
    @let shown = face();
    <button type="button" class="plain" (click)="opened.emit()">
      <app-picture [src]="picture()" [name]="record().name" [person]="!!kind().person" />
      <span class="name">{{ record().name }}</span>
      @for (line of shown.lines; track $index) {
        <span class="tiny one-line">{{ line || '--' }}</span>
      }
      @if (shown.price !== undefined) {
        <span class="amount">{{ shown.price | currency }}</span>
      }
      @for (count of shown.counts; track count.label) {
        <span class="tiny one-line"
          ><b>{{ count.of.length }}</b> {{ countLabel(count) | translate }}</span
        >
      }
    </button>
    <app-vote-bar class="small" [record]="record()" [model]="kind().model" />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      margin: 0;
      scroll-snap-align: start;
    }
    .plain {
      flex: 1;
      display: flex;
      flex-direction: column;
      padding: 12px;
      border-radius: var(--radius) var(--radius) 0 0;
    }
    .name {
      display: -webkit-box;
      margin-top: 8px;
      overflow: hidden;
      font-size: 0.875rem;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
    .amount {
      font-size: 0.875rem;
    }
  `,
  host: { class: 'card' },
})
export class ProviderSlide {
  readonly record = input.required<Provider>();
  readonly kind = input.required<ProviderKind<Provider>>();
  readonly opened = output();
  private readonly config = inject(LocalConfigProvider);

  protected readonly countLabel = countLabel;
  protected readonly face = computed(() => this.kind().face(this.record()));
  protected readonly picture = computed(() => this.kind().picture(this.config, this.record().id));
}
