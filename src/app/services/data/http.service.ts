import { Injectable, inject } from '@angular/core';
import { build } from '../../model/build-settings';
import { LocalService } from '../local.service';

const PREFIX = 'api/v1/';
const TIME_OUT = 40_000;

/** Paths below the root of the backend; whether they carry the token. All others lie under `api/v1/` and do. */
const ROOT_PATHS: Record<string, boolean> = {
  'user/authenticate_v2': false,
  'user/authenticate/forgot_password': false,
  'user/authenticate/reset_password': false,
  'user/authenticate/register': false,
  'user/authenticate/registerv2': false,
  'user/authenticate/request_registration': false,
  'user/authenticate/checkUser_exists': false,
  'user/authenticate/partner_login/validate': false,
  'user/authenticate/partner_login_password': false,
  'user/authenticate/partner_login_type_check': false,
  'user/authenticate/partner_login': false,
  'user/authenticate/partner_login/resend_otp': false,
  'user/authenticate/google': false,
  'user/authenticate/forgot_otp': false,
  'user/authenticate/resend_otp': false,
  'oauth/code/jwt': true,
  'log/stack': false,
  'oauth/truecaller': false,
};

/** Where a path below `api/v1/` lies, for what the phone fetches by itself. */
export const urlOf = (path: string) => build.BASE_URL + PREFIX + path;

/** What a failed request hands over. */
export interface RequestFailure {
  /** 0 when no answer came. */
  status: number;
  /** The answer's body, as text if it isn't JSON; empty without an answer. */
  error: unknown;
  /** The same body as JSON text; absent when there is none to read. */
  _body?: string;
  headers?: Headers;
}

export const NO_ANSWER: RequestFailure = { status: 0, error: {} };

/** The one client of the backend: where a request goes, what it carries, and one form for every failure. */
@Injectable({ providedIn: 'root' })
export class HttpService {
  private readonly local = inject(LocalService);
  /** When a request was answered last. */
  answeredAt = -Infinity;

  getMe = (path: string) => this.send('GET', path);
  postMe = (path: string, body?: unknown) => this.send('POST', path, body);
  putMe = (path: string, body?: unknown) => this.send('PUT', path, body);

  getExceptUrl = () => Object.keys(ROOT_PATHS);

  /** Whether the backend can be reached; the app's internet status follows. What was answered meanwhile says more. */
  async testInternet(): Promise<'online' | 'offline'> {
    const start = performance.now();
    const status = await fetch(`${build.BASE_URL}ping`, { signal: AbortSignal.timeout(TIME_OUT) }).then(
      ({ ok }) => (ok ? 'online' : 'offline'),
      () => 'offline' as const,
    );
    if (status === 'offline' && this.answeredAt > start) return this.local.getInternetStatus() ?? 'online';
    if (status === 'online') this.answeredAt = performance.now();
    this.local.setInternetStatus(status);
    return status;
  }

  getMeta = () =>
    answerOf(fetch(`${build.BASE_URL}ping/meta?partner=${build.partner_meta?.partner_id ?? ''}`));

  private send(method: string, path: string, body?: unknown): Promise<unknown> {
    const root = [path, path.split('?')[0]].find((candidate) => candidate in ROOT_PATHS);
    const headers: Record<string, string> = { 'Content-Type': 'application/json' };
    if (!root || ROOT_PATHS[root]) headers['Authorization'] = `Bearer ${this.local.getToken()}`;
    const answer = answerOf(
      fetch(root ? build.BASE_URL + path : urlOf(path), {
        method,
        headers,
        body: body === undefined ? undefined : JSON.stringify(body),
        signal: AbortSignal.timeout(TIME_OUT),
      }),
    );
    const hear = () => void (this.answeredAt = performance.now());
    void answer.then(hear, ({ status }: RequestFailure) => status && hear());
    return answer;
  }
}

async function answerOf(request: Promise<Response>): Promise<unknown> {
  let response: Response;
  let text: string;
  try {
    response = await request;
    text = await response.text();
  } catch {
    throw NO_ANSWER;
  }
  const body = parse(text);
  if (response.ok && body !== undefined) return body;
  throw {
    status: response.status,
    error: body ?? text,
    _body: body ? JSON.stringify(body) : undefined,
    headers: response.headers,
  } satisfies RequestFailure;
}

/** An empty answer is an answer: null. Undefined is what can't be read. */
function parse(text: string): unknown {
  try {
    return text ? JSON.parse(text) : null;
  } catch {
    return undefined;
  }
}
