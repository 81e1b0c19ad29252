import type { ApiErrorRecord } from './errors';

/** How far the clocks of the platform and of the device may differ, in milliseconds. */
const CLOCKS = 60_000;

/** Records whose answer has come. They are no answer to anything else that was sent. */
export const answered = new Set<string>();

/**
 * What the platform has stored, as it answers it. A reply without an id came from somebody on the way: whoever takes it
 * for a success throws away what was written.
 */
export function storedRecord<Stored extends { id?: string }>(reply: Stored | null | undefined): Stored {
  if (!reply?.id) throw { type: 'unknown-error' } satisfies ApiErrorRecord;
  answered.add(reply.id);
  return reply;
}

/** Whether a record can be of a request that was sent at the time. */
export const isStoredSince = (stored: string | null | undefined, sentAt: number): boolean =>
  Date.parse(stored ?? '') > sentAt - CLOCKS;
