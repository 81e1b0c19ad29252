import { type ApiErrorRecord, ApiHttpError, ApiNetworkError } from '@/api/errors';
import { isMissingCode } from '@/core/on-demand';
import { defaultOnError } from '@/core/ui/forms';

/** Says why a press did nothing or was taken back: for code that did not come, and for calls that leave it to us. */
export const tellFailure = (error: unknown): void => defaultOnError(recordOf(error));

function recordOf(error: unknown): unknown {
  if (error instanceof ApiNetworkError || isMissingCode(error)) {
    return { type: 'req-abort-bad-connection' } satisfies ApiErrorRecord;
  }
  if (!(error instanceof ApiHttpError)) return error;
  // Anything but a record is the page of some server on the way.
  const isRecord = error.body !== null && typeof error.body === 'object';
  return isRecord ? error.body : ({ type: 'unknown-error' } satisfies ApiErrorRecord);
}
