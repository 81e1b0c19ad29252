import { App } from '@/core/app';
import { we } from '@/core/device';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { reach, tryReach } from '@/core/registry';
import { uiState } from '@/core/ui/state';
import { isAdminPanel, isClient } from './record';
import type { SessionInfo, User } from './types';

/** Whether the next record belongs to somebody else, or to the same person in another standing. */
export function isIdentityChange(current: SessionInfo | null, next: SessionInfo | null): boolean {
  const before = current?.user;
  const after = next?.user;
  // A stored stub says that somebody was signed in, not who.
  const isStub = Boolean(current?.hasUser);
  if (before && after && (before.branch?.id !== after.branch?.id || before.status !== after.status))
    return true;
  if (before?.id !== after?.id && !isStub) return true;
  if (!before && isStub && !after) return true;
  return Boolean(current && next) && Boolean(current?.type) !== Boolean(next?.type);
}

/** What is told then; the text stands under this word. */
export const SIGNED_IN_ELSEWHERE = { type: 'signed-in-elsewhere' };

/** Another tab has signed this page's person out, and the next one in. */
export const isSomebodyElse = (user?: User | null, next?: User | null): boolean =>
  Boolean(user?.id && !user.temporary && next) && user?.id !== next?.id;

/** Loads the client anew for the session that has just been stored. */
export function leavePage(
  previous: SessionInfo | null,
  next: SessionInfo | null,
  cameFromTeams: boolean | null,
): void {
  const isReplaced = isSomebodyElse(previous?.user, next?.user);
  if (we.mobile && isClient() && !isReplaced) {
    App.reload();
    return;
  }
  const isVerified = !previous?.user && next?.user && tryReach('NavigationMgr')?.getPage()?.id === 'verify';
  if (isAdminPanel() && we.mobile && isVerified) {
    location.assign('/');
    return;
  }
  const { embedMode } = uiState;
  const query = [
    embedMode && `embedMode=${embedMode}`,
    cameFromTeams && 'openSSOFlowInTeamsPopup',
    isReplaced && `error=${encodeURIComponent(JSON.stringify(SIGNED_IN_ELSEWHERE))}`,
  ];
  const text = query.filter(Boolean).join('&');
  const address = (isAdminPanel() ? '/admin' : '/') + (text && `?${text}`);
  reach('we.history').leave(() => location.assign(address));
}

/** The texts of this page stay in the language that it was loaded with. */
export async function offerLanguageReload(previous: User | null | undefined, user: User): Promise<void> {
  if (previous && previous.config?.locale !== user.config?.locale) {
    if (we._localeChangedByUser) {
      // On phones the settings lie above the page that people want to read in their language.
      tryReach('NavigationMgr')?.hideAllOverlays(null, { skipTransition: true });
      App.reload();
      return;
    }
    if (i18n.needsLanguageUpdate()) await askForReload();
  }
  i18n.checkLocaleAfterLoad();
}

async function askForReload(): Promise<void> {
  const { Dialog } = await load('dialog');
  const dialog = new Dialog(
    {
      type: 'confirm',
      content: i18n.get('settings.language.confirm.text'),
      cancelButtonText: i18n.get('settings.language.confirm.cancel'),
      okButtonText: i18n.get('settings.language.confirm.ok'),
      autoHide: false,
    },
    () => App.reload(),
    () => dialog.hide(),
  );
}
