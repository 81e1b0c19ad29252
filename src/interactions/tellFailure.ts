import { ApiHttpError } from '@/api/errors';
import { defaultOnError } from '@/core/ui/forms';

/** Says why a press did nothing or was taken back: for code that did not come, and for calls that leave it to us. */
export const tellFailure = (error: unknown): void =>
  defaultOnError(error instanceof ApiHttpError ? error.record : error);
