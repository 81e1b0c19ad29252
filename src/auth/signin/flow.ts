import { DISCOVERY } from '@/api/app-info';
import type { ApiErrorRecord } from '@/api/errors';
import { api } from '@/api/legacy/client';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { reach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { defaultOnError } from '@/core/ui/forms';
import { scrollToTop } from '@/core/ui/scroll';
import { isInFrame } from '@/core/util/frame';
import type { Dialog } from '@/design/legacy/Dialog';
import { showGrowl } from '@/design/legacy/Growl';
import { isPasskeyOffered } from '../passkeyChecks';
import { applyTemporarySessionInfo, resetTemporarySessionInfo, updateUser } from '../session/apply';
import { hasOnboardingConfig } from '../session/onboarding';
import { getCsrfToken, setCsrfToken } from '../session/record';
import type { SessionInfo } from '../session/types';
import { signOutAndReload } from '../signOut';
import { storeCredentials } from './credentials';
import { createExceptionView } from './exceptionView';
import type { SigninPage } from './SigninPage';
import {
  drawViews,
  getAllViews,
  keepValues,
  redrawViews,
  type SigninLink,
  type SigninView,
  setWaiting,
} from './views';

type Page = typeof SigninPage;

/** The manager of one's groups, as far as it serves newcomers. */
export interface GroupChooser {
  widget?: HTMLElement | null;
  /** Moved as the list of groups grows. */
  dialog?: Dialog | null;
  getWidget(embedded: boolean): HTMLElement;
  init(session: SessionInfo, options: { skipDiscoverProcessing: boolean }): unknown;
  dispose(): void;
}

/** What was sent, and from which view. */
export type ViewData = Record<string, unknown> & { view?: string };

let discovery: Promise<unknown> | undefined;

/** Only the platform knows how people sign in here, and without a public area the start has not asked it. */
export async function findViews(): Promise<void> {
  discovery ??= Promise.resolve(api.discover({}, { headers: { Accept: DISCOVERY } })).catch(showLostService);
  await discovery;
  discovery = undefined;
}

/** As a failed start does: there is no way to sign in, but one to try again. */
async function showLostService(error: ApiErrorRecord | null): Promise<void> {
  if (!error) return;
  const { requestErrorPage } = await load('requestErrorPage');
  await requestErrorPage.show(error);
}

export async function drawAllViews(): Promise<void> {
  if (!hasOnboardingConfig()) {
    setWaiting(true);
    await findViews();
  }
  drawViews(getAllViews());
}

/** Sends the values of a view and goes on with what the platform answers. */
export async function submitView(
  page: Page,
  view: SigninView,
  link: SigninLink,
  values: Record<string, unknown>,
): Promise<void> {
  const viewData = { ...values, view: view.id };
  const locale = view.id === 'recovery_mixed' ? {} : { locale: i18n.getLanguage().locale };
  let reply: SessionInfo;
  try {
    reply = await link.performPromise<SessionInfo>({ ...values, ...locale });
  } catch (error) {
    await handleRefusal(page, error as ApiErrorRecord | null, viewData);
    return;
  }
  FlagMgr.parseFromSessionInfo(reply);
  storeCredentials(viewData);
  if (!reply.user || !isInFrame()) {
    await afterSignin(page, viewData, reply);
    return;
  }
  // In the frame of another site browsers drop the session without a word: the page would begin anew for ever.
  setWaiting(true);
  await askForSession(page, viewData);
}

async function handleRefusal(page: Page, error: ApiErrorRecord | null, viewData: ViewData): Promise<void> {
  if (!error) return;
  // A session that still waits for something has its token already.
  if (error.csrfToken) setCsrfToken(error.csrfToken);
  if (api.isInputRequiredException(error)) {
    FlagMgr.parseFromSessionInfo(error as SessionInfo);
    storeCredentials(viewData);
  } else if (error.identifier === 40327 || error.type === 'MultiFactorAuthRequiredException') {
    storeCredentials(viewData);
    const { showMfaDialog } = await import('./MfaDialog');
    await showMfaDialog(() => void afterSignin(page));
    return;
  }
  showError(page, error);
}

/**
 * What follows a successful submission, until the client starts anew with the session. The steps that need the
 * person come back here without a reply: the platform is then asked for the session, once.
 */
export async function afterSignin(page: Page, viewData: ViewData = {}, reply?: SessionInfo): Promise<void> {
  const session: SessionInfo = reply ?? {};
  const missing = takeForcedCompletion();
  if (missing || api.isBreakingException(session)) {
    present(page, missing ?? createExceptionView(session as ApiErrorRecord));
    return;
  }
  if (!session.user && (viewData.view === 'recovery_email' || viewData.view === 'recovery_mixed')) {
    showSecondRecoveryStep(viewData, session);
    return;
  }
  storeCredentials(viewData);
  setWaiting(true);
  if (!session.user) await askForSession(page, viewData);
  else await finishSignin(page, session);
}

async function askForSession(page: Page, viewData: ViewData): Promise<void> {
  try {
    const session = await api.discover({ skipToken: true }, { sessionProcessing: false });
    if (session.user || api.isBreakingException(session)) {
      await afterSignin(page, viewData, session);
      return;
    }
    showGrowl(i18n.get('new-signin.error.no-session'));
  } catch (error) {
    showError(page, error as ApiErrorRecord | null);
  }
  setWaiting(false);
}

async function finishSignin(page: Page, session: SessionInfo): Promise<void> {
  // The platform misses nothing: a mark that a lost page has left would lead here for ever.
  AppStorage.setItem(StorageKey.EnforceCompleteProfile, null);
  if (isInAppOverlayOrPopup(page)) {
    if (session.csrfToken) setCsrfToken(session.csrfToken);
    updateUser(session.user!);
    page.close();
    return;
  }
  FlagMgr.parseFromSessionInfo(session);
  if (isPasskeyOffered()) {
    applyTemporarySessionInfo(session);
    try {
      const { showAfterSignInPrompt } = await import('../passkeys/AfterSignIn');
      await showAfterSignInPrompt(() => void afterSignin(page));
    } catch {
      // An offer that cannot be loaded keeps nobody out.
      startWith(session);
    }
    return;
  }
  const { branch, config } = session.user!;
  if (branch?.config?.signupGroupsActive && config?.signupGroupsActive && session.groups?.total) {
    await showGroupChooser(page, session);
    return;
  }
  startWith(session);
}

function startWith(session: SessionInfo): void {
  resetTemporarySessionInfo();
  api.obtainSessionInfo(session);
  App.reload();
}

/** Whether the page stands over the running app, in which somebody is signed in. */
export function isInAppOverlayOrPopup(page: Page): boolean {
  const shown = reach('NavigationMgr').getPage();
  if (!shown || !document.documentElement.classList.contains('loggedin')) return false;
  return shown !== page || Boolean(page.widget?.classList.contains('overlay'));
}

function showSecondRecoveryStep({ view, identifier }: ViewData, reply: SessionInfo): void {
  keepValues(view as string, { identifier: String(identifier ?? '') });
  const wasSentByEmail = (reply.identifier as unknown) === 'emails/primary';
  if (wasSentByEmail) showGrowl(i18n.get('new-signin.recovery.sent-email'), { type: 'warning' });
  redrawViews();
}

/** The tenant lets new people choose their groups, once. */
export async function showGroupChooser(page: Page, session: SessionInfo): Promise<void> {
  AppStorage.setItem(StorageKey.SessionInfo, session);
  if (!getCsrfToken()) setCsrfToken(session.csrfToken);
  api.updateUserConfig({ signupGroupsActive: false, skipToken: true }).then(() => {
    if (session.user?.config) session.user.config.signupGroupsActive = false;
  }, defaultOnError);
  const chooser = await load('groupManager').catch(() => null);
  // A choice that cannot be loaded keeps nobody out.
  if (!chooser) {
    startWith(session);
    return;
  }
  const { GroupManager } = chooser;
  if (GroupManager.widget) GroupManager.dispose();
  const form = GroupManager.getWidget(true);
  page.removeHeader();
  present(page, { id: 'choose-groups', display: 'embedded', links: {}, form });
  GroupManager.dialog = page.dialog;
  GroupManager.init(session, { skipDiscoverProcessing: true });
}

/** The error manager leaves a record when a call of the running app needs missing profile values. */
export function takeForcedCompletion(): SigninView | null {
  const { entity } = (App.completeProfileLink ?? {}) as { entity?: ApiErrorRecord };
  if (!entity) return null;
  App.completeProfileLink = null;
  AppStorage.setItem(StorageKey.EnforceCompleteProfile, null);
  return createExceptionView(entity);
}

/** Shows one view alone, and the page when it is not there yet. */
function present(page: Page, view: SigninView): void {
  drawViews([view]);
  if (!page.widget) void page.show();
}

function showError(page: Page, error: ApiErrorRecord | null): void {
  if (!error) return;
  scrollToTop();
  if (api.isBreakingException(error)) present(page, createExceptionView(error));
  else showGrowl(error);
}

export async function cancelProfileCompletion(): Promise<void> {
  try {
    await signOutAndReload('profile-completion closed');
  } catch (error) {
    defaultOnError(error);
  }
}
