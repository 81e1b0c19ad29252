import { type ErrorRecord, i18n } from '../i18n';
import { formatBytes, getMaxFileUploadSize } from '../util/bytes';
import { defaultOnError } from './forms';

/** Says why a file has not arrived. Where nobody gives a reason, it may have been too big. */
export function defaultOnUploadError(error?: unknown, sizeLimit?: number): void {
  const failed = (error ?? {}) as ErrorRecord;
  if (failed.identifier !== 40003 && failed.type === 'medialibrary-register') return;
  // A server that stumbles says nothing of the file.
  if (failed.type?.startsWith('InternalServerError')) defaultOnError({ type: 'unknown-error' });
  else if (hasReason(failed)) defaultOnError(error);
  else {
    const limit = formatBytes(sizeLimit || getMaxFileUploadSize());
    defaultOnError(i18n.get('error.FileUpload.possibly-too-big', [limit]));
  }
}

function hasReason({ type, identifier }: ErrorRecord): boolean {
  if (!type || identifier === 40003 || /^(?:req-|Malware)/.test(type)) return true;
  // Their texts speak of the fields of a form.
  if (/^(?:Invalid|Missing)Parameter/.test(type)) return false;
  return [type, `api.${identifier}`].some((name) => i18n.get(`error.${name}`, null, null) !== null);
}
