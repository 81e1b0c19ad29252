import { NavigationMgr } from '@/navigation/NavigationMgr';

/** The closed settings may have changed whether one takes part in the chat below them. */
export function chatOptOutCheck(): void {
  // An open conversation has an entry of its own above the chat, without an id.
  const page = NavigationMgr.history.findLast(({ id }) => id);
  if (page?.id === 'chat') page.refresh?.();
}
