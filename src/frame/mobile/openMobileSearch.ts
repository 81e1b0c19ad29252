import { delayedFocus } from '@/core/ui/forms';
import { NavigationMgr } from '@/navigation/NavigationMgr';

/** The search slides in before its field can take the focus. */
const ARRIVAL = 500;

export function openMobileSearch(): void {
  delayedFocus(() => document.getElementById('app-search-input'), ARRIVAL);
  NavigationMgr.goTo('/search-mobile', { forceOverlay: true });
}
