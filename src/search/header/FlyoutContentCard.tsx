/*
 * Draws one content hit of the flyout as a picture, a title, a line of details and, for some
 * types, an excerpt. The entry is first turned into a flat record, then its author is looked up by
 * id; the card stands without name and avatar until that answer is there. The record's type
 * decides whether path and excerpt are shown.
 */
import type { MouseEventHandler } from 'react';
import { useUser } from '@/api/query/users';
import { dateFormatter } from '@/core/text/dates';
import { AppsIcon } from '@/design/system';
import { ResultThumbnail } from '../parts/ResultThumbnail';
import { ResultAuthorLine, ResultBreadcrumbs, ResultExcerpt } from '../parts/resultParts';
import { toResultRecord } from '../records';
import type { SearchEntry } from '../types';

/**
 * With 'en-US' this reads like 'Mar 5, 2024'.
 */
const DATE = { month: 'short', day: 'numeric', year: 'numeric' } as const;
const WITH_PATH = ['post', 'form', 'installations', 'medium'];
/**
 * The excerpt of these stands below the details; that of a 'launchpadApp' stands among them.
 */
const WITH_EXCERPT = ['installation', 'launchpad', 'post'];

/** A hit in the flyout, as one link. */
export function FlyoutContentCard({ entry, onClick }: { entry: SearchEntry; onClick: MouseEventHandler }) {
  const { type, title, content, url, imageUrl, authorId, publishedAt, breadcrumbs } = toResultRecord(entry);
  // A hook has to run at every render, so the lookup comes before any condition.
  const { data: author } = useUser(authorId);
  return (
    <a className="flyout-card" href={url} onClick={onClick}>
      <span aria-hidden="true">
        <ResultThumbnail
          title={title}
          authorAvatarUrl={author?.avatar?.icon?.url}
          imageUrl={imageUrl}
          icon={entry.icon ?? entry.image}
          fallbackIcon={<AppsIcon />}
        />
      </span>
      <span className="text">
        <span className="title" dir="auto">
          {title}
        </span>
        <span className="meta">
          {publishedAt && <span>{dateFormatter('en-US', DATE).format(publishedAt)}</span>}
          {author && <ResultAuthorLine author={author} url={`/profile/${authorId}`} isDisabledLink />}
          {breadcrumbs.length > 0 && WITH_PATH.includes(type) && (
            <ResultBreadcrumbs items={breadcrumbs} withLink />
          )}
          {content && type === 'launchpadApp' && <ResultExcerpt content={content} />}
        </span>
        {content && WITH_EXCERPT.includes(type) && <ResultExcerpt content={content} />}
      </span>
    </a>
  );
}
