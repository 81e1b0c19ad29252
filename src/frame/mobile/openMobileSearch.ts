import { isBuilt } from '@/core/on-demand';
import { delayedFocus } from '@/core/ui/forms';
import { NavigationMgr } from '@/navigation/NavigationMgr';

/** The search slides in before its field can take the focus. */
const ARRIVAL = 500;

/** Phones have a search of their own. */
export const hasMobileSearch = (): boolean => isBuilt('mobileSearch');

export function openMobileSearch(): void {
  delayedFocus(() => document.getElementById('app-search-input'), ARRIVAL);
  NavigationMgr.goTo('/search-mobile', { forceOverlay: true });
}
