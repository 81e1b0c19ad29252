import { type ApiErrorRecord, ApiHttpError } from '@/api/errors';
import { isMissingCode } from '@/core/on-demand';
import { defaultOnError } from '@/core/ui/forms';

/** Says why a press did nothing or was taken back: for code that did not come, and for calls that leave it to us. */
export const tellFailure = (error: unknown): void => defaultOnError(recordOf(error));

function recordOf(error: unknown): unknown {
  if (isMissingCode(error)) {
    return { type: 'req-abort-bad-connection' } satisfies ApiErrorRecord;
  }
  return error instanceof ApiHttpError ? error.record : error;
}
