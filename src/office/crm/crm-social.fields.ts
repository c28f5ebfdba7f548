import type { Many2one } from '../../server/types';

/** Somebody's vote on a service, or how often he has looked at it. */
export interface ServiceInterest {
  id: number;
  partner_id: Many2one;
  product_id: Many2one;
  /** False for a dislike. */
  is_like?: boolean;
  count?: number;
}

export const crmSocialLikesListModel = [
  'partner_id',
  'product_id',
  'is_like',
] as const satisfies (keyof ServiceInterest)[];

export const crmSocialViewsListModel = [
  'partner_id',
  'product_id',
  'count',
] as const satisfies (keyof ServiceInterest)[];
