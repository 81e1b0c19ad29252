import { FlagMgr } from '@/core/flags';

const WORD = '[\\p{L}0-9][\\p{L}0-9_]*';
const HASHTAG = new RegExp(`#${WORD}`, 'u');
const NOT_IN_WORDS = /[^\p{L}0-9_]/gu;

/** Letters of any script, digits and "_". */
export function cleanHashtag(text: string, withHash = false): string {
  const word = text.replace(NOT_IN_WORDS, '');
  return withHash && word ? `#${word}` : word;
}

export const isValidHashtag = (text: string, withHash = false): boolean =>
  new RegExp(`^${withHash ? '#' : ''}${WORD}$`, 'u').test(text);

/** What is no hashtag shows as the text that it was written as. */
export const withSign = (label: string): string => label && `#${label.replace(/^#/, '')}`;

/** The first hashtag of a text, with what stands before and after it. */
export function findHashtag(text: string): { before: string; hashtag: string; after: string } | null {
  const match = HASHTAG.exec(text);
  if (!match) return null;
  const [hashtag] = match;
  return {
    before: text.slice(0, match.index),
    hashtag,
    after: text.slice(match.index + hashtag.length),
  };
}

export function addressOfHashtag(word: string): string {
  const page = FlagMgr.has('HASHTAGS_EXPLORE_PAGE') ? 'hashtag' : 'search';
  return `/${page}/${encodeURIComponent(word)}`;
}
