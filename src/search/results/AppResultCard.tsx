/*
 * Draws an app among the search results as a card that is one single link, with a thumbnail, a
 * title and, if there is any content, a description.
 */
import type { MouseEventHandler } from 'react';
import { plainText } from '@/core/util/html';
import { AppsIcon } from '@/design/system';
import { ResultThumbnail } from '../parts/ResultThumbnail';
import { windowOf } from '../parts/resultParts';
import type { ResultRecord } from '../records';

interface AppResultCardProps {
  result: ResultRecord;
  /**
   * Sits on the link itself and runs before the browser follows it.
   */
  onClick: MouseEventHandler;
}

export function AppResultCard({ result, onClick }: AppResultCardProps) {
  const { title, content, url, imageUrl, icon } = result;
  // The content is markup that marks the found words, so it becomes plain text here and the marks
  // are lost. The thumbnail is hidden from screen readers, as the title says the same. Title and
  // description each take their writing direction from their own text.
  return (
    <article className="search-app-card">
      <a href={url} {...windowOf(url)} onClick={onClick}>
        <span aria-hidden="true">
          <ResultThumbnail imageUrl={imageUrl} fallbackIcon={<AppsIcon />} title={title} icon={icon} />
        </span>
        <span className="text">
          <h3 dir="auto">{title}</h3>
          {content && (
            <span className="description" dir="auto">
              {plainText(content)}
            </span>
          )}
        </span>
      </a>
    </article>
  );
}
