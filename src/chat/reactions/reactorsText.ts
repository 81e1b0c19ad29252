import { formatList, plural } from '../format/lists';
import type { ChatTexts } from '../format/people';

export const NAMED_REACTORS = 3;

/** "Ana, Ben, Cleo and 2 others reacted with heart" */
export function summarizeReactors(
  /** Of the first ones. */
  names: string[],
  total: number,
  reaction: string,
  texts: ChatTexts,
  locale: string,
): string {
  const others = total - NAMED_REACTORS;
  const entries = names.slice(0, NAMED_REACTORS);
  if (others > 0) entries.push(plural('n.others', others, texts, locale));
  return plural('reacted-with', entries.length, texts, locale, formatList(entries, locale), reaction);
}
