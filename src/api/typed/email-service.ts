/*
 * Talks to an e-mail service whose address and token are given at run time. `authInfo` has to be
 * set before the first call: its setter builds the client, `request` adds the token, and
 * `userInfo` and `emails` go through `request` and parse the reply as JSON.
 */
import { FetchClient, type FetchRequestOptions, type RequestInput } from './fetch-client';

interface EmailServiceAccess {
  appServiceUrl: string;
  token: string;
}

interface EmailQuery {
  resultSize?: number;
  sort?: unknown;
  filters?: unknown;
}

/** An outside e-mail service: its own address and token, none of the app's headers. */
export class EmailService {
  #access?: EmailServiceAccess | null;
  #client?: FetchClient;

  get authInfo(): EmailServiceAccess | null | undefined {
    return this.#access;
  }

  set authInfo(access: EmailServiceAccess | null | undefined) {
    this.#access = access;
    // Setting null leaves the old client in place, but `request` checks the access too and throws.
    if (access) this.#client = new FetchClient(access.appServiceUrl);
  }

  async request(path: RequestInput, options: FetchRequestOptions = {}): Promise<Response> {
    if (!this.#client || !this.#access) throw new Error('Email not authenticated!');
    const headers = new Headers(options.headers);
    // Set last, so it replaces an `Authorization` header given by the caller.
    headers.set('Authorization', `Bearer ${this.#access.token}`);
    return this.#client.request(path, { ...options, headers });
  }

  async userInfo<Value = unknown>(signal?: AbortSignal): Promise<Value> {
    return (await this.request('/user', { query: { firstTimeLogin: false }, signal })).json();
  }

  async emails<Value = unknown>(
    { resultSize, sort, filters }: EmailQuery = {},
    signal?: AbortSignal,
  ): Promise<Value> {
    // `sort` and `filters` travel as JSON text, `{ a: 1 }` as `{"a":1}`; when absent they stay
    // undefined.
    const query = {
      resultSize,
      sort: sort && JSON.stringify(sort),
      filters: filters && JSON.stringify(filters),
    } as FetchRequestOptions['query'];
    return (await this.request('/emails', { query, signal })).json();
  }
}
