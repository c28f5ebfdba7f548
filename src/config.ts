/** `npm run phone` writes it into the page, ahead of the app's code. */
const { ORVANE_SERVER_URL } = globalThis as { ORVANE_SERVER_URL?: string };

export const config_appname = 'orvane';
export const config_dbname = 'orvanedb';
/** Sign-out and a company switch empty the local data. */
export const config_cleanData = true;
/** A browser talks to the server that handed out the app; a phone build names its server. */
export const config_inicial_server_url = ORVANE_SERVER_URL ?? `${location.origin}/`;
/** No switch: nothing reads it. Each save says for itself whether it may wait on the phone. */
export const config_offline_saveInfo = true;
/** Send queued writes again after every successful read. */
export const config_offline_autosave: boolean = false;
/** Switch the language of the server's website along with the app's. */
export const config_has_website: boolean = false;
export const config_minimum_allowed_version: string | null = null;

/** Where the tiles of maps come from, such as "https://tiles.example.com/{z}/{x}/{y}.png", and whom to name for them. Without them, places show on a plain ground. */
export const config_map_tiles = '' as string;
export const config_map_attribution = '' as string;
/** A service that finds places by address and back, with Nominatim's requests and replies. */
export const config_geocoder = '' as string;
/** Where what others write under an event's hashtag is looked up: takes it as `q`. */
export const config_hashtag_search = 'https://twitter.com/search';
/** A document with places of our own. */
export const config_kml = '' as string;

export const user_group_sale_salesman_all_leads = 'sales_team.group_sale_salesman_all_leads';
export const user_group_sale_salesman = 'sales_team.group_sale_salesman';
export const user_group_sale_manager = 'sales_team.group_sale_manager';
export const user_group_event_user = 'event.group_event_user';
export const user_group_event_manager = 'event.group_event_manager';
export const user_group_helpdesk_user = 'helpdesk.group_helpdesk_user';
export const user_group_helpdesk_user_your_documents = 'helpdesk.group_helpdesk_user_your_documents';
export const user_group_helpdesk_manager = 'helpdesk.group_helpdesk_manager';
export const user_group_stock_user = 'stock.group_stock_user';
export const user_group_stock_manager = 'stock.group_stock_manager';
export const user_group_project_user = 'project.group_project_user';
export const user_group_project_manager = 'project.group_project_manager';
export const user_group_project_manager_yourdocs = 'multi_project.group_project_manager_yourdocs';
export const user_group_purchase_user = 'project.group_purchase_user';
export const user_group_purchase_manager = 'project.group_purchase_manager';
export const user_group_plans_admin = 'website_subscription_plans.group_plans_admin';
export const group_account_manager = 'account.group_account_manager';
export const group_analytic_accounting = 'analytic.group_analytic_accounting';
export const group_sale_analytic_accounting = 'sale.group_analytic_accounting';
export const group_account_user = 'account.group_account_user';
export const group_account_invoice = 'account.group_account_invoice';

/** The groups asked for the signed-in user, in the order of the request. */
export const user_grups: readonly string[] = [
  user_group_sale_salesman_all_leads,
  user_group_sale_salesman,
  user_group_sale_manager,
  user_group_event_user,
  user_group_event_manager,
  user_group_helpdesk_user,
  user_group_helpdesk_user_your_documents,
  user_group_helpdesk_manager,
  user_group_stock_user,
  user_group_stock_manager,
  user_group_project_user,
  user_group_project_manager,
  user_group_project_manager_yourdocs,
  user_group_purchase_user,
  user_group_purchase_manager,
  user_group_plans_admin,
  group_account_manager,
  group_analytic_accounting,
  group_sale_analytic_accounting,
  group_account_user,
  group_account_invoice,
];
