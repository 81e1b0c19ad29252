import { App } from '@/core/app';
import { Deferred, type DeferredResult } from '@/core/deferred';
import { load } from '@/core/on-demand';
import { reach, register, tryReach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { wait } from '@/core/util/common';
import type { ApiCallContext } from '../call-context';
import { type HypermediaLink, LinksStore } from '../links';
import { type BlockingError, ErrorFlowUtil, type ErrorHandler } from './flow';

const DISCOVERY = 'GET /auth/discover';
const ATTEMPTS = 5;
const ATTEMPT_DISTANCE = 200;

/**
 * The user's profile lacks something that the tenant requires. The sign-in page shows the form for it; the blocked
 * call fails, but the first discovery succeeds with the error record, so that the app starts and shows that page.
 */
export const InputRequiredExceptionHandler: ErrorHandler = {
  type: 'InputRequiredException',
  identifier: 403010,

  handleError(error: BlockingError, context: ApiCallContext): DeferredResult {
    LinksStore.addLinksFromEntity(error, 'ref');
    const link = LinksStore.getLink(error.ref ?? '', 'update');
    if (!link) return ErrorFlowUtil.skipHandling(error, context);

    const call = ErrorFlowUtil.getApiCall(context);
    const isDiscovery = call === DISCOVERY;
    if (call === updateCallOf(link) || call === 'POST /tracking/event') return failed(error);

    const session = reach('we.authMgr');
    if (session.isAdminPanel()) {
      location.assign('/');
      return new Deferred();
    }
    if (isDiscovery && App.completeProfileLink) return failedUnprocessed(error, context);
    if (isInTheApp()) {
      enforceCompleteProfile(link);
      void showSigninPage();
      if (isDiscovery) return failedUnprocessed(error, context);
    }
    if (isSigninShown() && session.hasOnboardingConfig()) return failedUnprocessed(error, context);
    if (call === 'POST /api/sessions') session.applyTemporarySessionInfo(error);
    if (isDiscovery && !ErrorFlowUtil.isAppInitialized()) {
      enforceCompleteProfile(link);
      return new Deferred().resolve(error);
    }
    return failed(error);
  },
};

const failed = (error: BlockingError): DeferredResult => new Deferred().reject(error);

/** The session in force stays as it is. */
function failedUnprocessed(error: BlockingError, { callParams }: ApiCallContext): DeferredResult {
  if (callParams) callParams.sessionProcessing = false;
  return failed(error);
}

/** The request that completes the profile, named like the blocked calls. */
const updateCallOf = (link: HypermediaLink): string =>
  `POST /${link.data.href.replace(/^https?:\/\//, '').replace(/^[^/]*\//, '')}`;

function isInTheApp(): boolean {
  const isWithoutPage = reach('we.authMgr').isClient() && !tryReach('NavigationMgr')?.getPage();
  return !isSigninShown() && !isWithoutPage && document.documentElement.classList.contains('loggedin');
}

function isSigninShown(): boolean {
  if (!reach('we.authMgr').isClient()) return false;
  const isPage = tryReach('NavigationMgr')?.getPage()?.id === 'signin';
  return isPage || Boolean(tryReach('corvantel.ui.signin')?.dialog);
}

/** From now on every navigation leads to the sign-in page, but for whoever reads the terms first. */
function enforceCompleteProfile(link: HypermediaLink): void {
  App.completeProfileLink = link;
  if (App.isMobile || !App.currentURL?.includes('/legal/')) {
    AppStorage.setItem(StorageKey.EnforceCompleteProfile, true);
  }
}

/** An overlay that is still sliding in would push the page away again. */
async function showSigninPage(): Promise<void> {
  for (let attempt = 1; attempt < ATTEMPTS && tryReach('NavigationMgr')?.isTransitioning; attempt++) {
    await wait(ATTEMPT_DISTANCE);
  }
  const { SigninPage } = await load('signinPage');
  SigninPage.show({ asDialog: !App.isMobile, asPage: false, preventHide: true });
}

register('corvantel.errors.InputRequiredExceptionHandler', InputRequiredExceptionHandler);
