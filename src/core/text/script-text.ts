/* Only scripts of tenants use these. */
import { dateDistanceInDays } from './dates';

export function stripEmoji(text?: string | null): string {
  return (text ?? '').replace(/[\u{E000}-\u{F8FF}\u{1F300}-\u{1F5FF}]/gu, '');
}

/** One line, single blanks, none at the end. */
export function cleanString(text?: string | null): string {
  return (text ?? '')
    .replace(/[\r\n]/g, '')
    .replace(/\s+/g, ' ')
    .replace(/(?:\s|&nbsp;)$/, '');
}

const UMLAUTS: Record<string, string> = { ä: 'ae', ö: 'oe', ü: 'ue', ß: 'ss' };
const COMPANY_FORMS = / (?:ag$|e\.v\.|gbr|gmbh|ggmbh|ohg|& co\. kgaa|& co\. kg|(?:corp|inc|ltd|co)\.?$)/g;

/** A short name made of letters, digits and hyphens, without the company's legal form. */
export function createSlug(text: string): string {
  return text
    .toLowerCase()
    .replace(/[äöüß]/g, (letter) => UMLAUTS[letter] as string)
    .replace(COMPANY_FORMS, '')
    .replace(/[^a-z0-9-]/g, '');
}

/** The runs of characters that the longer text has beyond the shorter one. */
export function getStrDiff(first: string, second: string): string[] {
  const [longer, shorter] = first.length > second.length ? [first, second] : [second, first];
  const runs: string[] = [];
  let run = '';
  let cursor = 0;
  for (const character of longer.split('')) {
    if (character !== shorter[cursor]) {
      run += character;
      continue;
    }
    cursor++;
    if (run) runs.push(run);
    run = '';
  }
  if (run) runs.push(run);
  if (cursor < shorter.length - 1) runs.push(shorter.slice(cursor));
  return runs;
}

export function regExpEscape(text?: string | null): string {
  return (text ?? '').replace(/[-[\]{}()*+!<=:?./\\^$|#,\s]/g, '\\$&');
}

export function normalizeHTMLString(html: string): string {
  return html.trim().replace(/>\s+</g, '><');
}

/** Whether the date lies more than the margin (in milliseconds) before the reference. */
export function dateIsPast(date: Date, reference = new Date(), margin = 0): boolean {
  return reference.getTime() - date.getTime() > (Number(margin) || 0);
}

export function dateIsToday(date: Date): boolean {
  return dateDistanceInDays(date) === 0;
}
