import { customAlphabet } from 'nanoid';
import { appInfo } from '@/api/app-info';
import { RequestBuilder } from '@/api/service/request-builder';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { getBranch, getCsrfToken, getUserId, hasUser } from './record';

// Without "-", which joins the parts of a request id.
const randomPart = customAlphabet('0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz', 5);

/** Names a request in the logs of client and platform. */
export function createRequestId(): string {
  const branch = getBranch(true)?.slug || App.branchSlug || 'corvantel';
  return [branch, getUserId() ?? 'anonymous', randomPart()].join('-');
}

export const AppInfoHeader = {
  corvantelApp: () => appInfo(App.tabletDesktopRendering ? 'web' : we.platform),
  get xCorvantelAppVersion() {
    return App.version;
  },
};

/** Builds the requests of the REST services with the values of the session, read anew for each request. */
export class SessionRequestBuilder extends RequestBuilder {
  constructor() {
    super({
      withCredentials: true,
      xCorvantelAppVersion: AppInfoHeader.xCorvantelAppVersion,
      get baseUrl() {
        return App.system.baseURL;
      },
      get requestId() {
        return createRequestId();
      },
      get csrfToken() {
        return getCsrfToken();
      },
      get publicAreaToken() {
        return hasUser() ? undefined : App.publicAreaToken;
      },
      get corvantelApp() {
        return AppInfoHeader.corvantelApp();
      },
    });
  }
}
