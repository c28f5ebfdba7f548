import type { PageName } from '../src/navigation/page-names.ts';
import type { Opening } from './test.ts';

/** Where the things come from that a page is handed. */
export interface Demo {
  /** The first record that meets the condition, with all its fields. */
  readonly read: (model: string, domain?: unknown[]) => Promise<Record<string, unknown>>;
  /** The token of a mail that resets a password. */
  readonly resetToken: () => Promise<string | null>;
}

/** How a page is reached with its data: by taps on another page, or else by its name. */
export interface Way {
  readonly from?: PageName;
  /** Selectors; of each the first that can be seen is tapped. */
  readonly taps?: readonly string[];
  /** The taps lead there only with the server: after that the page is opened with what they had handed it. */
  readonly tapsNeedServer?: true;
  readonly as?: Opening;
  readonly params?: Record<string, unknown> | ((demo: Demo) => Promise<object>);
  /** Who has something to see there and on the pages behind it, if not Lucía. */
  readonly user?: string;
  /** What there is to see of a page that holds the others. */
  readonly frame?: string;
}

const button = (name: string) => `role=button[name="${name}"]`;
const saying = (words: string) => `role=button[name=/${words}/i]`;
const segment = (name: string) => `ion-segment-button:has(:text("${name}"), [aria-label="${name}"])`;
const data =
  (model: string, domain?: unknown[]) =>
  async ({ read }: Demo) => ({ data: await read(model, domain) });

const ROW = 'app-list-row [role=button]';
const CARD = '.card .plain';
const EDIT = button('Editar');
const CLIENT = 'cliente@example.com';
const DRAFT = [['state', '=', 'draft']];
const userWithCompanies = async ({ read }: Demo) => {
  const company = await read('res.company');
  return { data: { company_id: company.id, companys: [[company.id, company.name]] } };
};

