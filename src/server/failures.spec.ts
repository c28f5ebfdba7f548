import {
  failureText,
  HttpFailure,
  isServerError,
  isUnreachable,
  isWrongLogin,
  serverFailure,
  ServerFailure,
  TimeoutFailure,
  type OdooError,
} from './failures';

const server = 'Odoo Server Error';

describe('serverFailure', () => {
  const cases: [what: string, error: OdooError, title: string, message: string][] = [
    [
      'an unknown route',
      { code: 200, message: server, data: { name: 'werkzeug.exceptions.NotFound' } },
      'page_not_found',
      'HTTP Error',
    ],
    ['an expired session', { code: 100, message: 'Odoo Session Expired' }, 'session_expired', ''],
    [
      'an expired session of an older server',
      { code: 300, message: 'OpenERP WebClient Error', data: { debug: 'x SessionExpiredException y' } },
      'session_expired',
      '',
    ],
    [
      'a missing data base',
      { code: 200, message: server, data: { message: 'FATAL:  database "shop" does not exist\n' } },
      'database_not_found',
      'FATAL:  database "shop" does not exist\n',
    ],
    [
      'a missing right',
      { message: server, data: { name: 'openerp.exceptions.AccessError', message: 'No!' } },
      'AccessError',
      'No!',
    ],
    [
      'a missing right by its newer name',
      { data: { name: 'odoo.exceptions.AccessError', message: 'No!' } },
      'AccessError',
      'No!',
    ],
    [
      'a typed fault',
      { code: 200, message: server, data: { fault_code: 'Warning -- One\nTwo -- 2', debug: 'trace' } },
      'Warning',
      'One<br />Two -- 2',
    ],
    [
      'a typed fault under another code',
      { code: 300, message: 'M', data: { fault_code: 'Warning -- One', debug: 'a\nb' } },
      'M',
      'a<br />b',
    ],
    [
      'a type on the second line',
      { code: 200, message: server, data: { fault_code: 'One\nWarning -- Two', debug: 'trace' } },
      server,
      'trace',
    ],
    ['an error without data', { code: 200, message: server }, server, ''],
    ['an error whose data are null', { code: 200, message: server, data: null }, server, ''],
    ['an empty error', {}, '', ''],
  ];

  it.each(cases)('reads %s', (_, error, title, message) => {
    expect(serverFailure(error)).toMatchObject({ title, message, fullTrace: error });
  });
});

it.each([
  ['validation_error', ['Falta el nombre', null], 'Falta el nombre\nNone', 'Falta el nombre'],
  ['access_error', ['No puedes', null], 'No puedes\nNone', 'No puedes'],
  ['missing_error', ['No existe', null], 'No existe\nNone', 'No existe'],
  ['user_error', ['Sin líneas', ''], 'Sin líneas\n', 'Sin líneas'],
  ['user_error', [7], 'Sin líneas', 'Sin líneas'],
  ['internal_error', ['a', 'b'], 'a: b', 'a: b'],
])('shows the clean text of a %s', (exception_type, given, message, shown) => {
  expect(failureText(serverFailure({ data: { exception_type, arguments: given, message } }))).toBe(shown);
});

it('tells what went wrong', () => {
  const kinds = (failure: unknown) => [isWrongLogin(failure), isServerError(failure), isUnreachable(failure)];
  expect(kinds(new ServerFailure('wrong_login', '', {}))).toEqual([true, false, false]);
  expect(kinds(new ServerFailure('ValidationError', 'Timeout has occurred', {}))).toEqual([false, false, false]);
  expect(kinds(new HttpFailure('/', 500, ''))).toEqual([false, true, true]);
  expect(kinds(new HttpFailure('/', 404, 'Not Found'))).toEqual([false, false, true]);
  expect(kinds(new TimeoutFailure())).toEqual([false, false, true]);
  expect(kinds(undefined)).toEqual([false, false, false]);
});
