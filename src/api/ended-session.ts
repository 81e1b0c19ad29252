import { reach, tryReach } from '@/core/registry';
import { timeSince, wait } from '@/core/util/common';
import { DISCOVERY } from './app-info';
import { type ApiErrorRecord, ApiHttpError, HTTPError, readErrorRecord } from './errors';

const DISTANCE = 30_000;
/** The platform may first ask the person something, and their answer may be what waits here for the session. */
const LONGEST_RENEWAL = 10_000;

let lastCheck = 0;
let renewal: Promise<unknown> | undefined;

/**
 * Every client brings its refusals by here. After a 401 the platform is asked whether the session still exists:
 * if not, the answer ends it on this page as well.
 */
export function noticeRefusal(status: number): void {
  if (status !== 401 || !reach('we.authMgr').getUser() || timeSince(lastCheck) < DISTANCE) return;
  lastCheck = Date.now();
  discover();
}

const discover = () => reach('we.api').discover({}, { headers: { Accept: DISCOVERY } });

/** The platform refuses what carries the token of a session that another tab has meanwhile renewed. */
export const isTokenRefusal = (error: unknown): boolean =>
  (error as ApiErrorRecord | null)?.type === 'CsrfTokenInvalidException';

/**
 * Called as a request leaves. The answer learns the present session once the token was refused, and tells whether the
 * request may be sent again: for the same person alone.
 */
export function noteSender(): (refusal: unknown) => Promise<boolean> {
  const session = tryReach('we.authMgr');
  const userId = session?.getUserId();
  const token = session?.getCsrfToken();
  return async (refusal) => {
    if (!session || !isTokenRefusal(refusal)) return false;
    if (session.getCsrfToken() === token) {
      renewal ??= Promise.race([discover(), wait(LONGEST_RENEWAL)])
        .catch(() => {})
        .finally(() => {
          renewal = undefined;
        });
      await renewal;
    }
    return session.getUserId() === userId && session.getCsrfToken() !== token;
  };
}

/** Sends a request, and once more where only the token was outdated. */
export async function sendInSession<Reply>(send: () => Promise<Reply>, repeat = send): Promise<Reply> {
  const mayRepeat = noteSender();
  try {
    return await send();
  } catch (failure) {
    if (await mayRepeat(await recordOf(failure))) return repeat();
    throw failure;
  }
}

function recordOf(failure: unknown): ApiErrorRecord | null | Promise<ApiErrorRecord | null> {
  if (failure instanceof HTTPError) return readErrorRecord(failure.response);
  return failure instanceof ApiHttpError ? failure.record : null;
}
