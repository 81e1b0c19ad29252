import { ApiHttpError, ApiNetworkError } from '@/api/errors';
import { i18n } from '@/core/i18n';
import { defaultOnError, defaultOnUploadError } from '@/core/ui/forms';

interface FailedUpload {
  type?: string;
  message?: string;
}

/** What the upload client fails with, as far as it is read here. */
interface ClientFailure extends Error {
  originalRequest?: object | null;
  originalResponse?: { getBody(): string } | null;
}

/** Whether the platform has refused the file itself: by its malware scan, or for its type. */
export function describeUploadError(error: unknown): 'malware' | 'rejected' | 'other' {
  const { message = '' } = toErrorRecord(error);
  if (message.includes('anti-malware check')) return 'malware';
  return message.includes('Media type has been rejected.') ? 'rejected' : 'other';
}

/** Tells the user why a file has not arrived. Without a better reason it may have been larger than the limit. */
export function showUploadError(error: unknown, sizeLimit: number): void {
  const refusal = REFUSALS[describeUploadError(error)];
  const record = toErrorRecord(error);
  if (refusal) defaultOnError(i18n.get(refusal));
  else if (record.type?.includes('wrong-type')) defaultOnError(record);
  else defaultOnUploadError(record, sizeLimit);
}

const REFUSALS = {
  malware: 'error.FileUpload.MalwareFoundException',
  rejected: 'error.FileUpload.FileTypeNotAllowed',
  other: undefined,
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

function asRecord(value: unknown): FailedUpload {
  if (typeof value !== 'string') return (value ?? {}) as FailedUpload;
  try {
    return JSON.parse(value) as FailedUpload;
  } catch {
    return { message: value };
  }
}
