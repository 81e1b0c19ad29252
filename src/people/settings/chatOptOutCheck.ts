import { NavigationMgr } from '@/navigation/NavigationMgr';

/** Opens the chat below the closed settings anew: they may have changed whether one takes part in it. */
export function chatOptOutCheck(): void {
  const page = NavigationMgr.history.at(-1);
  if (page?.id === 'chat') NavigationMgr.goTo(`/content/chat/${page.menuItemID}`);
}
