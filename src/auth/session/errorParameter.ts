import { encodeHTML, sanitize } from '@/core/util/html';
import { decode } from '@/core/util/url-parameters';

/**
 * The error record with which a failed single sign-on comes back: JSON text, encoded once or twice. Anybody can send
 * a link: its words are shown as words. They neither are markup, which could cover the sign-in page, nor end an
 * attribute of the text that they stand in.
 */
export function readErrorParameter(text?: string): object | null {
  try {
    return JSON.parse(decode(text ?? ''), (_, value) =>
      typeof value === 'string' ? encodeHTML(sanitize(value, 'flat')) : value,
    );
  } catch {
    return null;
  }
}
