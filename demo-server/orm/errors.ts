/** A refusal in the words and the form of the server that this one stands for. */
export class OdooError extends Error {
  readonly type: string;
  readonly kind: string;
  readonly code: number;
  readonly title: string;

  constructor(type: string, message: string, kind = 'internal_error', code = 200, title = 'Odoo Server Error') {
    super(message);
    this.type = type;
    this.kind = kind;
    this.code = code;
    this.title = title;
  }
}

const ACCESS = ['odoo.exceptions.AccessError', 'access_error'] as const;
const kind = (type: string, name: string) => (message: string) => new OdooError(type, message, name);

export const refuse = {
  access: kind(...ACCESS),
  /** a closed record or field; which one, the server does not say */
  closed: (model: string, mode: string) =>
    kind(...ACCESS)(
      `The requested operation cannot be completed due to security restrictions. Please contact your system administrator.\n\n(Document type: ${model}, Operation: ${mode})`,
    ),
  user: kind('odoo.exceptions.UserError', 'user_error'),
  validation: kind('odoo.exceptions.ValidationError', 'validation_error'),
  missing: kind('odoo.exceptions.MissingError', 'missing_error'),
  value: kind('exceptions.ValueError', 'internal_error'),
  key: kind('exceptions.KeyError', 'internal_error'),
  type: kind('exceptions.TypeError', 'internal_error'),
  assertion: kind('exceptions.AssertionError', 'internal_error'),
  /** a value that gets as far as the data base */
  database: kind('psycopg2.DataError', 'internal_error'),
  attribute: kind('exceptions.AttributeError', 'internal_error'),
  notFound: () => new OdooError('werkzeug.exceptions.NotFound', '404: Not Found'),
  expired: () =>
    new OdooError(
      'odoo.http.SessionExpiredException',
      'Session expired',
      'internal_error',
      100,
      'Odoo Session Expired',
    ),
};
