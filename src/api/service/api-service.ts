/*
 * Carries a REST call from its options to a parsed reply. The verb methods fill in a method and go
 * through `call`, which builds the request, sends it within the session and sorts the failures.
 * `send` turns the reply into a value or an `ApiHttpError`, and `fetchText` turns a lost
 * connection into an `ApiNetworkError`. Unless the caller wants the error itself, it goes to
 * `onError`, whose result then stands in for the reply.
 */
import { askAgain } from '@/core/fetch-retry';
import type { RuntimeRequest } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { isAbort, neverSettled } from '../call-context';
import { noticeRefusal, sendInSession } from '../ended-session';
import { ApiHttpError, ApiNetworkError, isJsonType, isWebPage } from '../errors';
import { parseReply } from '../parse-reply';
import { getRequestBuilder, type RequestBuilder, type ServiceRequest } from './request-builder';

export interface ServiceCallOptions extends Omit<ServiceRequest, 'method' | 'baseUrl'> {
  method?: string;
  /** Failures reach the caller as `ApiHttpError` or `ApiNetworkError`: no dialog, no growl. */
  disableDefaultErrorHandling?: boolean;
  /** A lost connection shows no growl. */
  silentFail?: boolean;
}

export interface ApiServiceOptions {
  baseUrl: string;
  /** Decides how a failed call ends. `repeat` sends it again. */
  onError?: (error: unknown, silentFail: boolean, repeat: () => Promise<unknown>) => Promise<unknown>;
  /** In place of the builder in force. */
  requestBuilder?: RequestBuilder;
}

/** Base of the REST services: a call completes with the parsed reply, null for an empty one. */
export class ApiService {
  constructor(readonly apiOpts: ApiServiceOptions) {}

  get requestBuilder(): RequestBuilder {
    // Looked up at each use, so a service created before `setRequestBuilder` runs still uses the
    // new builder.
    return this.apiOpts.requestBuilder ?? getRequestBuilder();
  }

  get<Reply = unknown>(options: ServiceCallOptions = {}): Promise<Reply> {
    return this.call({ method: 'GET', ...options });
  }

  post<Reply = unknown>(options: ServiceCallOptions = {}): Promise<Reply> {
    return this.call({ method: 'POST', ...options });
  }

  patch<Reply = unknown>(options: ServiceCallOptions = {}): Promise<Reply> {
    return this.call({ method: 'PATCH', ...options });
  }

  put<Reply = unknown>(options: ServiceCallOptions = {}): Promise<Reply> {
    return this.call({ method: 'PUT', ...options });
  }

  delete<Reply = unknown>(options: ServiceCallOptions = {}): Promise<Reply> {
    return this.call({ method: 'DELETE', ...options });
  }

  async call<Reply = unknown>(options: ServiceCallOptions & { method: string }): Promise<Reply> {
    const { baseUrl } = this.apiOpts;
    // Builds a new request each time it runs, with the tokens the builder holds by then.
    const attempt = () => send(this.requestBuilder.buildRequest({ ...options, baseUrl }), options);
    try {
      return (await sendInSession(attempt)) as Reply;
    } catch (error) {
      // An aborted call stays open for good: code after the caller's `await` never runs, not even
      // a `finally`.
      if (isAbort(error)) return neverSettled();
      // Stands before the rethrow, so a refusal is noticed even where the caller handles errors
      // itself.
      if (error instanceof ApiHttpError) noticeRefusal(error.status);
      if (options.disableDefaultErrorHandling) throw error;
      // Starts at `call` again, so a repeat that fails is handled like the first try.
      const repeat = () => this.call(options);
      return (await this.handleError(error, options.silentFail ?? false, repeat)) as Reply;
    }
  }

  async handleError(error: unknown, silentFail: boolean, repeat: () => Promise<unknown>): Promise<unknown> {
    if (!this.apiOpts.onError) throw error;
    return this.apiOpts.onError(error, silentFail, repeat);
  }
}

async function send(request: RuntimeRequest, call: { method: string; endpoint?: string }): Promise<unknown> {
  const { reply, text } = await fetchText(request);
  const { method, endpoint = '' } = call;
  const { status } = reply;
  const contentType = reply.headers.get('Content-Type') ?? undefined;
  if (!reply.ok) throw new ApiHttpError({ method, endpoint, status, body: text, contentType, request });
  // Comes after the check of `ok`: an empty 204 gives null, while an empty 500 has failed above.
  if (!text) return null;
  // Has to precede the type check, which would hand an HTML page with status 200 to the caller as
  // plain text.
  if (isWebPage(text)) throw new ApiHttpError({ method, endpoint, status, body: text, contentType });
  if (!isJsonType(contentType)) return text;
  try {
    return parseReply(text);
  } catch (error) {
    throw new ApiHttpError({ method, endpoint, status, body: (error as Error).message });
  }
}

async function fetchText(request: RuntimeRequest): Promise<{ reply: Response; text: string }> {
  const ask = async (signal?: AbortSignal) => {
    const reply = await getRuntimeAdapter().fetch(
      signal ? { ...request, signal, cache: 'no-store' } : request,
    );
    // Read inside `ask`, so a connection lost halfway through the body counts as a network error
    // too.
    return { reply, text: await reply.text() };
  };
  try {
    // Only a GET goes through `askAgain`. A POST whose answer was lost may have been stored, and a
    // second one could store it twice.
    return await (request.method === 'GET' ? askAgain(String(request.url), ask) : ask());
  } catch (error) {
    throw isAbort(error) ? error : new ApiNetworkError(error);
  }
}
