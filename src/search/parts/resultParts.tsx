import type { User } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { dateFormatter } from '@/core/text/dates';
import { fullName } from '@/core/ui/people';
import { decodeHTML, sanitize } from '@/core/util/html';
import type { ResultRecord } from '../records';
import type { DatePrefix } from '../types';

/** What opens outside the client opens in a window of its own. */
export const windowOf = (url: string) => ({
  target: url.startsWith('http') ? '_blank' : undefined,
  rel: 'noopener noreferrer',
});

/** The date that a section shows of its results. */
export const dateOf = ({ updatedAt, publishedAt }: ResultRecord, prefix?: DatePrefix): Date | undefined =>
  prefix && { updated: updatedAt, published: publishedAt }[prefix];

const LONG_DATE = { day: 'numeric', month: 'long', year: 'numeric' } as const;

export const ResultDate = ({ date }: { date: Date }) => (
  <time dateTime={date.toISOString()}>
    {dateFormatter(i18n.getClientLocaleForCorvantel(), LONG_DATE).format(date)}
  </time>
);

interface ResultBreadcrumbsProps {
  items: ResultRecord['breadcrumbs'];
  /** The trail stands inside a link and therefore has none itself. */
  withLink?: boolean;
}

/** Where a result lives. */
export function ResultBreadcrumbs({ items, withLink = false }: ResultBreadcrumbsProps) {
  return (
    // biome-ignore lint/a11y/noRedundantRoles: some browsers forget the role of a list without marks
    <ol role="list" className="search-result-breadcrumbs">
      {items.map(({ title, url }) => (
        <li key={url + title}>{withLink ? <span>{title}</span> : <a href={url}>{title}</a>}</li>
      ))}
    </ol>
  );
}

/** As text. */
export const authorName = (author: User): string => decodeHTML(fullName(author));

interface ResultAuthorLineProps {
  author: User;
  url: string;
  /** The line stands inside a link. */
  isDisabledLink?: boolean;
}

export function ResultAuthorLine({ author, url, isDisabledLink = false }: ResultAuthorLineProps) {
  const texts = useTexts();
  const name = authorName(author);
  if (!name) return null;
  if (isDisabledLink) return <span className="search-result-author">{name}</span>;
  return (
    <span className="search-result-author">
      {texts.get('search.result.by')} <a href={url}>{name}</a>
    </span>
  );
}

const EXCERPT_RULES = { ALLOWED_TAGS: ['#text', 'em'], ALLOWED_ATTR: [], KEEP_CONTENT: true };

/** Two lines of a phone are short: they begin so many characters before the first word that was found. */
const LEAD = 40;

function fromFirstHit(markup: string): string {
  const start = markup.lastIndexOf(' ', markup.indexOf('<em>') - LEAD);
  return start > 0 ? `…${markup.slice(start)}` : markup;
}

/** A part of the text with the found words emphasised. */
export function ResultExcerpt({ content }: { content: string }) {
  const markup = sanitize(content, EXCERPT_RULES);
  return (
    <span
      className="search-result-excerpt"
      dir="auto"
      // biome-ignore lint/security/noDangerouslySetInnerHtml: nothing but emphasis is left in it
      dangerouslySetInnerHTML={{ __html: App.isMobile ? fromFirstHit(markup) : markup }}
    />
  );
}
