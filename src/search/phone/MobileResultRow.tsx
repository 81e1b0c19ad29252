/*
 * Draws one result as a single link with thumbnail, title, date, author, trail and excerpt. The
 * record supplies the content, the section supplies the kind of date and the fallback icon, and
 * the author is looked up by id. A click goes through openHitOfKind together with the current
 * query.
 */
import type { MouseEvent } from 'react';
import { useUser } from '@/api/query/users';
import { useTexts } from '@/core/adapters';
import type { SearchSection } from '../definitions/sections';
import { openHitOfKind } from '../openHit';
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
import { useMobileSearchState } from './mobileSearchState';

interface MobileResultRowProps {
  result: ResultRecord;
  section: SearchSection;
}

export function MobileResultRow({ result, section }: MobileResultRowProps) {
  const texts = useTexts();
  const { query } = useMobileSearchState();
  const { title, content, url, imageUrl, icon, authorId, breadcrumbs } = result;
  const { id: sectionId, datePrefix } = section;
  const { data: author } = useUser(authorId);
  // Undefined if the section names no date or the record lacks it. The line below the title then
  // shows the author alone, or is left out when there is no author either.
  const date = dateOf(result, datePrefix);
  // The click stops here, so handlers of surrounding elements do not see it. The event is handed
  // on along with section, address and query.
  const open = (event: MouseEvent) => {
    event.stopPropagation();
    openHitOfKind({ kind: sectionId, link: url, query }, event);
  };
  // Links must not stand inside links: author and trail are therefore asked for their plain text
  // form.
  return (
    <a
      className="search-phone-row"
      href={url}
      data-tab-title={title}
      {...windowOf(url)}
      aria-label={texts.get('search.result.label', title, sectionId)}
      onClick={open}
    >
      <span aria-hidden="true">
        <ResultThumbnail
          imageUrl={imageUrl}
          fallbackIcon={section.icon ?? section.iconUrl}
          title={title}
          authorAvatarUrl={author?.profile?.avatar?.thumb?.url}
          icon={icon}
        />
      </span>
      <span className="text">
        <h3 dir="auto">{title}</h3>
        {(date || author) && (
          <span className="date">
            {date && <ResultDate date={date} />}
            {author && <ResultAuthorLine author={author} url={`/profile/${authorId}`} isDisabledLink />}
          </span>
        )}
        {breadcrumbs.length > 0 && <ResultBreadcrumbs items={breadcrumbs} withLink />}
        {content && <ResultExcerpt content={content} />}
      </span>
    </a>
  );
}
