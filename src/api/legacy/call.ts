import { App } from '@/core/app';
import { Deferred, type DeferredResult } from '@/core/deferred';
import { we } from '@/core/device';
import { Emitter } from '@/core/emitter';
import { FlagMgr } from '@/core/flags';
import { reach } from '@/core/registry';
import { wait } from '@/core/util/common';
import { bridge } from '@/native/bridge';
import { appInfo, isChange } from '../app-info';
import { loadErrorMgr } from '../call-context';
import { isTokenRefusal, noteSender } from '../ended-session';
import { type ApiErrorRecord, isWebPage } from '../errors';
import { parseReply } from '../parse-reply';
import { isSignOutError, performLogout } from './sign-out';

/** How a call is sent. `call` writes its defaults into the caller's record. */
export interface LegacyCallOptions {
  type?: string;
  apiPath?: string;
  baseURL?: string;
  /** The base is a whole address: nothing is put between it and the path. */
  absoluteURL?: boolean;
  contentType?: string;
  headers?: Record<string, unknown>;
  apiMethodName?: string;
  method?: string;
  /** False keeps the reply of a discovery from being applied as the session. */
  sessionProcessing?: boolean;
}

/** A record of names to values, a list (as JSON), form data, or ready-encoded text. */
export type ApiParams = object | string;

/** What an operation answers: `done`, `fail`, `await`, and `abort` while it runs. */
export type ApiResult<Reply = unknown> = DeferredResult<
  [reply: Reply, params?: ApiParams, options?: LegacyCallOptions],
  [error: ApiErrorRecord | null, ...context: unknown[]]
>;

type RawResult = Deferred<
  [unknown, ApiParams, LegacyCallOptions],
  [ApiErrorRecord | null, ApiParams, LegacyCallOptions]
>;

/** A result that is settled before anything was sent. */
export const resolvedWith = <Reply>(reply: Reply): ApiResult<Reply> =>
  new Deferred<[Reply], [ApiErrorRecord | null]>().resolve(reply);
export const rejected = <Reply>(
  error: ApiErrorRecord | null = null,
  ...context: unknown[]
): ApiResult<Reply> =>
  new Deferred<[Reply], [ApiErrorRecord | null, ...unknown[]]>().reject(error, ...context);

/** The events of `we.api`: a method's name followed by ":afterCall" for each of its successful replies. */
export const apiEvents = new Emitter();

const FORM = 'application/x-www-form-urlencoded; charset=UTF-8';
export const JSON_BODY = 'application/json; charset=UTF-8';

/** Sends one request to the platform and settles with the parsed reply or the error record. */
export function call<Reply = unknown>(
  method: string,
  params: ApiParams | null = {},
  options: LegacyCallOptions = {},
): ApiResult<Reply> {
  const data = (params ?? {}) as ApiParams;
  options.type ||= 'POST';
  options.apiPath ??= 'api/';
  options.baseURL ??= App.apiBaseUrl;
  options.absoluteURL ??= false;
  options.method = method;
  options.apiMethodName ||= method;

  const address = addressOf(data, options);
  if (App.isInPublicSimulationMode && options.apiPath === 'auth/' && method !== 'discover')
    return rejected({ type: 'callNotAllowedInPublicMode' }, data, options);

  const request = new XMLHttpRequest();
  const result: RawResult = new Deferred();
  let isAborted = false;
  let isRepeated = false;
  const mayRepeat = noteSender();
  const { type } = options;
  const send = () => {
    request.open(type, address);
    request.withCredentials = true;
    for (const [name, value] of headersOf(data, options)) request.setRequestHeader(name, value);
    request.send(bodyOf(data, options));
  };
  request.onloadend = async () => {
    const refusal = request.status >= 400 ? readReply(request.responseText) : null;
    // On a poor line single replies get lost.
    const isLost = request.status === 0 && type === 'GET' && bridge.getNetworkStatus().connected;
    const isToRepeat = !isRepeated && (isLost || (isTokenRefusal(refusal) && (await mayRepeat(refusal))));
    // Safari never sends what is sent while it still tells of the failure.
    if (isToRepeat) await wait(0);
    if (isToRepeat && !isAborted) {
      isRepeated = true;
      send();
    } else settle(result, request, data, options, isAborted);
  };
  try {
    send();
  } catch {
    return rejected({ type: 'req-blocked' }, data, options);
  }
  result.abort = () => {
    isAborted = true;
    request.abort();
  };
  return result.then(null, (error) => askErrorManager(error, data, options)) as ApiResult<Reply>;
}

/** Stops a running call; callers write the answer back into the field that held it. */
export function abortCall(running?: { abort?: () => void } | null): null {
  running?.abort?.();
  return null;
}

