import { plainText, sanitize } from '@/core/util/html';

/** The values of a form: for each content locale one by the key of its field. */
export type FormContents = Record<string, Record<string, unknown> | null | undefined>;

const MOST_PASSES = 10;

/** One field in all locales, fit for showing; `basic` keeps the formatting of a text. Null: there is no value. */
export function getContentsBySlug(
  slug: string,
  contents: FormContents,
  basic = false,
): Record<string, unknown> {
  const read = (value: unknown) => {
    if (typeof value !== 'string') return value || null;
    return (basic ? sanitize(value, 'basic', { allowComments: true }) : toText(value)) || null;
  };
  return Object.fromEntries(
    Object.entries(contents).map(([locale, values]) => [locale, read(values?.[slug])]),
  );
}

/** What was encoded several times may hold markup again. What never ends is not worth reading. */
function toText(value: string): string {
  let text = value;
  for (let pass = 0; pass < MOST_PASSES; pass++) {
    const next = plainText(text);
    if (next === text || !next) return next;
    text = next;
  }
  return '';
}
