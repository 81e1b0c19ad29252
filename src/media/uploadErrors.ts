import { ApiHttpError, ApiNetworkError } from '@/api/errors';
import { i18n } from '@/core/i18n';
import { defaultOnError } from '@/core/ui/forms';
import { defaultOnUploadError } from '@/core/ui/upload-errors';

interface FailedUpload {
  type?: string;
  identifier?: number;
  message?: string;
}

/** The error texts name the format that the platform cannot read. */
const UNSUPPORTED_FORMAT = 40003;

/** What the upload client fails with, as far as it is read here. */
interface ClientFailure extends Error {
  originalRequest?: object | null;
  originalResponse?: { getBody(): string } | null;
}

/** Whether the platform has refused the file itself: another attempt would not help. */
export function describeUploadError(error: unknown): 'malware' | 'rejected' | 'unsupported' | 'other' {
  const { message = '', identifier } = toErrorRecord(error);
  if (message.includes('anti-malware check')) return 'malware';
  if (message.includes('Media type has been rejected.')) return 'rejected';
  return identifier === UNSUPPORTED_FORMAT ? 'unsupported' : 'other';
}

/** Tells the user why a file has not arrived. Without a better reason it may have been larger than the limit. */
export function showUploadError(error: unknown, sizeLimit: number): void {
  const refusal = REFUSALS[describeUploadError(error)];
  const record = toErrorRecord(error);
  if (refusal) defaultOnError(i18n.get(refusal));
  // A server that only stumbles says nothing of the size, which was checked before.
  else if (record.type === 'unknown-error' || record.type?.includes('wrong-type')) defaultOnError(record);
  else defaultOnUploadError(record, sizeLimit);
}

const REFUSALS: Partial<Record<ReturnType<typeof describeUploadError>, string>> = {
  malware: 'error.FileUpload.MalwareFoundException',
  rejected: 'error.FileUpload.FileTypeNotAllowed',
};

/** Services fail with the platform's record, or with an error that holds it; the upload client has its text. */
function toErrorRecord(error: unknown): FailedUpload {
  if (error instanceof ApiNetworkError) return { type: 'req-abort-bad-connection' };
  if (error instanceof ApiHttpError) return asRecord(error.body);
  const { originalRequest, originalResponse } = (error ?? {}) as ClientFailure;
  if (originalResponse) return asRecord(originalResponse.getBody());
  if (originalRequest) return { type: 'req-abort-bad-connection' };
  return asRecord(error);
}

/** A proxy on the way answers with a page of its own, or with nothing. */
function asRecord(value: unknown): FailedUpload {
  const record = typeof value === 'string' ? parse(value) : value;
  return typeof record === 'object' && record !== null ? record : { message: String(value) };
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
