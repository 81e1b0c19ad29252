/* Only scripts of tenants use these. */
import { parseInert } from './dom';
import {
  _rules,
  encodeHTML,
  rulesOf,
  type SanitizeMode,
  type SanitizeOptions,
  type SanitizeRules,
  sanitize,
} from './html';

/**
 * Takes empty paragraphs and line breaks in any mixture, but only at the very end:
 * "a<br><p>&nbsp;</p>" leaves "a".
 */
const TRAILING_NEW_LINES = /(?:<p\b[^>]*>(?:\s|&nbsp;)*<\/p>|<br\s*\/?>)+$/;

interface ScriptOptions extends SanitizeOptions {
  removeTrailingNewLines?: boolean;
  encodeHTML?: boolean;
}

export function sanitizeForScripts(
  text: unknown,
  mode?: SanitizeMode | SanitizeRules | null,
  options?: ScriptOptions | null,
): string {
  const markup = sanitize(text, mode, options);
  // Cutting needs the very object `_rules.basic`: with other rules the option has no effect.
  const isCut = options?.removeTrailingNewLines && rulesOf(mode) === _rules.basic;
  const clean = isCut ? markup.replace(TRAILING_NEW_LINES, '') : markup;
  // Encoding comes last, because the pattern for trailing lines looks for tags, which encoded text
  // no longer has.
  return options?.encodeHTML ? (encodeHTML(clean) ?? '') : clean;
}

/** Attribute values of titled widgets are edited as markup; they leave here as plain text. */
export function sanitizeWidgetTitleAttributes(html: string): string {
  const body = parseInert(html);
  for (const element of body.querySelectorAll('[widget-title]')) {
    for (const attribute of element.attributes) {
      // Values without "<" are left exactly as written, since cleaning could change their other
      // characters.
      if (attribute.value.includes('<')) attribute.value = sanitize(attribute.value, 'flat');
    }
  }
  return body.innerHTML;
}

export function validateTag(name: string): boolean {
  return /^[a-z0-9:_-]*$/.test(name);
}
