import { AppLifecycleMgr } from '@/core/lifecycle';
import { AnalyticsMgr } from '@/core/tracking';

const TRACKED_PATHS = '/content/page';

let shown: { path: string; openedAt: number; inactive: number } | undefined;
let pausedAt: number | undefined;

/** Another path is shown. Tells how long the one before it was looked at, without the time in the background. */
export function trackPathTime(path: string): void {
  if (!shown) followLifecycle();
  const now = Date.now();
  if (shown?.path.startsWith(TRACKED_PATHS)) {
    AnalyticsMgr.trackActivity('PageLeft', {
      path: shown.path,
      timeSpentMilliseconds: now - shown.openedAt - shown.inactive,
    });
  }
  shown = { path, openedAt: now, inactive: 0 };
}

function followLifecycle(): void {
  AppLifecycleMgr.subscribeToPause(() => {
    pausedAt = Date.now();
  });
  AppLifecycleMgr.subscribeToResume(() => {
    if (shown && pausedAt) shown.inactive += Date.now() - pausedAt;
    pausedAt = undefined;
  });
}
