import { NavigationMgr } from '@/navigation/NavigationMgr';

/** The closed settings may have changed whether one takes part in the chat below them. */
export function chatOptOutCheck(): void {
  const page = NavigationMgr.history.at(-1);
  if (page?.id === 'chat') page.refresh?.();
}
