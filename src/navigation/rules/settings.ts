import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { NavigationMgr } from '../NavigationMgr';
import { getPageObjects } from './pageObjects';
import { type Answer, asPageSuffix, older, type Visit } from './rule';

/** "/settings/…" of signed-in people, as far as it is no page of its own. */
export async function settings(visit: Visit): Promise<Answer> {
  const [, page] = visit.segments;
  const { NotificationSettingsPage, UserSettingsPage } = await getPageObjects();
  if (page === 'groups' && AuthMgr.hasGroups()) return groups(visit);
  if (page === 'notifications') return older(visit, NotificationSettingsPage, '/settings/notifications');
  return older(visit, UserSettingsPage, '/settings', { asPage: page === 'page' });
}

/** The group manager: a page on phones, a dialog above the current page on the desktop. */
async function groups(visit: Visit): Promise<Answer> {
  const { GroupManager } = await getPageObjects();
  const filter = Object.fromEntries(new URLSearchParams(visit.data.search || location.search));
  if (App.isMobile) {
    const asPage = visit.segments[2] === 'page';
    return older(visit, GroupManager, `/settings/groups${asPageSuffix(asPage)}`, { asPage, filter });
  }
  const manager = await GroupManager();
  if (!NavigationMgr.page) await openHome();
  if (!manager.widget) manager.show({ filter });
  return 'handled';
}

/** The first address of this page load may be that of a dialog, which needs a page beneath it. */
function openHome(): Promise<void> {
  return new Promise((shown) => {
    const stop = NavigationMgr.on('onNavigate', () => {
      stop();
      shown();
    });
    NavigationMgr.redirect(App.homeLink);
  });
}
