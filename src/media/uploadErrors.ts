import { ApiHttpError, ApiNetworkError } from '@/api/errors';
import { i18n } from '@/core/i18n';
import { defaultOnError } from '@/core/ui/forms';
import { defaultOnUploadError } from '@/core/ui/upload-errors';
import { parsed } from '@/core/util/common';

interface FailedUpload {
  type?: string;
  identifier?: number;
  message?: string;
}

/** The error texts name the format that the platform cannot read. */
const UNSUPPORTED_FORMAT = 40003;
/** Servers on the way say it by the status alone. */
const TOO_BIG = 4130071;

/** What the upload client fails with, as far as it is read here. */
interface ClientFailure extends Error {
  originalRequest?: object | null;
  originalResponse?: { getStatus(): number; getBody(): string } | null;
}

/** Whether the fault lies in the file itself, so that another attempt would not help. */
export function describeUploadError(
  error: unknown,
): 'malware' | 'rejected' | 'unsupported' | 'unreadable' | 'tooBig' | 'other' {
  const { type, message = '', identifier } = toErrorRecord(error);
  if (type === 'FileUpload.unreadable') return 'unreadable';
  if (message.includes('anti-malware check')) return 'malware';
  if (message.includes('Media type has been rejected.')) return 'rejected';
  if (type === 'too-big' || identifier === TOO_BIG) return 'tooBig';
  return identifier === UNSUPPORTED_FORMAT ? 'unsupported' : 'other';
}

/** Tells the user why a file has not arrived. */
export function showUploadError(error: unknown, sizeLimit: number): void {
  const refusal = REFUSALS[describeUploadError(error)];
  if (refusal) defaultOnError(i18n.get(refusal));
  else defaultOnUploadError(toErrorRecord(error), sizeLimit);
}

const REFUSALS: Partial<Record<ReturnType<typeof describeUploadError>, string>> = {
  malware: 'error.FileUpload.MalwareFoundException',
  rejected: 'error.FileUpload.FileTypeNotAllowed',
};

/** Services fail with the platform's record, or with an error that holds it; the upload client has its text. */
function toErrorRecord(error: unknown): FailedUpload {
  if (error instanceof ApiNetworkError) return { type: 'req-abort-bad-connection' };
  if (error instanceof ApiHttpError) return error.record;
  const { originalRequest, originalResponse } = (error ?? {}) as ClientFailure;
  if (originalResponse) {
    const record = asRecord(originalResponse.getBody());
    return !record.identifier && originalResponse.getStatus() === 413 ? { type: 'too-big' } : record;
  }
  if (originalRequest) return { type: 'req-abort-bad-connection' };
  return asRecord(error);
}

/** A proxy on the way answers with a page of its own, or with nothing. */
function asRecord(value: unknown): FailedUpload {
  const record = typeof value === 'string' ? parsed(value) : value;
  return typeof record === 'object' && record !== null ? record : { message: String(value) };
}
