/** The error member of a JSON-RPC reply. Everything in it may be missing. */
export interface OdooError {
  code?: number;
  message?: string;
  /** The fault's type, when the server puts it before the fault's text. */
  type?: string;
  data?: {
    name?: string;
    message?: string;
    debug?: string;
    exception_type?: string;
    fault_code?: string;
    arguments?: unknown[];
  } | null;
}

/** The server answered with an error, or refused the sign-in. */
export class ServerFailure extends Error {
  constructor(
    readonly title: string,
    message: string,
    /** All that the server said. */
    readonly fullTrace: unknown,
  ) {
    super(message);
  }
}

/** No usable answer came. */
export class NoAnswer extends Error {
  /** The request was a write, and has left the phone. */
  writeSent = false;
}

/** No reply came within the time given. */
export class TimeoutFailure extends NoAnswer {
  constructor() {
    super('Timeout has occurred');
  }
}

/** The server was out of reach (status 0) or gave no usable reply. */
export class HttpFailure extends NoAnswer {
  constructor(
    readonly url: string,
    readonly status: number,
    readonly statusText: string,
    what = `${status} ${statusText}`,
  ) {
    super(`Http failure response for ${url}: ${what}`);
  }
}

/** The app itself ends the work. The message is the key of a text for the user. */
export class AppFailure extends Error {}

/** The user has left something out, and is told what: nothing has failed. */
export class MissingEntry extends AppFailure {}

/** Somebody was quicker: nothing has failed and nothing was done, the user is to look first. */
export class ChangedMeanwhile extends AppFailure {}

/** User name and password were refused. */
export function isWrongLogin(failure: unknown): boolean {
  return failure instanceof ServerFailure && failure.title === 'wrong_login';
}

/** The session is over, and could not be renewed. */
export function isSessionOver(failure: unknown): boolean {
  return failure instanceof ServerFailure && failure.title === 'session_expired';
}

/** The server is there but broken. Newer HTTP versions send no status text, so the number counts. */
export function isServerError(failure: unknown): boolean {
  return failure instanceof HttpFailure && failure.status === 500;
}

/** The request holds more than the server, or what stands before it, takes: no try will change that. */
export function isTooLarge(failure: unknown): boolean {
  return failure instanceof HttpFailure && failure.status === 413;
}

/** The user has no right to what was asked for. */
export function isRightMissing(failure: unknown): boolean {
  return (failure as { fullTrace?: OdooError } | null | undefined)?.fullTrace?.data?.exception_type === 'access_error';
}

/** The server, or what stands before it, has answered with an error. An ended session is none: what failed is the new sign-in. */
export function isServersOwn(failure: unknown): boolean {
  if (failure instanceof HttpFailure) return failure.status >= 400 && failure.status !== 401;
  return failure instanceof ServerFailure && failure.title !== 'session_expired';
}

/** The request got no usable answer: the same request may succeed later. */
export function isUnreachable(failure: unknown): failure is NoAnswer {
  return failure instanceof NoAnswer;
}

/** The server no longer knows the session that the request named. */
export function isSessionEnd({ code, message, data }: OdooError): boolean {
  return (
    (code === 100 && message === 'Odoo Session Expired') ||
    (code === 300 && message === 'OpenERP WebClient Error' && !!data?.debug?.includes('SessionExpiredException'))
  );
}

/**
 * The server may have done the work all the same: it took too long, broke down, or its reply was lost or unreadable.
 * No connection at all looks like one that broke, so ask first whether the server is there.
 */
export function mayHaveArrived(failure: unknown): boolean {
  if (!(failure instanceof HttpFailure)) return failure instanceof TimeoutFailure;
  return failure.status >= 500 || failure.status === 200 || failure.status === 0;
}

/** A write whose answer was lost: doing it again may do it twice, so the user is told to look first. */
export function mayHaveBeenWritten(failure: unknown): boolean {
  return isUnreachable(failure) && failure.writeSent && mayHaveArrived(failure);
}

/** What a failure has to say to the user: a text, the key of one, or nothing. */
export function failureText(failure: unknown): string {
  if (failure instanceof AppFailure) return failure.message;
  if (isTooLarge(failure)) return 'COMUN_FILE_TOO_LARGE';
  const { fullTrace } = (failure ?? {}) as { fullTrace?: unknown };
  return serverText(fullTrace ?? failure ?? {});
}

/** Errors that are written for the user. Their message lists all their arguments, and so ends in a line "None". */
const FOR_THE_USER = ['user_error', 'validation_error', 'access_error', 'missing_error'];

function serverText({ data }: OdooError): string {
  const clean = FOR_THE_USER.includes(data?.exception_type ?? '') && data?.arguments?.[0];
  return [clean, data?.message].find((text) => typeof text === 'string') ?? '';
}

/** Reads the error member of a reply. */
export function serverFailure(error: OdooError): ServerFailure {
  const { code, message = '' } = error;
  const data = error.data ?? {};
  const odooError = message === 'Odoo Server Error';
  const debug = data.debug ?? '';

  if (code === 200 && odooError && data.name === 'werkzeug.exceptions.NotFound') {
    return new ServerFailure('page_not_found', 'HTTP Error', error);
  }
  if (isSessionEnd(error)) return new ServerFailure('session_expired', '', error);
  if (odooError && /FATAL: {2}database ".+" does not exist/.test(data.message ?? '')) {
    return new ServerFailure('database_not_found', data.message ?? '', error);
  }
  if (/^(openerp|odoo)\.exceptions\.AccessError$/.test(data.name ?? '')) {
    return new ServerFailure('AccessError', serverText(error), error);
  }

  const [firstLine = ''] = String(data.fault_code ?? '').split('\n');
  const end = firstLine.indexOf(' -- ');
  if (end >= 0) {
    error.type = firstLine.slice(0, end);
    data.fault_code = String(data.fault_code).slice(end + 4);
  }
  const [title, text] = code === 200 && error.type ? [error.type, data.fault_code] : [message, debug];
  return new ServerFailure(title, (text ?? '').replace(/\r?\n/g, '<br />'), error);
}
