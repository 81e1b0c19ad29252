import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { NavigationMgr } from '../NavigationMgr';
import { getPageObjects } from './pageObjects';
import { type Answer, asPageSuffix, older, onPhones, routed, type Visit } from './rule';

/** "/settings/…" of signed-in people. */
export async function settings(visit: Visit): Promise<Answer> {
  const [area, page, detail] = visit.segments;
  if (area !== 'settings') return undefined;
  const pages = await getPageObjects();
  switch (page) {
    case 'groups':
      if (FlagMgr.has('MODERN_MY_GROUPS')) return routed(visit, { target: '/mygroups', overlay: onPhones() });
      if (AuthMgr.hasGroups()) return groups(visit);
      break;
    case 'email':
      if (AuthMgr.canEditPrimaryEmail()) return routed(visit, { overlay: onPhones() });
      break;
    case 'password':
      if (!AuthMgr.isSSOUserOnly()) return routed(visit, { overlay: onPhones() });
      break;
    case 'language':
    case 'passkeys':
      return routed(visit, { overlay: onPhones() });
    case 'integration':
      if (!App.isMobile) break;
      return older(visit, pages.ConnectedAccountPage, '/settings/integration', { integrationTarget: detail });
    case 'notifications':
      return older(visit, pages.NotificationSettingsPage, '/settings/notifications');
    case 'account':
      return older(visit, pages.AccountSettingsPage, '/settings/account');
  }
  return older(visit, pages.UserSettingsPage, '/settings', { asPage: page === 'page' });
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
