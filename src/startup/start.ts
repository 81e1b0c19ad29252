import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { textsLoaded } from '@/core/i18n';
import { fetchUntilThere } from '@/core/on-demand';
import { loadAppTheme } from '@/core/theme/app-theme';
import { uiState } from '@/core/ui/state';
import { isInFrame, isWebView } from '@/core/util/frame';
import { bridge } from '@/native/bridge';
import { browserHistory } from '@/navigation/history';
import { stripDialogAndPhoto } from '@/navigation/navigationUrlUtil';
import { fetchFirstNews } from './first-page';
import { findSession, isInputRequired } from './session';

const DOWNLOAD_PATH = '/download';

const loadElsewhere = () => fetchUntilThere(() => import('./elsewhere'));

/** A reloaded or shared address may name what is no longer open. On phones it does not name the page that is. */
function findPlace(): void {
  const { pathname, search, hash, state } = browserHistory.location;
  const place = state?.place ?? stripDialogAndPhoto(pathname) + search + hash;
  browserHistory.amend(String(place));
}

/** Decides whether this page runs the app, shows it as on a phone, or sends the visitor to the app store. */
export async function start(): Promise<void> {
  if (isPhoneSimulationWanted()) {
    (await loadElsewhere()).showPhoneSimulation();
    return;
  }
  if (isSentToStore()) {
    (await loadElsewhere()).leaveForStore();
    return;
  }
  findPlace();
  void bridge.initConnectionStateDetection();
  if (App.isNative) void followNativeShell();
  await checkLoginState();
}

function isPhoneSimulationWanted(): boolean {
  return (
    FlagMgr.has('USE_MOBILE_APP') &&
    !isInFrame() &&
    !App.isNative &&
    !App.isMobile &&
    !App.isInSimulationMode &&
    uiState.embedMode !== 'sharepoint-dialog' &&
    !uiState.SSOFlowInPopup
  );
}

/** The download page stays open to everybody: store links may lead there. */
function isSentToStore(): boolean {
  return (
    FlagMgr.has('DISABLE_MOBILE_APP') &&
    App.isMobile &&
    !App.isNative &&
    !App.isInSimulationMode &&
    !location.pathname.startsWith(DOWNLOAD_PATH)
  );
}

async function followNativeShell(): Promise<void> {
  void import('@/native/native-util');
  const info = await bridge.getDeviceInfo();
  const major = info?.osVersion?.split('.')[0];
  if (App.isIOS && major) document.documentElement.classList.add(`ios${major}`);
  App.osVersion = info?.osVersion;
}

/** Finds out who is signed in and starts the app with that session. */
export async function checkLoginState(): Promise<void> {
  const loadTeams = () => fetchUntilThere(() => import('@/auth/sso/teams'));
  if (isInFrame() || isWebView()) void loadTeams().then((teams) => teams.handleInitializeWhenInTeams());
  if (App.urlParameters.startSSOFlowInTeamsPopup && App.urlParameters.SSOUrl) {
    (await loadTeams()).initialSSOInTeamsRedirect();
    return;
  }
  const session = await findSession();
  await textsLoaded();
  // Somebody of another branch is being signed out; the page then loads anew.
  if (session === undefined || AuthMgr.isForeignBranch(session)) return;
  if (!isInputRequired(session)) void fetchFirstNews();
  const look = loadAppTheme();
  const { initializeApp } = await fetchUntilThere(() => import('./initialize'));
  await initializeApp(session, look);
}
