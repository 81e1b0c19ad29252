import { App } from '@/core/app';
import { reach } from '@/core/registry';
import { appInfo, setAppHeaders } from '../app-info';
import { describeCall, isAbort, loadErrorMgr, neverSettled, showBadConnection } from '../call-context';
import { noticeRefusal, sendInSession } from '../ended-session';
import { HTTPError, readErrorRecord } from '../errors';
import { FetchClient, type FetchRequestOptions, type RequestInput } from './fetch-client';
import { bindResource } from './resource';
import { discoverTheme, publicProfiles, quicklinks } from './resources/first-page';

/** The app's own instance: its requests carry the session, its failures go to the error manager first. */
export class AppClient extends FetchClient {
  get appHeader(): string {
    return appInfo();
  }

  override async request(input: RequestInput, options?: FetchRequestOptions): Promise<Response> {
    const prepare = () => withSession(this.baseURL, input, options);
    const call = prepare();
    try {
      return await sendInSession(
        () => super.request(...call),
        () => super.request(...prepare()),
      );
    } catch (failure) {
      return handleError(failure, () => this.request(input, options));
    }
  }

  readonly handleError = handleError;
}

/** The app's one typed client, before the tree of its resources is there: that is loaded by those who need it. */
export const appClient = new AppClient(location.origin);

/** The few resources that every first page asks for. */
export const firstPageApi = bindResource(appClient, { discoverTheme, publicProfiles, quicklinks });

/** Adds what every request of the app carries: who is asking, a request id, cookies and the right token. */
export function withSession(
  baseURL: string,
  input: RequestInput,
  options: FetchRequestOptions = {},
): [RequestInput, FetchRequestOptions] {
  const session = reach('we.authMgr');
  const headers = new Headers(options.headers);
  const method = options.method ?? (input instanceof Request ? input.method : 'GET');
  setAppHeaders(headers, method, {
    corvantelApp: appInfo(),
    requestId: session.createRequestId(),
    csrfToken: session.getCsrfToken(),
  });

  const query = { ...options.query };
  const isPublic = !session.hasUser() && (options.usePublicAreaToken ?? true);
  if (isPublic && App.publicAreaToken) query.token = App.publicAreaToken;

  const credentials = options.credentials ?? 'include';
  const target = typeof input === 'string' ? new URL(input, baseURL) : input;
  return [target, { ...options, headers, credentials, query }];
}

/**
 * Settles a failed call: as the error manager decides when the failure needs the user, never when it was aborted.
 * `repeat` sends the same request again.
 */
async function handleError(failure: unknown, repeat?: () => Promise<Response>): Promise<Response> {
  if (isAbort(failure)) return neverSettled();
  if (!(failure instanceof HTTPError)) {
    showBadConnection();
    throw failure;
  }
  noticeRefusal(failure.response.status);
  const record = await readErrorRecord(failure.response);
  if (!record) throw failure;
  const errorMgr = await loadErrorMgr();
  if (!errorMgr?._findErrorHandler(record)) throw failure;
  const outcome: unknown = await errorMgr.handleError(record, describeCall(failure.request, '/api', repeat));
  // The manager may also succeed with the error record itself, where the resources expect a reply.
  return outcome instanceof Response ? outcome : Response.json(outcome ?? null);
}
