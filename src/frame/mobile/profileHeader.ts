import { isNotificationCenterAvailable } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { renderActor } from '@/core/ui/actor';
import { DomUtil } from '@/core/util/dom';

const PICTURE_SIZE = 28;
/** On narrower screens the names stand below each other. */
const NARROW = 360;

/** The top of the drawer: who is signed in. */
export function createProfileHeader(): HTMLElement {
  const header = DomUtil.createEl('div', 'profile-header');
  const showUser = (user: User | null) => {
    header.querySelector('.actor')?.remove();
    const actor = renderActor(
      { ...user, entityType: 'user' },
      {
        withImage: true,
        imageSize: PICTURE_SIZE,
        linkAll: true,
        separate: hasIconMenu() && window.innerWidth < NARROW,
        allowEmptyName: true,
      },
    );
    header.prepend(actor);
  };
  showUser(AuthMgr.getUser());
  AuthMgr.on('userSystemProfileFieldChanged', showUser);
  void findShortcuts().then((element) => element && header.append(element));
  return header;
}

/** Small iOS devices show the user's own pages as icons beside the name. */
export const hasIconMenu = (): boolean => App.isIOS && App.isCompact;

async function findShortcuts(): Promise<HTMLElement | undefined> {
  if (!AuthMgr.hasUser()) return undefined;
  if (hasIconMenu()) return (await import('../header/UserMenu')).userMenu.getList();
  if (!isNotificationCenterAvailable()) return undefined;
  return (await load('notificationBell')).renderNotificationBell();
}
