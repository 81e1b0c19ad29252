import { describeCall, loadErrorMgr, showBadConnection } from '../call-context';
import { ApiHttpError, ApiNetworkError } from '../errors';
import { ApiService } from './api-service';
import type { QueryParams } from './request-builder';

/**
 * Base of the domain services, each on its own path:
 *
 *   class TagsApi extends RestApiBase {
 *     constructor() { super({ pathPrefix: '/api/tags' }); }
 *     list = (queryParams?: QueryParams) => this.get<TagList>({ queryParams });
 *   }
 *
 * A failed call fails with the platform's error record, after the error manager has dealt with what needs the user.
 */
export class RestApiBase extends ApiService {
  readonly #pathPrefix: string;

  constructor({ pathPrefix = '' }: { pathPrefix?: string } = {}) {
    super({
      baseUrl: pathPrefix,
      onError: (error, silentFail, repeat) => settleFailure(pathPrefix, error, silentFail, repeat),
    });
    this.#pathPrefix = pathPrefix;
  }

  /** The address of an endpoint, for places that take an address instead of a call. */
  createUrl(endpoint?: string, queryParams?: QueryParams): string {
    const call = { method: 'GET', baseUrl: this.#pathPrefix, endpoint, queryParams };
    return String(this.requestBuilder.buildRequest(call).url);
  }
}

async function settleFailure(
  pathPrefix: string,
  error: unknown,
  silentFail: boolean,
  repeat: () => Promise<unknown>,
): Promise<unknown> {
  if (error instanceof ApiNetworkError && !silentFail) showBadConnection();
  if (!(error instanceof ApiHttpError)) throw error;
  const errorMgr = await loadErrorMgr();
  if (!errorMgr) throw error.record;
  return errorMgr.handleError(error.record, describeCall(error.request, pathPrefix, repeat));
}
