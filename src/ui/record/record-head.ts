import { CurrencyPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Picture } from '../page/picture';
import type { RecordHead } from './record-options';

@Component({
  selector: 'app-record-head',
  imports: [CurrencyPipe, Picture, TranslatePipe],
  template: `
    @let head = this.head();
    @if (head.state) {
      <span class="state {{ head.tone }}">{{ head.state }}</span>
    }
    @if (head.alert) {
      &ngsp;<span class="state danger">{{ head.alert }}</span>
    }
    @if (head.name || head.picture) {
      <h1>
        @if (head.picture) {
          <app-picture [src]="head.picture.src" [person]="!!head.picture.person" [name]="head.name || ''" />
        }
        {{ head.name || '--' }}
      </h1>
    }
    @if (head.amount !== undefined || head.detail) {
      <p>
        @if (head.amount !== undefined) {
          <span class="amount">{{ head.amount || 0 | currency }}</span>&ngsp;
        }
        <span class="note">{{ head.detail }}</span>
      </p>
    }
    @for (fact of head.facts; track fact.label) {
      <p class="fact">
        <span class="note">{{ fact.label | translate }}:</span>&ngsp;
        <span [class]="fact.tone" [class.state]="fact.badge">{{ fact.value || '--' }}</span>
      </p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    h1 {
      display: flex;
      align-items: center;
      gap: 12px;
    }
    .fact {
      margin-top: 4px;
    }
  `,
  host: { class: 'head' },
})
export class RecordHeadCard {
  readonly head = input.required<RecordHead>();
}
