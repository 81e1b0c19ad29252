import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { SessionInfo } from '@/auth/session/types';
import { i18n } from '@/core/i18n';
import { AppLifecycleMgr } from '@/core/lifecycle';
import { hideGrowl, showGrowl } from '@/design/legacy/Growl';
import { hasPublicArea } from './we-helpers';

let subscription = '';

/** For those whose session has ended while they write: the sign-in gets a tab of its own, and the text stays here. */
export async function offerSignIn(): Promise<void> {
  const visitor = await askWhoIsThere();
  // Visitors of a public area are not asked to sign in.
  const link = visitor && hasPublicArea(visitor) ? '/?action=signin' : '/';
  const notice = showGrowl(i18n.get('session.ended', [link]), { sticky: true });
  AppLifecycleMgr.unsubscribe(subscription);
  subscription = AppLifecycleMgr.subscribeToResume(async () => {
    const session = await askWhoIsThere();
    // The refresh of the app deals with everybody else.
    if (!session?.user || session.user.id !== AuthMgr.getUserId()) return;
    AppLifecycleMgr.unsubscribe(subscription);
    hideGrowl(notice);
    showGrowl(i18n.get('session.continued'), { type: 'success', role: 'status', ariaLive: 'polite' });
  });
}

/** Without an effect on this page. */
const askWhoIsThere = (): Promise<SessionInfo | null> =>
  Promise.resolve(api.discover({}, { sessionProcessing: false })).catch(() => null);
