/*
 * Finishes the start behind the first page, as the callback that the navigation gets. Listeners,
 * page styles and the splash screen come first, because a halted or locked app needs them too;
 * then the start may stop. Otherwise menu, breadcrumbs and the wanted place follow in turn, while
 * tenant scripts and later code load unawaited. Only after the menu is the user asked for, which
 * decides between greeting a member and telling a visitor why the last session ended.
 */
import { isBreadcrumbsEnabled, isNotificationCenterAvailable } from '@/auth/frameChecks';
import { isPasskeyOffered } from '@/auth/passkeyChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { readErrorParameter } from '@/auth/session/errorParameter';
import type { ErrorRecord } from '@/auth/session/types';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { FocusMgr } from '@/core/focus';
import { initializeDateLocales } from '@/core/i18n';
import { AppLifecycleMgr, isInBackground } from '@/core/lifecycle';
import { Logger } from '@/core/logger';
import { fetchUntilThere, load } from '@/core/on-demand';
import { AppStorage, StorageKey } from '@/core/storage';
import { AnalyticsMgr } from '@/core/tracking';
import { reloadFailedImages } from '@/core/ui/failed-images';
import { defaultOnError } from '@/core/ui/forms';
import { notePresses } from '@/core/ui/lastPress';
import { leaveNewTabsToBrowser } from '@/core/ui/new-tabs';
import { applySafeAreaInsets } from '@/core/ui/page-styles';
import { isSigninAction } from '@/core/util/url-parameters';
import { bridge } from '@/native/bridge';
import { pageHasData, startFramePart } from '@/navigation/frame';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { isWelcomeActive } from '@/navigation/pages/welcome/isWelcomeActive';
import type { NavigablePage } from '@/navigation/types';
import { clearAfterSigninUrl, goOn, setAfterSigninUrlBasedOnUrlParams } from './after-signin';
import { isInputRequired, type StartSession } from './session';
import { checkUpdateAvailable } from './we-helpers';

const VISITOR_ACTION_DELAY = 10;
const UPDATE_CHECK_DELAY = 300;
const FIRST_PAGE_INTERVAL = 300;

/** The first page does without it; soon after it has come (`loadLater`). */
const loadResume = () => import('./resume');

/** Completes the start once the first page is on the screen. */
export async function afterLoad(session: StartSession): Promise<void> {
  // Taken before the first await: an overlay may be closed by the time goOn runs, and goOn then
  // needs to know that there was a page in order to open home beneath.
  const firstPage = NavigationMgr.getPage();
  await AppStorage.checkIfLocalStorageIsAvailable();
  // Subscribed ahead of the early return below, so an app that is locked or waits for an answer
  // still reacts to a resume and to changes in other tabs.
  AppLifecycleMgr.subscribeToResume(async () => (await loadResume()).handleAppResume());
  window.addEventListener('storage', async (event) => (await loadResume()).handleStorageChange(event));
  applySafeAreaInsets();
  FocusMgr.setupGlobalListeners();
  notePresses();
  reloadFailedImages();
  leaveNewTabsToBrowser();
  await bridge.setStatusBarTransparent();
  await bridge.hideSplashScreen();
  // Before there was a page, nobody would have read it.
  defaultOnError(readErrorParameter(App.urlParameters.error));
  setAfterSigninUrlBasedOnUrlParams();
  // Nothing below runs in these states: no tenant scripts, no menu, no pause handler. The place
  // wanted after the sign-in has been stored just above and is still there for a later start.
  if (App.isHalted || App.isLocked || isInputRequired(session) || isConfirmingTerms()) return;

  void loadCustomScripts(AuthMgr.getBranchConfig(true)?.customJS ?? []);
  await NavigationMgr.initMenuAndSidebar();
  if (FlagMgr.hasAll(['DESKTOP_NOTIFICATIONS', 'NOTIFICATION_CENTER'])) {
    // Nothing waits for it.
    void startFramePart(async () => new (await load('desktopNotifier')).DesktopNotifier().init());
  }
  // The page is asked for anew, since another one may have opened while the menu was loading.
  await initBreadcrumbs(NavigationMgr.getPage());
  void loadLater();
  // Has to run before clearAfterSigninUrl below: goOn reads the stored address, and clearing it
  // first would lose the place somebody wanted to go to.
  goOn(firstPage);
  if (App.isNative) void import('@/native/native-util').then(({ NativeUtil }) => NativeUtil.init());
  if (AuthMgr.getUser()) {
    clearAfterSigninUrl();
    AnalyticsMgr.trackActivity('AppOpened', { type: 'initial' });
    await greet();
  } else {
    // Whose session has ended meanwhile is on the way to the sign-in page, which tells why.
    if (session && 'user' in session && session.user) return;
    showErrorAfterLogout();
    if (isSigninAction(App.urlParameters.action)) {
      const { SigninPage } = await import('@/auth/signin/SigninPage');
      setTimeout(() => SigninPage.handleURLAction(App.urlParameters), VISITOR_ACTION_DELAY);
      return;
    }
  }
  setTimeout(checkUpdateAvailable, UPDATE_CHECK_DELAY);
  AppLifecycleMgr.subscribeToPause(async () => (await loadResume()).handleAppPause());
  // A pause that happened before the subscription above has not reached its handler, so the state
  // is set by hand.
  if (isInBackground()) App.appState = we.appState = 'paused';
  if (isNotificationCenterAvailable()) document.documentElement.classList.add('with-notification-bell');
}

