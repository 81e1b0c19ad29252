import { reach } from '@/core/registry';
import { timeSince } from '@/core/util/common';
import { DISCOVERY } from './legacy/session';

const DISTANCE = 30_000;

let lastCheck = 0;

/**
 * Every client brings its refusals by here. After a 401 the platform is asked whether the session still exists:
 * if not, the answer ends it on this page as well.
 */
export function noticeRefusal(status: number): void {
  if (status !== 401 || !reach('we.authMgr').getUser() || timeSince(lastCheck) < DISTANCE) return;
  lastCheck = Date.now();
  reach('we.api').discover({}, { headers: { Accept: DISCOVERY } });
}
