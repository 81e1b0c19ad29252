import { stripTags } from '@/core/text/html-text';
import { sanitize } from '@/core/util/html';
import { ContentMode } from '../../richtext/ContentMode';

type Derive = (text: string) => Record<string, string>;

interface Derivation {
  /** The field from which others follow. */
  slug: string;
  derive: Derive;
}

const MARKUP = /<\/?[a-z][^>]*>/i;

/** Readers find updates and pictures by a title, which nobody writes. */
const DERIVATIONS: Partial<Record<ContentMode, Derivation[]>> = {
  [ContentMode.UpdatePost]: [
    {
      slug: 'content',
      derive: (text) => ({
        title: sanitize(stripTags(text, { convertOwnTags: true }), 'flat'),
        teaser: stripTags(text, { convertOwnTags: true, keepOtherTags: true }),
      }),
    },
  ],
  [ContentMode.PicturePost]: [
    {
      slug: 'content',
      derive: (text) => ({
        title: sanitize(stripTags(text, { keepOtherTags: true, cleanWhitespace: true }), 'flat'),
      }),
    },
    { slug: 'title', derive: () => ({ content: '' }) },
  ],
};

/** What follows from the value of a field. */
export function deriveFields(contentType: ContentMode, slug: string, value: unknown): Record<string, string> {
  const text = typeof value === 'string' ? value : '';
  return DERIVATIONS[contentType]?.find((entry) => entry.slug === slug)?.derive(text) ?? {};
}

/** The same for a change; what followed from a text that is gone goes with it. */
export function deriveChanges(
  contentType: ContentMode,
  slug: string,
  value: unknown,
): Record<string, string | null> {
  if (contentType === ContentMode.ArticlePost && slug === 'title') {
    const title = (value as string | null) ?? '';
    return { title: MARKUP.test(title) ? sanitize(title, 'flat') : title };
  }
  const derived = deriveFields(contentType, slug, value);
  if (value || slug !== 'content') return derived;
  return Object.fromEntries(Object.keys(derived).map((name) => [name, null]));
}