/** The legal terms are shown as a page of their own until they are confirmed. */
function isConfirmingTerms(): boolean {
  // Both are needed: the mark alone may be left from an earlier page, and a legal page can also be
  // opened just to read it.
  return (
    Boolean(AppStorage.getItem(StorageKey.OngoingConfirmation)) &&
    NavigationMgr.getCurrentURL().includes('legal')
  );
}

/** What no page waits for comes when the first one has got its data. */
async function loadLater(): Promise<void> {
  // Works in rounds, so that later code does not compete with the first page: the guards, then the
  // code for resuming and the other pages, and after another wait for data the content blocks. The
  // date locales come last.
  await pageHasData(FIRST_PAGE_INTERVAL);
  (await fetchUntilThere(() => import('./page-guards'))).guardPage();
  await fetchUntilThere(() => Promise.all([loadResume(), load('pages'), load('olderNames')]));
  await pageHasData();
  await fetchUntilThere(async () => {
    const { ContentBlockRegistry } = await loadBlocks();
    await ContentBlockRegistry.loadAhead();
    await ContentBlockRegistry.loadScripts();
    if (!App.isMobile) await import('@/frame/desktop/FolderDropdown');
  });
  await initializeDateLocales();
}

const loadBlocks = () => import('@/pages/blocks/registry');

/** Tenants add scripts of their own to every page. They open dialogs, and some define blocks of texts at once. */
async function loadCustomScripts(addresses: string[]): Promise<void> {
  // Tenants without scripts leave here and do not fetch the block registry for this.
  if (addresses.length === 0) return;
  // Registry and older names are awaited before any script element is added, because a script may
  // use them the moment it runs.
  const blocks = await fetchUntilThere(async () => {
    const [{ ContentBlockRegistry }] = await Promise.all([loadBlocks(), load('olderNames')]);
    await ContentBlockRegistry.takeBlocks();
    return ContentBlockRegistry;
  });
  const scripts: Array<Promise<unknown>> = [];
  // The set drops repeated addresses, so a script named twice runs once: two times a.js and one
  // empty entry make one element and one warning.
  for (const address of new Set(addresses)) {
    if (!address) {
      Logger.warn('Empty or invalid URL. Skipping.');
      continue;
    }
    const script = document.createElement('script');
    script.src = address;
    script.dataset.src = 'customJS';
    scripts.push(
      new Promise((done) => {
        // A script that fails settles its promise as well. Otherwise one dead address would keep
        // the registry waiting for all the others.
        script.onload = script.onerror = done;
      }),
    );
    // Elements added this way load independently and run as they arrive, so tenants cannot rely on
    // the order of their list.
    document.body.append(script);
  }
  blocks.expectScripts(Promise.all(scripts));
}

export async function initBreadcrumbs(page: NavigablePage | null): Promise<void> {
  if (!isBreadcrumbsEnabled()) return;
  await startFramePart(async () => (await load('breadcrumbs')).initializeBreadcrumbs(page));
}

/** Offers a passkey after a single sign-on, and the tour through the app to newcomers. */
async function greet(): Promise<void> {
  // Handed to the passkey prompt as a callback, so that the tour does not open over it. Whether
  // the tour is due is checked when this is called, not when the greeting begins.
  const showTour = async () => {
    if (!isWelcomeActive()) return;
    const { showWelcome } = await import('@/navigation/pages/welcome/showWelcome');
    showWelcome();
  };
  if (!App.urlParameters.sso || !isPasskeyOffered()) {
    await showTour();
    return;
  }
  const { showAfterSignInPrompt } = await import('@/auth/passkeys/AfterSignIn');
  await showAfterSignInPrompt(showTour);
}

function showErrorAfterLogout(): void {
  const error = AppStorage.getItem<ErrorRecord>(StorageKey.ErrorAfterLogout);
  if (!error) return;
  // Cleared after it has been handed on, so the next start does not tell the same reason again.
  defaultOnError(error);
  AppStorage.setItem(StorageKey.ErrorAfterLogout, null);
}
