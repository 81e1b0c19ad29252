import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { ErrorRecord, SessionInfo } from '@/auth/session/types';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { reach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { keepDocumentClasses } from '@/core/ui/initializeUi';
import { withHost } from '@/core/ui/links';
import { browserHistory, type Pen } from '@/navigation/history';
import { urlToPath } from '@/navigation/navigationUrlUtil';

type Session = SessionInfo | null | undefined;

/** The path of the home page. */
export function getHomeLink(): string {
  if (!AuthMgr.hasUser() && !App.isPublic) return '/';
  const item = AuthMgr.getHomeMenuItem();
  if (item?.nodeType === 'folder') return `/content/${item.restrictedPluginID || 'menu'}/${item.id}`;
  if (item?.pluginID && item.id) return `/content/${item.pluginID}/${item.id}`;
  return App.isPublic ? '/about' : `/profile/${AuthMgr.getUserId()}`;
}

/** Whether a session opens pages to visitors. */
export function hasPublicArea(session: Session): boolean {
  return Boolean(session?.token?.menuNodes?.data?.length);
}

/** Switches the public area off once it has gone; answers whether the app may go on as it is. */
export function checkPublicArea(session: Session): boolean {
  if (!App.isPublic || hasPublicArea(session)) return true;
  App.disablePublicArea();
  App.isPublic = false;
  if (App.isMobile) reach('NavigationMgr').removeSidebar();
  return false;
}

/** Completes a registration or a single sign-on: finds out who signed in, and lets them choose their groups. */
export async function afterSignupStep(
  session: Session,
  onDone?: (session: SessionInfo) => unknown,
  onFailure?: (error: ErrorRecord | null) => unknown,
): Promise<void> {
  if (!session?.user) {
    await api.discover({ skipToken: true }, { sessionProcessing: false }).then(
      (reply) => {
        if (!reply?.user) return onDone ? onDone(reply) : reload();
        if (reply.csrfToken) AuthMgr.setCsrfToken(reply.csrfToken);
        if (reply.app?.onboarding) AuthMgr.setHasOnboardingConfig();
        return afterSignupStep(reply, onDone, onFailure);
      },
      (error) => {
        if (onFailure) onFailure(error);
        else if (!api.isBreakingException(error)) reload();
      },
    );
    return;
  }
  const { user, groups } = session;
  const mayChooseGroups = user.branch?.config?.signupGroupsActive && user.config?.signupGroupsActive;
  if (mayChooseGroups && groups?.total !== 0) {
    const { SigninPage } = await import('@/auth/signin/SigninPage');
    // The start would otherwise find an empty sign-in page, and that one signs in by itself.
    await SigninPage.showGroupChooser(session);
  } else {
    api.obtainSessionInfo(session);
  }
  onDone?.(session);
}

/** Recommends a newer native app, once for each version. */
export async function checkUpdateAvailable(): Promise<void> {
  if (!App.isNative || !AuthMgr.isUpdateAvailable()) return;
  const { recommendUpdate } = await import('./recommend-update');
  await recommendUpdate();
}

export function reload(): void {
  AppStorage.setItem(StorageKey.LastReload, Date.now());
  keepDocumentClasses();
  browserHistory.leave(loadAnew);
}

function loadAnew(pen: Pen): void {
  pen.amend(urlToPath(new URL(withHost(location.href))));
  if (we.simulated) {
    location.hash = we.simulated;
    location.reload();
  } else if (App.isIOS) {
    // A plain reload may show the cached page there.
    const address = new URL(location.href);
    address.searchParams.set('cachebuster', String(Date.now()));
    address.searchParams.set('afterReload', 'true');
    location.assign(address);
  } else {
    location.reload();
  }
}

Object.assign(we, {
  getHomeLink,
  hasPublicArea,
  checkPublicArea,
  afterSignupStep,
  checkUpdateAvailable,
  reload,
});
