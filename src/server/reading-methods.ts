const READING = new Set([
  'read',
  'search',
  'search_count',
  'search_read',
  'name_search',
  'name_get',
  'read_group',
  'fields_get',
  'fields_view_get',
  'load_views',
  'has_group',
  'has_groups',
  'message_fetch',
  'channel_fetch_preview',
  'channel_search_to_join',
  'im_search',
  'message_format',
  'message_get_suggested_recipients',
  'xmlid_to_res_id',
]);

/**
 * Model methods that change nothing, so that a stored answer may stand in for the server's.
 * Every other method fails when the server does not answer. So does `default_get`: its answer goes into a create.
 */
export function isReading(method: string): boolean {
  return READING.has(method) || method.startsWith('get_');
}

/** Methods that do no harm when they are asked again either, though only the server's own answer will do. */
const PREPARING = ['default_get', 'onchange', 'channel_get_and_minimize'];

/** The server's own routes that change something; a picture for a post shows nowhere until the post is made. */
const WRITING_ROUTE =
  /^\/(votes|network|subscription|app_upload|website_(mail|wall))\/(?!wall\/app\/attachment)|\/(toggle_follow|fan\/to|publish|signup|reset_password|crm\/(contact|offer)|subscription\/(next|data|confirmation|cancel|payment\/validate)|registration\/confirm)$/;

/** Whether the request is a write: when its answer is lost, nobody on the phone knows whether it was done. */
export function isWriting(path: string, method?: string): boolean {
  return method ? !isReading(method) && !PREPARING.includes(method) : WRITING_ROUTE.test(path);
}
