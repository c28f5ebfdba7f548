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
