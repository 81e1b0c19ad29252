import { i18n } from '@/core/i18n';
import { limitStringLength, stripTags } from '@/core/text/html-text';
import { sanitizeURL } from '@/core/ui/links';
import { decodeHTML, plainText } from '@/core/util/html';
import { fillPageText } from '@/pages/personalization';
import {
  type FilterOption,
  type SearchEntry,
  SearchFilterKey,
  type SearchIcon,
  SearchResultType,
} from './types';

/** A hit as the newer pages show it. */
export interface ResultRecord {
  id: string;
  type: string;
  /** Plain text. */
  title: string;
  /** Markup, whose "em" marks the words that were found. */
  content: string;
  url: string;
  imageUrl?: string;
  icon?: SearchIcon;
  authorId?: string;
  updatedAt?: Date;
  publishedAt?: Date;
  breadcrumbs: Array<{ title: string; url: string }>;
  score?: number;
}

export interface PersonRecord {
  id: string;
  name: string;
  description?: string;
  url?: string;
}

const LONGEST_CONTENT = 400;

export function toResultRecord(entry: SearchEntry): ResultRecord {
  const { id, type, title, link = '', image, icon, authorId, breadcrumbs = [], score } = entry;
  return {
    id,
    type,
    title: plainTitle(title),
    content: limitStringLength(excerptOf(entry), LONGEST_CONTENT, { suffix: '' }),
    url: sanitizeURL(link),
    imageUrl: image?.href,
    icon,
    authorId,
    updatedAt: toDate(entry.updatedAt),
    publishedAt: toDate(entry.publishedAt),
    breadcrumbs: breadcrumbs
      .map((step) => ({ title: plainTitle(step.title), url: sanitizeURL(step.link) }))
      .filter((step) => step.title),
    score,
  };
}

export function toPersonResult({ id, title, content, link }: SearchEntry): PersonRecord {
  return { id, name: plainTitle(title), description: content && plainText(content), url: link };
}

/** The found part of a text as its readers know it: pages name the reader and the company by placeholders. */
export function excerptOf({ type, content = '' }: SearchEntry): string {
  if (type !== SearchResultType.installation) return content;
  // A found word may be marked in the middle of one.
  return fillPageText(content.replace(/\{\{[^{}]+\}\}/g, (name) => name.replace(/<\/?em>/g, '')));
}

/** A title as text: the platform sends markup and character references. */
export const plainTitle = (title: string): string => decodeHTML(stripTags(title, { cleanWhitespace: true }));

/** The values of a filter by their names. Not every author has one. */
export const namedOptions = (key: string, options: FilterOption[] = []): FilterOption[] =>
  options.map(({ id, title }) => ({
    id,
    title: plainTitle(title ?? '') || (key === SearchFilterKey.author ? i18n.get('someone') : id),
  }));

function toDate(text?: string): Date | undefined {
  const date = new Date(text ?? '');
  return Number.isNaN(date.getTime()) ? undefined : date;
}
