import { decode } from '@/core/util/url-parameters';

/** The error record with which a failed single sign-on comes back: JSON text, encoded once or twice. */
export function readErrorParameter(text?: string): object | null {
  try {
    return JSON.parse(decode(text ?? ''));
  } catch {
    return null;
  }
}
