/** A path on the server. The stored address may end in a slash, and Odoo knows no path that begins with two. */
export const serverAddress = (server: string, path: string): string =>
  `${server.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`;