/** The text of the `Corvantel-App` header, as the sign-in forms post it. */
export const getAppInfo = (): string => appInfo(we.platform);

function addressOf(params: ApiParams, options: LegacyCallOptions): string {
  const { baseURL = '', absoluteURL, apiPath, apiMethodName, type } = options;
  const base = absoluteURL || baseURL.endsWith('/') ? baseURL : `${baseURL}/`;
  let address = base + apiPath + apiMethodName;
  const record = typeof params === 'object' ? (params as Record<string, unknown>) : {};
  if (!reach('we.authMgr').hasUser() && App.hasPublicArea && record.skipToken !== true) {
    if (type === 'GET' && isRecord(params)) params.token = App.publicAreaToken;
    else address = withQuery(address, `token=${encodeURIComponent(App.publicAreaToken ?? '')}`);
  }
  delete record.skipToken;
  return type === 'GET' && !(params instanceof FormData) ? withQuery(address, encode(params)) : address;
}

function headersOf(params: ApiParams, options: LegacyCallOptions): Headers {
  const session = reach('we.authMgr');
  const isForm = params instanceof FormData;
  const forced = session.getForcePublicArea() ? '; force_public_area=true;' : '';
  const values: Record<string, unknown> = {
    'X-Corvantel-App-Version': App.version,
    'Corvantel-App': getAppInfo() + forced,
    'Corvantel-Session': session.getE2ESessionID() ?? (isRecord(params) ? params.e2eSessionID : undefined),
    'X-Csrf-Token': isChange(options.type ?? '') ? session.getCsrfToken() : null,
    'X-Request-Id': FlagMgr.has('FRONTEND_SETS_REQUEST_ID') ? session.createRequestId() : null,
    'Content-Type': options.type === 'GET' || isForm ? null : options.contentType || FORM,
    // A caller may also take one of these away, with null.
    ...options.headers,
  };
  const headers = new Headers();
  for (const [name, value] of Object.entries(values)) if (typeof value === 'string') headers.set(name, value);
  return headers;
}

function bodyOf(params: ApiParams, options: LegacyCallOptions): XMLHttpRequestBodyInit | null {
  if (options.type === 'GET') return null;
  if (params instanceof FormData) return params;
  return options.contentType?.startsWith('application/json') ? JSON.stringify(params) : encode(params);
}

/** Names stay as written, values are percent-encoded; a list gives one pair for each of its elements. */
function encode(params: ApiParams): string {
  if (typeof params === 'string') return params;
  return Object.entries(params)
    .flatMap(([name, value]) => [value].flat().map((element) => [name, element]))
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&');
}

export function withQuery(address: string, query: string): string {
  if (!query) return address;
  return `${address}${address.includes('?') ? '&' : '?'}${query}`;
}

function isRecord(params: ApiParams): params is Record<string, unknown> {
  return typeof params === 'object' && !Array.isArray(params) && !(params instanceof FormData);
}

function settle(
  result: RawResult,
  request: XMLHttpRequest,
  params: ApiParams,
  options: LegacyCallOptions,
  isAborted: boolean,
): void {
  const reply = readReply(request.responseText);
  const isAnswered = request.status >= 200 && request.status <= 204;
  if (isAnswered && !isWebPage(request.responseText)) {
    apiEvents.emitAsync(`${options.apiMethodName}:afterCall`, reply, params, options);
    result.resolve(reply, params, options);
    return;
  }
  const error = (reply || { type: errorKind(request.status, isAborted) }) as ApiErrorRecord;
  if (!reach('we.authMgr').hasUser() || !isSignOutError(error)) {
    result.reject(error, params, options);
    return;
  }
  performLogout(false, error);
  result.reject(null, params, options);
}

/** Null for a reply without content, the empty text for one that is not JSON. */
function readReply(text: string): unknown {
  if (!text) return null;
  try {
    return parseReply(text) || null;
  } catch {
    return '';
  }
}

function errorKind(status: number, isAborted: boolean): string {
  if (status === 403) return 'req-abort-cf-challenged';
  if (status !== 0) return 'unknown-error';
  if (isAborted) return 'req-abort-by-user';
  if (!bridge.getNetworkStatus().connected) return 'req-abort-bad-connection';
  return App.isMobile ? 'req-abort-cf-challenged' : 'req-abort-server-down';
}

/** The error manager may ask the user and repeat the call; a lost connection is no matter for it. */
function askErrorManager(error: ApiErrorRecord | null, params: ApiParams, options: LegacyCallOptions) {
  if (error?.type === 'req-abort-bad-connection') return rejected(error);
  return loadErrorMgr().then((errorMgr) =>
    errorMgr ? errorMgr.handleError(error, { callParams: options, callOpts: params }) : rejected(error),
  );
}
