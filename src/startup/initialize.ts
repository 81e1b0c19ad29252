import { isToolbarEnabled } from '@/auth/frameChecks';
import { shouldLockApp } from '@/auth/lock';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { setFeatureFlagAdapter, setGrowlAdapter, setI18nAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { applyInterfaceDirection, i18n } from '@/core/i18n';
import { fetchUntilThere, isMissingCode, isRenewing, load } from '@/core/on-demand';
import { AppStorage, StorageKey } from '@/core/storage';
import { cacheThemeOffline, getOfflineTheme, loadAppTheme } from '@/core/theme/app-theme';
import { applyBrandColors, applyLegacyBranchColors } from '@/core/theme/colors';
import { defaultOnError } from '@/core/ui/forms';
import { uiState } from '@/core/ui/state';
import { applyTheming } from '@/core/ui/theme';
import { showHeard } from '@/core/ui/whilePressed';
import { wait } from '@/core/util/common';
import { applyBranchTheme, initThemeFromBranch, injectIconFontStyles } from '@/design/shared/theme';
import { makeRoomForFrame } from '@/frame/header/initializeNavigation';
import { isMobileQuicklinksV2 } from '@/frame/quicklinks/quicklinks';
import { bridge } from '@/native/bridge';
import { getRuntimeAdapter } from '@/native/runtime';
import { pageHasData, startFramePart } from '@/navigation/frame';
import { type LoadPage, NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigationData } from '@/navigation/types';
import { afterLoad } from './after-load';
import { leaveForAfterSigninUrl, setAfterSigninUrlBasedOnUrlParams } from './after-signin';
import { fetchFirstPage } from './first-page';
import { addKivGlobalReskinStyles, initializeKivStyles, writeTypography } from './reskin';
import { removeSecretsFromAddress } from './secrets-in-address';
import { isInputRequired, type StartSession } from './session';

const MOBILE_VIEWPORT = 'width=device-width, initial-scale=1.0, minimum-scale=1.0, viewport-fit=cover';
/** Two fingers enlarge the page in every browser: that of iOS only stops enlarging each field that gets the focus. */
const FIXED_SCALE = ', maximum-scale=1.0, user-scalable=no';
/** Colours had better not change before people's eyes. */
const LONGEST_THEME_WAIT = 1000;
const PREVIEW_SYSTEMS = ['dev', 'stage', 'local'];

type Look = ReturnType<typeof loadAppTheme>;

/** Turns a known session into the running app. Its look has been asked for already. */
export async function initializeApp(session: StartSession, look: Look): Promise<void> {
  App.isLoading = false;
  if (AuthMgr.getUser() && !isRefusal(session)) forgetQuestions();
  fetchFirstPage();
  setViewportMeta();
  applyInterfaceDirection();
  await showBranding(look, LONGEST_THEME_WAIT);
  injectIconFontStyles(document);
  initializeKivStyles();
  await bridge.initializeRuntime();
  Object.assign(((window as { corvantel?: object }).corvantel ??= {}), { bridge, getRuntimeAdapter });
  await connectDesignSystem();
  await checkPreviewVersion();

  setAfterSigninUrlBasedOnUrlParams();
  if (AuthMgr.hasUser() && App.isWeb && !isInputRequired(session) && leaveForAfterSigninUrl()) return;
  if (App.isNative) {
    const isPrepared = import('./well-known').then(({ preparePasskeys }) => preparePasskeys());
    // Only a sign-in, and who comes from one, may be offered a passkey.
    if (!AuthMgr.hasUser() || App.urlParameters.sso) await isPrepared;
  }
  if (FlagMgr.has('KIV_GLOBAL_RESKIN')) addKivGlobalReskinStyles();
  removeSecretsFromAddress();
  await loadSidebar(session);
  if (we._haltLoadErrorOrUpdate) return;
  void startFramePart(mountQuicklinks);
  void startFramePart(mountQuillmateSearch);
}

/** A legal page starts although the platform has refused the session. */
const isRefusal = (session: StartSession) => session !== null && 'identifier' in session;

/** What an earlier page asked for has been answered, perhaps elsewhere. */
function forgetQuestions(): void {
  for (const mark of [StorageKey.OngoingConfirmation, StorageKey.EnforceCompleteProfile])
    AppStorage.setItem(mark, null);
}

export function setViewportMeta(): void {
  const meta = document.getElementById('viewport');
  if (!App.isMobile || !(meta instanceof HTMLMetaElement)) return;
  meta.content = MOBILE_VIEWPORT + (App.isNative || we.os === 'ios' ? FIXED_SCALE : '');
}

/**
 * A look that cannot be read, or comes late, is no reason to show nothing. The platform may even keep it back until
 * somebody has answered a question.
 */
async function showBranding(look: Look, longestWait = 0): Promise<void> {
  const branding = applyBranding(look).catch(reportError);
  await Promise.race([branding, wait(longestWait)]);
  initThemeFromBranch();
  void branding.then(applyBranchTheme);
}

async function applyBranding(look: Look): Promise<void> {
  const branch = AuthMgr.getBranch(true);
  if (branch) applyTheming(branch, true);
  const theme = await look;
  if (!branch) applyBrandColors(theme?.interfaceColor);
  else if (theme) applyTheming(branch, true);
  if (!branch || FlagMgr.has('BRANDING_APPINTRANET')) return;
  applyLegacyBranchColors((await getOfflineTheme()) ?? branch);
  await cacheThemeOffline(branch);
}

/** Someone may be asked about the terms before the app has started: they want its colours, font and texts, too. */
export async function preparePage(): Promise<void> {
  await showBranding(loadAppTheme());
  writeTypography();
  await connectDesignSystem();
}

/** Components get their texts from here; outside bundles show notices and ask for flags, too. */
async function connectDesignSystem(): Promise<void> {
  const { showGrowl } = await fetchUntilThere(() => load('growl'));
  setGrowlAdapter({ show: showGrowl });
  setFeatureFlagAdapter({ has: (flag) => FlagMgr.has(flag) });
  setI18nAdapter({
    locale: i18n.getClientLanguage()?.locale ?? 'en_US',
    contentLocale: AuthMgr.getUserConfig()?.locale || i18n.getPreferredContentLocale(),
    useInformalTranslations: Boolean(App.getWhitelabelOption('useInformalLanguage')),
    get: (key, ...values) => i18n.get(key, values.length > 0 ? values : undefined),
  });
}

/** Test systems can serve a preview build of the client; a banner names it and leads back. */
async function checkPreviewVersion(): Promise<void> {
  const [, version] = document.cookie.match(/(?:^|;)\s*corvantel-preview\s*=\s*([^;]+)/) ?? [];
  App.isPreview = Boolean(version);
  const isTestBranch = AuthMgr.getBranch()?.tag === 'TEST';
  if (!version || !App.isWeb || !PREVIEW_SYSTEMS.includes(App.systemSlug) || isTestBranch) return;
  const { showPreviewBanner } = await import('./preview-banner');
  showPreviewBanner(version);
}

/** Hands over to the navigation, unless the device lacks the passcode that the tenant asks for. */
export async function loadSidebar(session: StartSession): Promise<void> {
  if (App.isNative && FlagMgr.has('CHECK_NATIVE_PASSCODE') && AuthMgr.hasUser()) {
    try {
      App.isLocked = await shouldLockApp();
    } catch (error) {
      defaultOnError(error);
      await bridge.hideSplashScreen();
      return;
    }
  }
  if (!App.isHalted && !App.isLocked && !isInputRequired(session)) makeRoomForFrame();
  await NavigationMgr.init(applyRules, () => afterLoad(session));
  if (AuthMgr.getUser() && !AuthMgr.getHomeMenuItem()) goHomeWithMenu();
}

/** Only the menu tells which page home is. Whoever was shown another one meanwhile, and is still there, goes on. */
function goHomeWithMenu(): void {
  const makeshift = App.homeLink;
  if (!['/', makeshift].includes(location.pathname)) return;
  const stops = [AuthMgr.on('menuChanged', leave), NavigationMgr.on('onNavigate', leave)];
  async function leave() {
    // The other page may come after the menu, and has to arrive before it can be left.
    await wait(0);
    if (!NavigationMgr.getPage() || !AuthMgr.getHomeMenuItem()) return;
    for (const stop of stops) stop();
    const isThere = `/${NavigationMgr._currentUrl}` === makeshift && !NavigationMgr.findChanged();
    if (isThere && App.homeLink !== makeshift) NavigationMgr.redirect(App.homeLink);
  }
}

async function applyRules(path: string, loadPage: LoadPage, data: NavigationData): Promise<void> {
  const open = async () => {
    const { applyNavigationRules } = await import('@/navigation/rules');
    await applyNavigationRules(path, loadPage, data);
  };
  const openOrRenew = () =>
    open().catch(async (error) => {
      if (!(await isRenewing(error, `/${path.replace(/^\//, '')}${data.search ?? ''}`))) throw error;
    });
  // Where nothing shows yet, the page comes as soon as the line allows.
  if (!NavigationMgr.getPage()) return fetchUntilThere(openOrRenew);
  // The code of a page may have to come first.
  await showHeard(openOrRenew).catch((error) => {
    if (isMissingCode(error)) defaultOnError(error);
    else reportError(error);
  });
}

async function mountQuicklinks(): Promise<void> {
  if (!isToolbarEnabled() || !isMobileQuicklinksV2()) return;
  const { mountMobileQuicklinks } = await load('mobileQuicklinks');
  await mountMobileQuicklinks();
}

/** Nobody waits for the assistant, and the app works without it. */
async function mountQuillmateSearch(): Promise<void> {
  const isOffered = AuthMgr.hasUser() && !App.isPublic && !App.isLocked && FlagMgr.has('QUILLMATE_SEARCH');
  if (!isOffered || uiState.embedMode.startsWith('sharepoint')) return;
  await pageHasData();
  const { QuillmateSearchBtnInitialize } = await load('quillmateSearch');
  await QuillmateSearchBtnInitialize();
}
