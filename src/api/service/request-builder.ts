import { getAdapterStore, ObservableStore } from '@/core/adapters';
import { isFileHandle, isRuntimeFormData, type RuntimeRequest } from '@/native/files';
import { setAppHeaders } from '../app-info';

export type QueryParams = Readonly<Record<string, unknown>>;

export interface ServiceRequest {
  method: string;
  /** A path below the builder's base address, or an absolute address in its place. */
  baseUrl?: string;
  /** Follows the base directly, so it begins with "/". */
  endpoint?: string;
  queryParams?: QueryParams;
  /** Sent as JSON, unless it is form data or a file. */
  body?: unknown;
  headers?: HeadersInit;
  signal?: AbortSignal;
}

/** Read anew for every request, so that members may be getters. All but the address belong to the session. */
interface RequestOptions {
  /** The absolute address under which all paths lie. */
  readonly baseUrl: string;
  readonly corvantelApp?: string;
  readonly requestId?: string;
  readonly csrfToken?: string | null;
  readonly publicAreaToken?: string;
  readonly withCredentials?: boolean;
  /** Known to the session's builder; only the older road sends it. */
  readonly xCorvantelAppVersion?: string;
}

/** Turns a call of a REST service into a request. */
export class RequestBuilder {
  readonly version = 2;

  constructor(readonly requestOptions: RequestOptions) {}

  buildRequest(call: ServiceRequest): RuntimeRequest {
    const { method, body, signal } = call;
    const { corvantelApp, requestId, csrfToken, withCredentials } = this.requestOptions;
    const headers = new Headers(call.headers);
    if (corvantelApp) setAppHeaders(headers, method, { corvantelApp, requestId, csrfToken });
    const request: RuntimeRequest = { method, url: this.buildUrl(call), signal, headers };
    if (withCredentials) request.credentials = 'include';
    if (!['POST', 'PUT', 'PATCH'].includes(method.toUpperCase())) return request;
    if (body instanceof FormData || isRuntimeFormData(body) || isFileHandle(body))
      return { ...request, body };
    for (const name of ['Accept', 'Content-Type']) {
      if (!headers.has(name)) headers.set(name, 'application/json');
    }
    return body ? { ...request, body: JSON.stringify(body) } : request;
  }

  buildUrl({ baseUrl, endpoint = '', queryParams = {} }: Omit<ServiceRequest, 'method'>): URL {
    const isPath = baseUrl && /^\/[^/]/.test(baseUrl);
    const base = isPath ? this.requestOptions.baseUrl + baseUrl : baseUrl || this.requestOptions.baseUrl;
    const url = new URL(base + endpoint);
    const { publicAreaToken } = this.requestOptions;
    const parameters = publicAreaToken ? { ...queryParams, token: publicAreaToken } : queryParams;
    for (const name of Object.keys(parameters).sort()) {
      const value = parameters[name];
      if (value === null || value === undefined || value === '') continue;
      for (const element of [value].flat()) url.searchParams.append(name, String(element));
    }
    return url;
  }
}

/** The builder in force. The session puts its own here, which adds the app's headers and tokens. */
const builderStore = getAdapterStore<RequestBuilder>(
  'corvantelApiRequestBuilder',
  () => new ObservableStore<RequestBuilder>(new RequestBuilder({ baseUrl: location.origin })),
);

export const getRequestBuilder = (): RequestBuilder => builderStore.get();
export const setRequestBuilder = (builder: RequestBuilder): void => builderStore.set(builder);