// prettier-ignore
export const WAYS: Record<PageName, Way> = {
  FootBtnsOptionPage: { as: 'window', params: { buttons: ['EDITBTN', 'COMUN_BTN_OK', 'COMUN_BTN_CLOSE', 'COMUN_BTN_CANCEL'].map((text) => ({ text })) } },
  UserEditPage: { as: 'window', params: userWithCompanies },
  LoginPage: { as: 'pushOverAll' },
  SignupPage: { as: 'pushOverAll' },
  ResetPasswordPage: { as: 'pushOverAll', params: async ({ resetToken }) => ({ token: await resetToken() }) },
  MenuPage: { frame: 'ion-menu', from: 'HomePage', taps: ['app-menu-button'] },
  TabsPage: { frame: 'ion-tab-bar' },
  TermPage: { as: 'pushOverAll' },
  InfoPage: { as: 'pushOverAll' },
  ConfigPage: { as: 'pushOverAll' },
  AdsPage: { as: 'window', params: { adsData: { id: 1, display_name: 'Seguros del Valle', url: 'https://example.com' } } },
  MutiInstancePage: {},
  AddInstancesPage: { as: 'window' },
  AddNewMessagePage: { as: 'window', params: async ({ read }) => ({ data: await read('crm.lead'), model: 'crm.lead' }) },
  BrenkSelectorPage: { params: { model: 'res.country', res: 'country' } },
  HomePage: {},
  SearchPage: { params: { search: 'an' } },
  QrScanPage: { as: 'pushOverAll' },
  CrmOpportunityPage: {},
  CrmOpportunityViewPage: { from: 'CrmOpportunityPage', taps: [ROW] },
  LawfirmsPage: {},
  NotaryOfficePage: {},
  TranslationCompanyPage: {},
  LawyersPage: {},
  NotaryPage: {},
  TranslatorPage: {},
  ServicesPage: {},
  LawfirmViewPage: { from: 'LawfirmsPage', taps: [CARD] },
  LawyerViewPage: { from: 'LawyersPage', taps: [CARD] },
  ServiceViewPage: { from: 'ServicesPage', taps: [CARD] },
  ContactInformationLawfirmPage: { from: 'LawfirmViewPage', taps: [button('Contactar')] },
  ContactInformationLawyerPage: { from: 'LawyerViewPage', taps: [button('Contactar')] },
  ContactInformationPage: { from: 'ServiceViewPage', taps: [saying('Contactar')] },
  ContactOfferPage: { from: 'MyNetworkOrdersOfferViewPage', taps: [button('Negociar la oferta')] },
  MapsViewPage: { from: 'LawfirmViewPage', taps: [button('Mapa')] },
  CrmEditPage: { from: 'CrmViewPage', taps: [EDIT], tapsNeedServer: true },
  CrmLeadPage: {},
  CrmLeadViewPage: { from: 'CrmLeadPage', taps: [ROW] },
  ErpDashboardPage: {},
  CrmModuleDashboardPage: {},
  ClientPage: {},
  ClientViewPage: { from: 'ClientPage', taps: [ROW] },
  ListFilterPage: { from: 'LawyersPage', taps: [button('Filtrar')] },
  CrmPage: {},
  CrmViewPage: { from: 'CrmPage', taps: [ROW] },
  MeetingPage: { params: { client: 'a' } },
  ActivityPage: { params: async ({ read }) => ({ data: (await read('crm.lead', [['type', '=', 'opportunity']])).id }) },
  CrmSocialPage: {},
  AttachmentPageOpportunity: { as: 'window', params: data('crm.lead') },
  SelectorProductPage: { params: { model: 'product.product', res: 'product' } },
  SelectorClientPage: { params: { model: 'res.partner', res: 'client' } },
  Tab1Page: {},
  WallCommentPage: { from: 'Tab1Page', taps: [saying('comentario')] },
  WallItemOptionPage: { from: 'Tab1Page', taps: [saying('Opciones')] },
  WallOptionsReportPage: { as: 'window', params: { dataid: 1 } },
  WallPublishPage: { params: async ({ read }) => ({ user: await read('res.users') }) },
  WallWhatdoyouwantPage: {},
  MyNetworkOrdersOfferViewPage: { from: 'MyNetworkOrdersViewPage', taps: [saying('Referencia')], tapsNeedServer: true },
  MyaccountPage: { user: CLIENT },
  MyProceduresPage: { user: CLIENT },
  MyQuotesPage: { user: CLIENT },
  MyQuotesViewPage: { from: 'MyQuotesPage', taps: [ROW], tapsNeedServer: true },
  MyOrdersPage: { user: CLIENT },
  MyOrdersViewPage: { from: 'MyOrdersPage', taps: [ROW], tapsNeedServer: true },
  MyOffersPage: { user: CLIENT },
  MyOffersViewPage: { from: 'MyOffersPage', taps: [ROW], tapsNeedServer: true },
  MyInvoicesPage: { user: CLIENT },
  MyInvoicesViewPage: { from: 'MyInvoicesPage', taps: [ROW], tapsNeedServer: true },
  MyLeadsPage: { user: CLIENT },
  MyLeadsViewPage: { from: 'MyLeadsPage', taps: [ROW], tapsNeedServer: true },
  MyOpportunitiesPage: { user: CLIENT },
  MyOpportunitiesViewPage: { from: 'MyOpportunitiesPage', taps: [ROW], tapsNeedServer: true },
  ChannelAddMembersPage: { as: 'window', params: data('mail.channel', [['channel_type', '=', 'channel']]) },
  ChannelCreateModalPage: { as: 'window' },
  CommunicationMessengerChatPage: { from: 'CommunicationMessengerPage', taps: ['app-chat-row'], tapsNeedServer: true },
  CommunicationMessengerPage: {},
  CommunicationNotificationPage: {},
  MessagePage: { from: 'MessengePage', taps: [segment('Chats'), 'app-chat-row'], tapsNeedServer: true },
  MessageViewPage: { from: 'MessagePage', taps: ['.bubble button'], tapsNeedServer: true },
  MessengePage: {},
  NotificationPage: {},
  MyNetworkOrdersPage: { user: CLIENT },
  MyNetworkOrdersAddPage: { user: CLIENT },
  MyNetworkOrdersViewPage: { from: 'MyNetworkOrdersPage', taps: [saying('comprar una vivienda')], tapsNeedServer: true },
  CrmOrdersnetworkPage: {},
  CrmOrdersnetworkViewPage: { from: 'CrmOrdersnetworkPage', taps: [ROW] },
  CrmOrdersnetworkOfferEditPage: { params: async ({ read }) => ({ sale: await read('sale.order', DRAFT) }) },
  Tab3Page: {},
  MyProfilePage: {},
  MyProfileEditPage: { from: 'MyProfilePage', taps: [EDIT], tapsNeedServer: true },
  MyEventsPage: {},
  MyEventsViewPage: { from: 'MyEventsPage', taps: [segment('Eventos'), saying('Taller')] },
  OrvaneCommunityPage: {},
  CommunityViewPage: { from: 'OrvaneCommunityPage', taps: [CARD] },
  OrvaneCommunitySelectPage: { from: 'Tab3Page', taps: [segment('Siguiendo'), EDIT] },
  OrvaneCommunityShareSocialMenuPage: { from: 'LawyerViewPage', taps: [button('Compartir')] },
  CommunityShareSocialMenuPage: { as: 'window', params: async ({ read }) => ({ data: await read('res.partner'), model: 'res.partner' }) },
  CommunityShareSocialMenuCommentPage: {},
  OrvaneCommunityShareSocialMenuCommentPage: {},
  EventEditPage: { from: 'EventViewPage', taps: [EDIT], tapsNeedServer: true },
  EventPage: {},
  EventViewPage: { from: 'EventPage', taps: [ROW] },
  MyPlansPage: {},
  MyPlansListPage: {},
  MyPlansSubscriptionPage: { from: 'MyPlansListPage', taps: [saying('Plan Profesional')], tapsNeedServer: true },
  MyPlansSubscriptionFormPage: { params: { plan: { id: 1 }, info: { type_days: 30 } } },
  MyPaymentPage: { params: { data: { id: 1, name: 'Constitución de compañía', website_price: 450 } } },
  QuotationsPage: {},
  QuotationsViewPage: { from: 'QuotationsPage', taps: [ROW] },
  QuotationsEditPage: { from: 'QuotationsViewPage', taps: [EDIT] },
  QuotationsRenegotiatePage: { params: data('sale.order', DRAFT) },
  SalesOrdersPage: {},
  SalesOrdersViewPage: { from: 'SalesOrdersPage', taps: [ROW] },
  ContractPage: {},
  ContractViewPage: { from: 'ContractPage', taps: [ROW] },
  ContractEditPage: { from: 'ContractViewPage', taps: [EDIT], tapsNeedServer: true },
  InvoicePage: {},
  InvoiceViewPage: { from: 'InvoicePage', taps: [ROW] },
  InvoiceEditPage: { from: 'InvoiceViewPage', taps: [EDIT], tapsNeedServer: true },
  AccountingDashboardPage: {},
  AccountingPurchasesDashboardPage: {},
  AccountingSalesDashboardPage: {},
  BalanceSheetViewPage: {},
  FinancialReportDashboardPage: {},
  FinancialReportsViewPage: {},
  GeneralLedgerViewPage: {},
  InvoicesPage: {},
  InvoicesViewPage: { from: 'InvoicesPage', taps: [ROW] },
  JournalEntriesPage: {},
  JournalEntriesViewPage: { from: 'JournalEntriesPage', taps: [ROW] },
  PaymentEditPage: { params: data('account.payment', DRAFT) },
  PaymentPage: {},
  PaymentViewPage: { from: 'PaymentPage', taps: [ROW] },
  ProfitAndLossViewPage: {},
  TrialBalanceViewPage: {},
  PurchasesDashboardPage: {},
  QuotationsPurchasesPage: {},
  QuotationsPurchasesViewPage: { from: 'QuotationsPurchasesPage', taps: [ROW] },
  QuotationsPurchasesEditPage: { from: 'QuotationsPurchasesViewPage', taps: [EDIT] },
  OrdersPurchasesPage: {},
  OrdersPurchasesViewPage: { from: 'OrdersPurchasesPage', taps: [ROW] },
  OrdersPurchasesEditPage: {},
  PurchaseRequisitionPage: {},
  PurchaseRequisitionViewPage: { from: 'PurchaseRequisitionPage', taps: [ROW] },
  ProductPage: {},
  ProductViewPage: { from: 'ProductPage', taps: [ROW] },
  AllTransfersPage: {},
  DeliveryOrdersPage: {},
  InventoryValuationViewPage: { from: 'InventoryValuationPage', taps: [ROW] },
  InventoryValuationPage: {},
  InventoryViewPage: { from: 'ReceiptsPage', taps: [ROW] },
  InventoryPage: {},
  ReceiptsPage: {},
  StockMovesViewPage: { from: 'StockMovesPage', taps: [ROW] },
  StockMovesPage: {},
  ApprovalAttachmentPage: { as: 'window', params: data('flow.subscription') },
  ApprovalDashboardPage: {},
  ApprovalEditPage: {},
  ApprovalRequestEditPage: { from: 'ApprovalRequestViewPage', taps: [EDIT], tapsNeedServer: true },
  ApprovalRequestViewPage: { from: 'ApprovalRequestPage', taps: [ROW] },
  ApprovalRequestPage: {},
  ApprovalViewPage: { from: 'ApprovalPage', taps: [ROW] },
  ApprovalPage: {},
  HelpdeskDashboardPage: {},
  HelpdeskEditPage: { from: 'TicketPage', taps: [EDIT], tapsNeedServer: true },
  HelpdeskPage: {},
  TicketEditPage: { from: 'TicketViewPage', taps: [EDIT], tapsNeedServer: true },
  TicketPage: { from: 'HelpdeskPage', taps: [ROW] },
  TicketViewPage: { from: 'TicketPage', taps: [ROW] },
  AttachmentPage: { as: 'window', params: data('project.task') },
  ProjectEditPage: { from: 'TaskPage', taps: [EDIT], tapsNeedServer: true },
  ProjectPage: {},
  TaskChangeStatePage: { as: 'window', params: data('project.task') },
  TaskEditPage: { from: 'TaskViewPage', taps: [EDIT], tapsNeedServer: true },
  TaskPage: { from: 'ProjectPage', taps: [ROW] },
  TaskReassignPage: { as: 'window', params: data('project.task') },
  TaskViewPage: { from: 'TaskPage', taps: [ROW] },
};
