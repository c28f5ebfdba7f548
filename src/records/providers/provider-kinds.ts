/*
 * Describes how a row of a law firm, a lawyer or a service becomes a card. Each kind names its
 * model, its action and its picture, and its `face` function turns one row into text lines, counts
 * and, for some kinds, a price or the row to follow. Because the constants share one shape, a list
 * can draw a row without knowing its fields. `countLabel` then picks the word beside a count from
 * the length of its list.
 */
import { type Many2one, nameOf } from '../../server/types';
import type { Followed, Voted } from '../votes/votes';
import type { PictureOf } from './directory';
import { GetDataLawfirms } from './get-data-lawfirms';
import { GetDataLawyers } from './get-data-lawyers';
import { GetDataServices } from './get-data-services';

/** What all rows of the directory have. */
export interface Provider extends Voted {
  readonly name: string;
}

type Ids = readonly number[];

/** A law firm, notary office or translation company. */
export interface LawfirmRow extends Provider {
  readonly law_firm_admin_partner: Many2one;
  readonly country_id: Many2one;
  readonly child_ids: Ids;
  readonly service_ids: Ids;
  readonly specialization_ids: Ids;
}

/** A lawyer, notary or translator. */
export interface LawyerRow extends Provider, Followed {
  readonly parent_id: Many2one;
  readonly lawyer_category_id: Many2one;
  readonly lawyer_office_ids: Ids;
  readonly lawyer_service_ids: Ids;
  readonly lawyer_specialization_ids: Ids;
}

export interface ServiceRow extends Provider {
  /** One firm or none. */
  readonly law_firm_id: readonly { readonly display_name: string; readonly office_ids: readonly unknown[] }[] | false;
  readonly website_price: number;
  readonly related_services_ids: readonly unknown[];
  readonly lawyer_service_ids: readonly unknown[];
}

/**
 * What a card draws of one row. A line may be undefined, so whoever draws the lines has to cope
 * with a gap.
 */
interface Face {
  readonly lines: readonly (string | undefined)[];
  readonly price?: number;
  /**
   * Holds the list itself, not its length, so ids and whole records both fit.
   */
  readonly counts: readonly { readonly label: string; readonly of: readonly unknown[] }[];
  readonly follow?: Followed;
}

/** How a kind of provider shows itself in a list, and what a tap opens. */
export interface ProviderKind<T extends Provider> {
  /** The server's name for it, in votes and picture addresses. */
  readonly model: string;
  readonly action: 'onClick_accionLawfirms' | 'onClick_accionlawyers' | 'onClick_accionservices';
  readonly person?: boolean;
  readonly picture: PictureOf;
  /** A tap on the counts opens it, too. */
  readonly countsOpen?: boolean;
  readonly face: (record: T) => Face;
}

export const LAWFIRM: ProviderKind<LawfirmRow> = {
  model: 'res.partner',
  action: 'onClick_accionLawfirms',
  picture: GetDataLawfirms.getLawfirmsImgTop,
  face: (firm) => ({
    lines: [nameOf(firm.law_firm_admin_partner)],
    counts: [
      { label: 'LAWYERS_PROFESSIONALS', of: firm.child_ids },
      { label: 'SERVICES_TITLE', of: firm.service_ids },
      { label: 'LAWFIRMS_VIEW_SPECIALIZATIONS', of: firm.specialization_ids },
    ],
  }),
};

export const LAWYER: ProviderKind<LawyerRow> = {
  model: 'res.partner',
  action: 'onClick_accionlawyers',
  person: true,
  picture: GetDataLawyers.getLawyersImg,
  countsOpen: true,
  // Only this face hands the row on as `follow`; the row type brings the fields for it through
  // `Followed`.
  face: (person) => ({
    lines: [nameOf(person.parent_id), nameOf(person.lawyer_category_id)],
    counts: [
      { label: 'LAWFIRMS_VIEW_OFFICES', of: person.lawyer_office_ids },
      { label: 'SERVICES_TITLE', of: person.lawyer_service_ids },
      { label: 'LAWFIRMS_VIEW_SPECIALIZATIONS', of: person.lawyer_specialization_ids },
    ],
    follow: person,
  }),
};

export const SERVICE: ProviderKind<ServiceRow> = {
  model: 'product.product',
  action: 'onClick_accionservices',
  picture: GetDataServices.getServicesImg,
  countsOpen: true,
  face: (service) => {
    // `false` stands for no firm and becomes an empty list, so `firm` is undefined: the line is
    // undefined and the offices count 0.
    const [firm] = service.law_firm_id || [];
    return {
      lines: [firm?.display_name],
      price: service.website_price,
      counts: [
        { label: 'LAWFIRMS_VIEW_OFFICES', of: firm?.office_ids ?? [] },
        { label: 'SERVICES_RELATED', of: service.related_services_ids },
        { label: 'LAWYERS_PROFESSIONALS', of: service.lawyer_service_ids },
      ],
    };
  },
};

/**
 * The keys are the labels used in the faces above. A label without an entry keeps its plural even
 * for one, since `countLabel` falls back to it: one lawyer gives LAWYERS_PROFESSIONAL_ONE, none or
 * two give LAWYERS_PROFESSIONALS.
 */
const ONE: Readonly<Record<string, string>> = {
  LAWYERS_PROFESSIONALS: 'LAWYERS_PROFESSIONAL_ONE',
  SERVICES_TITLE: 'SERVICES_ONE',
  SERVICES_RELATED: 'SERVICES_RELATED_ONE',
  LAWFIRMS_VIEW_OFFICES: 'LAWFIRMS_VIEW_OFFICES_ONE',
  LAWFIRMS_VIEW_SPECIALIZATIONS: 'LAWFIRMS_VIEW_SPECIALIZATIONS_ONE',
};

/** The word beside a count, in the singular for one. */
export const countLabel = ({ label, of }: Face['counts'][number]): string => (of.length === 1 && ONE[label]) || label;
