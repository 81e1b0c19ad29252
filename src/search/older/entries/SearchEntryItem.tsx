/*
 * Draws one hit and handles its opening, with the same link properties used wherever the hit
 * itself can be clicked. In the lists the whole row is an anchor; on the result page the row is a
 * focusable article with separate links in it. A click runs one handler that opens the hit, tracks
 * it with its positions and then closes the flyout, if there is one. Enter on the article is
 * turned into a click on the title, so it takes the same path.
 */
import type { KeyboardEvent, MouseEvent, ReactNode } from 'react';
import { FlagMgr } from '@/core/flags';
import { onDemand } from '@/core/react/onDemand';
import { sanitizeURL } from '@/core/ui/links';
import { plainText } from '@/core/util/html';
import { cx } from '@/design/system';
import { openHit, openHitOfKind } from '../../openHit';
import { excerptOf, plainTitle } from '../../records';
import { getInputModality, type SearchSource, trackSearchActivity } from '../../tracking';
import { type SearchEntry, SearchResultType } from '../../types';
import { type EntryLayout, EntryThumbnail } from './EntryThumbnail';
import './entries.css';

const Breadcrumbs = onDemand(async () => (await import('./SearchResultBreadcrumbs')).SearchResultBreadcrumbs);

interface SearchEntryItemProps {
  result: SearchEntry;
  layout: EntryLayout;
  /** Called when something of the entry has been opened. */
  closeFlyout?: () => void;
  /** Its place in its section, and among all that is shown. */
  categoryIndex: number;
  totalIndex: number;
  source: SearchSource;
  searchTerm: string;
  sortType?: string;
  className?: string;
}

/** A hit as a row. In the lists it is one link; on the result page each of its parts is one. */
export function SearchEntryItem(props: SearchEntryItemProps) {
  const { result, layout, closeFlyout, className } = props;
  const { id, type, content, authorId, updatedAt } = result;
  const title = plainTitle(result.title);
  const open = (event: MouseEvent) => {
    openHitOfKind(
      {
        kind: type,
        link: result.link ?? '',
        query: props.searchTerm,
        enforceNewWindow: result.enforceNewWindow,
      },
      event,
    );
    trackOpening(event, props);
    closeFlyout?.();
  };
  const link = {
    href: sanitizeURL(result.link ?? ''),
    'data-tab-title': title,
    target: '_blank',
    rel: 'noopener noreferrer',
    onClick: open,
  };
  const isResultPage = layout === 'result-page';
  // People and apps are described by their content. Other kinds get breadcrumbs, but only if there
  // is something to put in them: a path, a date or, for posts, an author.
  const hasOwnText = type === SearchResultType.user || type === SearchResultType.launchpadApp;
  const hasPath = Boolean(
    result.breadcrumbs?.length || updatedAt || (type === SearchResultType.post && authorId),
  );
  const withDescription = FlagMgr.has('SEARCH_RESULTS_PAGE_DESCRIPTION');

  // These go on whichever element forms the row, the link or the article, and describe it by the
  // title's id.
  const row = {
    className: cx('search-result-item', layout, withDescription && 'with-description', className),
    'aria-describedby': `aria-${id}`,
  };
  const thumbnail = <EntryThumbnail entry={result} layout={layout} />;
  // The title is a link only on the result page. In the other layouts the row around it is already
  // one, and anchors must not be nested.
  const description = (
    <span className="search-entry-description">
      <span className="search-entry-description-title" id={`aria-${id}`} dir="auto">
        {isResultPage ? <a {...link}>{title}</a> : title}
      </span>
      {isResultPage && type === SearchResultType.ms365Site && (
        <a {...link} className="address">
          {result.link}
        </a>
      )}
      {hasOwnText && <Text className="meta">{plainText(content)}</Text>}
      {!hasOwnText && hasPath && (
        <Breadcrumbs
          entry={result}
          layout={layout}
          clickHandler={(breadcrumb) => (event) => {
            // A breadcrumb opens its own target instead of the hit, so it does not pass through
            // the handler above and is not tracked by it.
            closeFlyout?.();
            openHit(breadcrumb.link, event, true);
          }}
        />
      )}
      {withDescription && type === SearchResultType.installation && (
        <Text>{plainText(excerptOf(result))}</Text>
      )}
    </span>
  );
  if (!isResultPage) {
    return (
      <a {...link} {...row}>
        {thumbnail}
        {description}
      </a>
    );
  }
  // The picture's link repeats the title's, so it is hidden from screen readers and left out of
  // the tab order, but can still be clicked.
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: Enter on the row opens the hit
    <article {...row} tabIndex={0} onKeyDown={openByKey}>
      {/* biome-ignore lint/a11y/useAnchorContent: the title is the same link */}
      <a {...link} aria-hidden="true" tabIndex={-1}>
        {thumbnail}
      </a>
      {description}
    </article>
  );
}

/**
 * Empty text renders nothing, so no blank line is left in the row.
 */
const Text = ({ className, children }: { className?: string; children: ReactNode }) =>
  children ? (
    <span className={cx('text', className)} dir="auto">
      {children}
    </span>
  ) : null;

/** The row stands for its title, which knows how to open the hit. */
function openByKey({ key, target, currentTarget }: KeyboardEvent): void {
  // Key presses in the inner links bubble up to the row. Without the comparison of targets, Enter
  // on a link would open the link and click the title as well.
  if (key !== 'Enter' || target !== currentTarget) return;
  // A click made by script still reaches the title's click handler, so opening by key is tracked
  // too.
  currentTarget.querySelector<HTMLElement>('.search-entry-description-title a')?.click();
}

function trackOpening(event: MouseEvent, props: SearchEntryItemProps): void {
  const { result, source, searchTerm, sortType, categoryIndex, totalIndex } = props;
  const { id, type } = result;
  // This is the text of the innermost element clicked, not the hit's title. For types with
  // "googleWorkspace" in their name the format is read from it: "report.docx" gives "docx", and
  // text without a dot gives an empty format.
  const text = event.target instanceof Element ? (event.target.textContent ?? '') : '';
  trackSearchActivity('OpenSearchResult', {
    source,
    searchTerm,
    eventType: getInputModality(event),
    sortType,
    searchResultType: type,
    searchResultPositionInCategory: categoryIndex,
    searchResultPositionInTotal: totalIndex,
    searchResultId: id,
    ...(type.includes('googleWorkspace') && {
      searchResultFormat: text.includes('.') ? text.split('.').at(-1) : '',
    }),
  });
}
