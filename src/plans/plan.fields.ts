import type { Many2one } from '../server/types';

/** A plan that the marketplace sells to law firms. */
export interface Plan {
  readonly id: number;
  readonly display_name: string;
  readonly activation_price: number;
  /** HTML, as is the footer. */
  readonly website_description: string | false;
  readonly footer_description: string | false;
  readonly website_revenue_percent: number;
  readonly type_day: string | false;
  readonly image: string | false;
  readonly list_price: number;
}

/** A firm's subscription to a plan. It unlocks nothing in the app. */
export interface Subscription {
  readonly id: number;
  readonly order_id: Many2one;
  readonly plan_id: Many2one;
  readonly start_date: string | false;
  readonly end_date: string | false;
  readonly free_days: number;
  readonly state: string;
  readonly amount_total: number;
  readonly type_day: string | false;
}

export const planFields = [
  'display_name',
  'activation_price',
  'website_description',
  'footer_description',
  'website_revenue_percent',
  'type_day',
  'image',
  'list_price',
] satisfies (keyof Plan)[];

export const subscriptionFields = [
  'order_id',
  'plan_id',
  'start_date',
  'end_date',
  'free_days',
  'state',
  'amount_total',
  'type_day',
] satisfies (keyof Subscription)[];
