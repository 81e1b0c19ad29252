import { sanitize } from '@/core/util/html';
import { decode } from '@/core/util/url-parameters';

/**
 * The error record with which a failed single sign-on comes back: JSON text, encoded once or twice. Anybody can send
 * a link: its words are shown as words, never as markup that could cover the sign-in page.
 */
export function readErrorParameter(text?: string): object | null {
  try {
    return JSON.parse(decode(text ?? ''), (_, value) =>
      typeof value === 'string' ? sanitize(value, 'flat') : value,
    );
  } catch {
    return null;
  }
}
