import type { RequestFailure } from './http.service';

/** Short texts for HTTP statuses: the headings of error alerts. */
export const HTTP_STATUS_TEXTS: Record<number, string> = {
  100: 'Continue',
  101: 'Switching Protocols',
  200: 'OK',
  201: 'Created',
  202: 'Accepted',
  203: 'Non-Authoritative Information',
  204: 'No Content',
  205: 'Reset Content',
  206: 'Partial Content',
  300: 'Multiple Choices',
  301: 'Moved Permanently',
  302: 'Found',
  303: 'See Other',
  304: 'Not Modified',
  305: 'Use Proxy',
  307: 'Temporary Redirect',
  400: 'Bad Request',
  401: 'Unauthorized',
  402: 'Payment Required',
  403: 'Forbidden',
  404: 'Not Found',
  405: 'Method Not Allowed',
  406: 'Not Acceptable',
  407: 'Proxy Authentication Required',
  408: 'Request Timeout',
  409: 'Conflict',
  410: 'Gone',
  411: 'Length Required',
  412: 'Precondition Failed',
  413: 'Request Entity Too Large',
  414: 'Request-URI Too Long',
  415: 'Unsupported Media Type',
  416: 'Requested Range Not Satisfiable',
  417: 'Expectation Failed',
  423: 'Device Locked',
  424: 'Device Unreachable',
  429: 'Unknown Error',
  500: 'Internal Server Error',
  501: 'Not Implemented',
  502: 'Bad Gateway',
  503: 'Service Unavailable',
  504: 'Gateway Timeout',
  505: 'HTTP Version Not Supported',
};

interface FailureTexts {
  head?: string;
  message?: string;
  err?: string;
}

/** What a failure's body says: `head` and `message` as JSON text (a plain text stands in quotes), `err` as it is. */
export function failureTexts({ error }: RequestFailure): FailureTexts {
  const body = error as Record<string, unknown> | null;
  if (!body || typeof body !== 'object') return {};
  const { head, message, err } = body;
  return {
    head: head ? JSON.stringify(head) : undefined,
    message: message ? JSON.stringify(message) : undefined,
    err: err ? String(typeof err === 'object' ? JSON.stringify(err) : err) : undefined,
  };
}

const UNKNOWN = 'Unknown Error Occured';
/** Statuses whose body tells the user something. */
const TOLD_BY_BODY = [400, 404, 409, 423, 424, 429, 500];

/** Heading and text as a failure's body gives them, for whoever shows an alert of their own. */
export function errMessageHelper(failure: RequestFailure, usesHead = true): { head: string; msg: string } {
  const { head, message, err } = failureTexts(failure);
  if (!head && !message && !err && !isReadable(failure)) return { head: 'Sorry!', msg: UNKNOWN };
  return { head: (usesHead && head) || headingOf(failure), msg: message ?? err ?? UNKNOWN };
}

/** Heading and text of the alert for a failed request. */
export function failureAlert(failure: RequestFailure): [header: string, text: string] {
  // A gateway's page has nothing to tell a user.
  if (failure._body && !TOLD_BY_BODY.includes(failure.status)) return [headingOf(failure), failure._body];
  const { head, msg } = errMessageHelper(failure);
  return [head, msg];
}

const headingOf = ({ status }: RequestFailure) => HTTP_STATUS_TEXTS[status] ?? 'Sorry!';
const isReadable = ({ error }: RequestFailure) => typeof error === 'object' && error !== null;
