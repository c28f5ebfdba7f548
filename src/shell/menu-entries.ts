/*
 * Holds the side menu as plain data, in the order it is shown. The menu page filters the top level
 * and decides from the fields of a tapped entry whether to unfold it, choose a tab or push a page.
 */
import type { PageName } from '../navigation/page-names';

/**
 * Entries are told apart by identity when groups are opened and closed, so they must not be copied
 * on the way to the template.
 */
export interface MenuEntry {
  readonly title: string;
  readonly icon: string;
  /**
   * Needed beside an index too: without a tab bar to choose from, this page is pushed instead.
   */
  readonly pageName?: PageName;
  /** Position in the tab bar, for an entry that chooses a tab. */
  readonly index?: number;
  /**
   * Wins over the other two ways: an entry with pages only unfolds.
   */
  readonly pages?: readonly MenuEntry[];
}

export const MENU: readonly MenuEntry[] = [
  {
    title: 'LAWFIRMS_BUSINESSES',
    icon: 'business',
    pages: [
      { title: 'LAWFIRMS_TITLE', icon: 'business', pageName: 'LawfirmsPage', index: 2 },
      { title: 'LAWFIRMS_NOTARYS_TITLE', icon: 'ribbon', pageName: 'NotaryOfficePage' },
      { title: 'LAWFIRMS_TRANSLATES_TITLE', icon: 'language', pageName: 'TranslationCompanyPage' },
    ],
  },
  {
    title: 'LAWYERS_PROFESSIONALS',
    icon: 'briefcase',
    pages: [
      { title: 'LAWYERS_TITLE', icon: 'briefcase', pageName: 'LawyersPage', index: 3 },
      { title: 'LAWYERS_NOTARY_TITLE', icon: 'ribbon', pageName: 'NotaryPage' },
      { title: 'LAWYERS_TRANSLATE_TITLE', icon: 'language', pageName: 'TranslatorPage' },
    ],
  },
  { title: 'SERVICES_TITLE', icon: 'documents', pageName: 'ServicesPage', index: 4 },
  { title: 'EVENTS_TITLE', icon: 'calendar', pageName: 'MyEventsPage' },
  { title: 'PROFILE_VIEW_LABEL_COMMUNITY', icon: 'people-circle', pageName: 'OrvaneCommunityPage' },
  { title: 'MENU_LIST_ERP', icon: 'analytics', pageName: 'ErpDashboardPage' },
  { title: 'PROFILE_TITLE', icon: 'person-circle', pageName: 'MyProfilePage' },
  { title: 'MY_PROCEDURES', icon: 'folder', pageName: 'MyProceduresPage' },
  { title: 'REQUEST_TITLE', icon: 'clipboard', pageName: 'MyNetworkOrdersPage' },
];
