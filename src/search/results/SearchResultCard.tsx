/*
 * Draws one result as a card with thumbnail, title link, date, author, path and excerpt, leaving
 * out the parts for which the record has no data. The author is loaded by id after the card has
 * rendered, so the picture and the name may follow later. A click on the title first goes to the
 * caller's handler and then, for internal pages, may be passed on to the on-page search.
 */
import type { MouseEvent, ReactNode } from 'react';
import { useUser } from '@/api/query/users';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { Pill } from '@/design/system';
import { openWithOnPageSearch } from '../openHit';
import { ResultThumbnail } from '../parts/ResultThumbnail';
import {
  dateOf,
  ResultAuthorLine,
  ResultBreadcrumbs,
  ResultDate,
  ResultExcerpt,
  windowOf,
} from '../parts/resultParts';
import type { ResultRecord } from '../records';
import { useSearchState } from '../state/SearchStateProvider';
import type { DatePrefix } from '../types';

interface SearchResultCardProps {
  result: ResultRecord;
  sectionId: string;
  /** The date to show. */
  datePrefix?: DatePrefix;
  fallbackIcon?: ReactNode;
  onClick: (event: MouseEvent) => void;
}

/**
 * Text keys by date prefix. A new prefix needs an entry here, or the date would have no label.
 */
const DATE_TEXTS = { updated: 'search.result.updated', published: 'search.result.published' };

/** A result of most sections. The whole card is the link of its title; path and author lie above that. */
export function SearchResultCard({
  result,
  sectionId,
  datePrefix,
  fallbackIcon,
  onClick,
}: SearchResultCardProps) {
  const texts = useTexts();
  const { query } = useSearchState();
  // A record without a score counts as 0, and the score pill shows only above that: 0.5 reads
  // "Score: 0.50".
  const { title, content, url, imageUrl, icon, authorId, breadcrumbs, score = 0 } = result;
  const { data: author, isLoading } = useUser(authorId);
  const date = dateOf(result, datePrefix);
  // The caller's handler runs first, so a click is reported before the on-page search gets hold of
  // the event.
  const follow = (event: MouseEvent) => {
    onClick(event);
    // Applies only to pages and news with a relative address: "/pages/12" qualifies, an address
    // that begins with "http" does not.
    const isPage = ['pages', 'news'].includes(sectionId) && !url.startsWith('http');
    if (isPage && FlagMgr.has('ON_PAGE_SEARCH')) openWithOnPageSearch(query, url, event);
  };
  // The author line lies inside the date row. Without a prefix or a matching date, neither of them
  // shows.
  return (
    <article className="search-result-card">
      <div aria-hidden="true">
        <ResultThumbnail
          imageUrl={imageUrl}
          fallbackIcon={fallbackIcon}
          title={title}
          authorAvatarUrl={author?.profile?.avatar?.thumb?.url}
          icon={icon}
        />
      </div>
      <div className="text">
        <div className="title-row">
          <a href={url} {...windowOf(url)} className="title" dir="auto" onClick={follow}>
            {title}
          </a>
          {FlagMgr.has('SEARCH_SHOW_SCORES') && score > 0 && (
            <Pill variant="grey">{`Score: ${score.toFixed(2)}`}</Pill>
          )}
        </div>
        {date && datePrefix && (
          <div className="date">
            <span>
              {texts.get(DATE_TEXTS[datePrefix])} <ResultDate date={date} />
            </span>
            {author && !App.isPublic && <ResultAuthorLine author={author} url={`/profile/${authorId}`} />}
            {/* What stands below keeps its place when the name arrives. */}
            {isLoading && !App.isPublic && <span className="expected-author">&nbsp;</span>}
          </div>
        )}
        {breadcrumbs.length > 0 && <ResultBreadcrumbs items={breadcrumbs} />}
        {content && <ResultExcerpt content={content} />}
      </div>
    </article>
  );
}
