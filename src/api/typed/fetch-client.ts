import { fetchWithRetry } from '@/core/fetch-retry';
import { httpErrorOf, isWebPage } from '../errors';

type QueryValue = string | number | boolean | null | undefined | readonly QueryValue[];
export type QueryRecord = Readonly<Record<string, QueryValue>>;

export type RequestInput = string | URL | Request;

export interface FetchRequestOptions extends RequestInit {
  query?: QueryRecord;
  /** Read by the app's client: false keeps the token of the public area away. */
  usePublicAreaToken?: boolean | null;
}

/** May answer another request to send in place of the prepared one. */
export type BeforeRequestHook = (request: Request, options?: FetchRequestOptions) => unknown;

/** A small HTTP client under one base address. Every reply that is no success becomes an `HTTPError`. */
export class FetchClient {
  beforeRequestHooks: BeforeRequestHook[] = [];

  constructor(public baseURL: string) {}

  addBeforeRequestHook(hook: BeforeRequestHook): () => void {
    // Wrapped, so that a remover takes away its own registration even when a hook was added twice.
    const entry: BeforeRequestHook = (...values) => hook(...values);
    this.beforeRequestHooks.push(entry);
    return () => {
      this.beforeRequestHooks = this.beforeRequestHooks.filter((other) => other !== entry);
    };
  }

  async request(input: RequestInput, options?: FetchRequestOptions): Promise<Response> {
    let request = await this.#prepare(input, options);
    for (const hook of this.beforeRequestHooks) {
      const replacement = await hook(request, options);
      if (replacement instanceof Request) request = replacement;
    }
    const reply = await (request.method === 'GET' ? fetchWithRetry(request) : fetch(request));
    if (reply.ok && !(await holdsWebPage(reply))) return reply;
    throw await httpErrorOf(reply, request);
  }

  async #prepare(input: RequestInput, options: FetchRequestOptions = {}): Promise<Request> {
    const { query, ...settings } = options;
    const prepared = input instanceof Request ? input : null;
    if (!prepared && typeof input !== 'string' && !(input instanceof URL)) {
      throw new TypeError('`input` must be a string, URL, or Request');
    }
    const url = new URL(prepared?.url ?? (input as string | URL), this.baseURL);
    if (query) url.search = mergeQuery(url.searchParams, query);
    return new Request(url, prepared ? await inherit(prepared, settings) : settings);
  }
}

async function holdsWebPage(reply: Response): Promise<boolean> {
  const isMarkup = reply.headers.get('Content-Type')?.startsWith('text/html');
  return Boolean(isMarkup) && isWebPage(await reply.clone().text());
}

/** The query of an address with the entries of a record laid over it; a name keeps its place and one value. */
function mergeQuery(current: URLSearchParams, query: QueryRecord): string {
  const merged = new Map<string, QueryValue>([...current, ...Object.entries(query)]);
  return [...merged].flatMap(([name, value]) => pairs(name, value)).join('&');
}

function pairs(name: string, value: QueryValue): string[] {
  if (value === null || value === undefined) return [];
  if (Array.isArray(value)) return value.flatMap((element: QueryValue) => pairs(name, element));
  return [`${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`];
}

/** What the settings leave open comes from the prepared request. Its body is copied: a stream could not be sent. */
async function inherit(prepared: Request, settings: RequestInit): Promise<RequestInit> {
  const headers = new Headers(prepared.headers);
  new Headers(settings.headers).forEach((value, name) => {
    headers.set(name, value);
  });
  const body = settings.body ?? (await prepared.clone().blob());
  return {
    ...settings,
    method: settings.method ?? prepared.method,
    credentials: settings.credentials ?? prepared.credentials,
    signal: settings.signal ?? prepared.signal,
    headers,
    body: body instanceof Blob && body.size === 0 ? undefined : body,
  };
}
