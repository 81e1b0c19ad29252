import { type Mock, vi } from 'vitest';
import { Deferred } from '@/core/deferred';
import { provideOnDemand } from '@/core/on-demand';
import { onDemand } from '@/startup/on-demand';
import type { ApiCallContext } from './call-context';
import type { ApiErrorRecord } from './errors';

/** What the roads to the platform find around them: a session, the error manager and the growl. */
export const session = {
  createRequestId: () => 'request-1',
  getCsrfToken: (): string | null => 'csrf-1',
  getUserId: (): string | null => 'u1',
  hasUser: () => true,
};
(window.we as Record<string, unknown>).authMgr = session;

export const showGrowl = vi.fn();

type Outcome = (record: ApiErrorRecord, context: Required<ApiCallContext>) => Deferred;

/** Decides about terms that are still to be confirmed and knows no other failure. */
export const decide: Mock<Outcome> = vi.fn();

const errorMgr = {
  _findErrorHandler: (record?: ApiErrorRecord) => (record?.identifier === 40325 ? {} : null),
  handleError: (record: ApiErrorRecord, context: Required<ApiCallContext>) =>
    record?.identifier === 40325 ? decide(record, context) : new Deferred().reject(record, context),
};

provideOnDemand({
  ...onDemand,
  growl: async () => ({ showGrowl }),
  errorMgr: async () => ({ errorMgr }),
} as unknown as typeof onDemand);

/** Replies come from the list, the last one again and again; an error stands for a lost connection. */
export function answerWith(...replies: Array<Response | Error>): Mock<typeof fetch> {
  let position = 0;
  return vi.spyOn(window, 'fetch').mockImplementation(async () => {
    const reply = replies[Math.min(position++, replies.length - 1)] as Response | Error;
    if (reply instanceof Error) throw reply;
    return reply.clone();
  });
}

export const json = (body: unknown, status = 200): Response => Response.json(body, { status });
