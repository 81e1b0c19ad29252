import { i18n } from '../i18n';
import { formatBytes, getMaxFileUploadSize } from '../util/bytes';
import { defaultOnError } from './forms';

/** Failed uploads whose own message tells more than the size limit. */
const TELLING_UPLOAD_ERRORS = ['req-abort-bad-connection', 'req-abort-server-down', 'MalwareFoundException'];

/** A failed upload without a telling message has most likely been too big. */
export function defaultOnUploadError(error?: unknown, sizeLimit?: number): void {
  const { type, identifier } = (error ?? {}) as { type?: string; identifier?: number };
  if (identifier !== 40003 && type === 'medialibrary-register') return;
  const isTelling = identifier === 40003 || !type || TELLING_UPLOAD_ERRORS.includes(type);
  const limit = formatBytes(sizeLimit || getMaxFileUploadSize());
  defaultOnError(isTelling ? error : i18n.get('error.FileUpload.possibly-too-big', [limit]));
}
