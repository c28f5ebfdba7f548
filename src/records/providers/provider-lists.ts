/*
 * Draws lists of lawyer and service cards from rows that the parent passes in; nothing is loaded
 * here. Both components share one template and the inputs of their base class, and differ in the
 * `kind` they hand to each card.
 */
import { Component, Directive, booleanAttribute, input } from '@angular/core';
import { ListState } from '../../ui/list/list-state';
import { ProviderCard } from './provider-card';
import { LAWYER, type LawyerRow, SERVICE, type ServiceRow } from './provider-kinds';

/**
 * Rows are tracked by id, so the ids within one list must differ.
 */
const CARDS = `
  @for (row of itemsList(); track row.id) {
    <app-provider-card [record]="row" [kind]="kind" />
  } @empty {
    @if (hasLoadList()) {
      <app-list-state state="empty" />
    }
  }
`;

/** The cards of records that a page holds already. */
@Directive()
abstract class ProviderCards<T> {
  readonly itemsList = input<readonly T[]>([]);
  /** Only then does an empty list say that it is empty. */
  readonly hasLoadList = input(false, { transform: booleanAttribute });
}

@Component({ selector: 'lawyer-list', imports: [ListState, ProviderCard], template: CARDS })
export class LawyerListComponent extends ProviderCards<LawyerRow> {
  protected readonly kind = LAWYER;
}

@Component({ selector: 'service-list', imports: [ListState, ProviderCard], template: CARDS })
export class ServiceListComponent extends ProviderCards<ServiceRow> {
  protected readonly kind = SERVICE;
}
