/*
 * Builds the line of author, places and date under a search hit and fits it to the width at hand.
 * The props become a flat list of items, which is rendered whole at first and then measured before
 * the browser paints. If it is too wide, the state moves from full to collapsed, where the middle
 * gives way to a marker, and a click on that marker can move it on to scrollable. Nothing leads
 * back to full while the component stays mounted. The container ref is shared by the measuring,
 * the moving of the focus and the scroll button.
 */
import {
  type MouseEvent,
  type MouseEventHandler,
  type ReactNode,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import styled from 'styled-components';
import { useUser } from '@/api/query/users';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { formatDate } from '@/core/text/dates';
import { sanitizeURL } from '@/core/ui/links';
import { name } from '@/core/ui/people';
import { decodeHTML, plainText } from '@/core/util/html';
import { colors } from '@/design/shared/theme/colors';
import { cx } from '@/design/system';
import type { Breadcrumb } from '@/frame/breadcrumbs/breadcrumbs';

interface SearchResultBreadcrumbsProps {
  /** What is read of a search hit. */
  entry: { type: string; authorId?: string; updatedAt?: string; breadcrumbs?: Breadcrumb[] };
  layout: 'flyout' | 'result-page' | 'mobile';
  /**
   * Called once per linked place while rendering, to make the handler for that place; layouts
   * other than the result page never call it.
   */
  clickHandler: (breadcrumb: Breadcrumb) => MouseEventHandler;
}

interface Item {
  kind: 'author' | 'breadcrumb' | 'more' | 'date';
  content: ReactNode;
}

/** The line below a search hit: who wrote it, where it stands, when it changed. */
export function SearchResultBreadcrumbs(props: SearchResultBreadcrumbsProps) {
  const texts = useTexts();
  const container = useRef<HTMLDivElement>(null);
  /** What does not fit shows its ends alone; on the result page a click makes it a line to scroll. */
  const [fit, setFit] = useState<'full' | 'collapsed' | 'scrollable'>('full');
  // There is no dependency list because the line can grow after the first render, for instance
  // when the author's name arrives. The check for full ends the measuring after one change of
  // state, so the effect cannot loop.
  useLayoutEffect(() => {
    if (fit === 'full' && isTooWide(container.current)) setFit('collapsed');
  });

  const unfold = (event: MouseEvent) => {
    // Both calls keep the click on the marker from also acting on whatever encloses the line, such
    // as a link to the hit.
    event.preventDefault();
    event.stopPropagation();
    // The state has to reach the DOM before the next statement looks for something to focus.
    // Without flushSync the query could find the marker button itself, which is about to be
    // removed, and the focus would be lost.
    flushSync(() => setFit('scrollable'));
    // The button has gone, and with it the keyboard's place.
    container.current?.querySelector<HTMLElement>('a, button')?.focus();
  };
  const canUnfold = props.layout === 'result-page' && !App.isMobile;
  const more = canUnfold ? (
    <button
      type="button"
      aria-label={texts.get('breadcrumbs.show-all')}
      data-testid="show-collapsed-breadcrumbs"
      onClick={unfold}
    >
      ...
    </button>
  ) : (
    <span data-testid="show-collapsed-breadcrumbs">...</span>
  );
  const { type, authorId } = props.entry;
  const hasAuthor = Boolean(authorId) && type === 'post';
  // The hook has to run on every render, so a hit without an author to show passes null instead of
  // skipping the call.
  const { data: author } = useUser(hasAuthor ? authorId : null);
  const all = itemsOf(props, hasAuthor ? decodeHTML(name(author)) : undefined);
  // Phones show one place alone, of which a part says more than the marker.
  const hasMarker = fit === 'collapsed' && all.length > 1 && props.layout !== 'mobile';
  // Author, Home, Guides and date become author, marker and date. With a single item both slices
  // would return that same item and show it twice, which is why hasMarker asks for more than one.
  const items: Item[] = hasMarker
    ? [...all.slice(0, 1), { kind: 'more', content: more }, ...all.slice(-1)]
    : all;

  return (
    <BreadcrumbsStyled ref={container} className={fit} data-testid="breadcrumbs-container">
      <div className="breadcrumb-scroll-container" data-testid="breadcrumb-scroll-container">
        {items.map(({ kind, content }, position) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the items have no state and keep their order
          <span key={position} className={cx('breadcrumb-item', kind)} data-testid="breadcrumb-item">
            {position > 0 && <Separator before={kind} after={items[position - 1]?.kind} />}
            {content}
          </span>
        ))}
      </div>
      {fit === 'scrollable' && <ScrollButton container={container} />}
    </BreadcrumbsStyled>
  );
}

/** The date of change of a person or an app says nothing to the reader. */
const WITHOUT_DATE = ['user', 'launchpadApp'];

function itemsOf({ entry, layout, clickHandler }: SearchResultBreadcrumbsProps, author?: string): Item[] {
  const { type, updatedAt, breadcrumbs } = entry;
  // With slice(-1) a phone keeps the last place, with slice(0) the other layouts keep them all: A,
  // B, C gives C or A, B, C. Missing breadcrumbs count as an empty path.
  const path = type === 'ms365.site' ? [] : (breadcrumbs ?? []).slice(layout === 'mobile' ? -1 : 0);
  const items: Item[] = path
    .filter(({ title }) => title)
    .map((breadcrumb) => ({
      kind: 'breadcrumb',
      content: pathEntry(breadcrumb, layout === 'result-page' ? clickHandler : undefined),
    }));
  // The author is put in front and the date at the end after the path is built. The collapsed line
  // depends on this order, as it keeps the first and the last item.
  if (author) items.unshift({ kind: 'author', content: author });
  if (updatedAt && !WITHOUT_DATE.includes(type)) {
    const date = formatDate(updatedAt, { includeTime: false, shortMonth: true, showYear: true });
    items.push({ kind: 'date', content: <time dateTime={updatedAt}>{date}</time> });
  }
  return items;
}

/** Elsewhere than on the result page, a click on the path opens the hit itself. */
function pathEntry(
  breadcrumb: Breadcrumb,
  clickHandler?: SearchResultBreadcrumbsProps['clickHandler'],
): ReactNode {
  const title = plainText(breadcrumb.title);
  // A place without a link stays plain text even on the result page.
  if (!clickHandler || !breadcrumb.link) return title;
  return (
    <a
      href={sanitizeURL(breadcrumb.link)}
      target="_blank"
      rel="noopener noreferrer"
      onClick={clickHandler(breadcrumb)}
    >
      {title}
    </a>
  );
}

/**
 * The names tell where the separator stands: before the item of the one kind and after the item of
 * the other. A full line reads author • Home › Guides • date.
 */
function Separator({ before, after }: { before: Item['kind']; after?: Item['kind'] }) {
  return (
    <span className="separator" aria-hidden="true">
      {before === 'date' || after === 'author' ? '•' : '›'}
    </span>
  );
}

/** Brings the end of the line into view, and then its beginning again. */
function ScrollButton({ container }: { container: React.RefObject<HTMLElement | null> }) {
  const texts = useTexts();
  const [isAtEnd, setIsAtEnd] = useState(false);
  const scroll = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    // The items are looked up at the time of the click. The direction comes from the number of
    // clicks and not from the scroll position, so scrolling by hand does not turn the button
    // round.
    const items = container.current?.querySelectorAll('.breadcrumb-item') ?? [];
    items[isAtEnd ? 0 : items.length - 1]?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    setIsAtEnd(!isAtEnd);
  };
  return (
    <button
      type="button"
      className={cx('scroller', isAtEnd && 'at-end')}
      data-testid="scroll-to-end-label"
      aria-label={texts.get(isAtEnd ? 'breadcrumbs.show-start' : 'breadcrumbs.show-end')}
      onClick={scroll}
    >
      ⇥
    </button>
  );
}

/**
 * Adds up the items instead of reading the width of the row. A sum equal to the available width
 * already counts as too wide: 120.4 + 80.3 + 99.2 is 299.9, which rounds to 300 and collapses in a
 * container of 300. Without an element nothing is too wide.
 */
function isTooWide(container: HTMLElement | null): boolean {
  if (!container) return false;
  const widths = [...container.querySelectorAll('.breadcrumb-item')].map(
    (item) => item.getBoundingClientRect().width,
  );
  return Math.round(widths.reduce((sum, width) => sum + width, 0)) >= container.clientWidth;
}

/**
 * Items have flex: none until the line collapses, and isTooWide relies on that: items that shrink
 * would fit by themselves and hide the overflow.
 */
const BreadcrumbsStyled = styled.div`
  display: flex;
  color: ${colors.textTertiary};
  font-size: 13px;
  line-height: 16px;

  .breadcrumb-scroll-container {
    display: flex;
    flex: 1;
    min-width: 0;
  }

  .breadcrumb-item {
    flex: none;
    white-space: nowrap;
  }

  .separator {
    margin-inline: 6px;
  }

  &.collapsed .breadcrumb-item:is(.author, .breadcrumb) {
    flex: 0 1 auto;
    overflow: hidden;
    text-overflow: ellipsis;
  }

  /* A long place leaves a short name whole. */
  &.collapsed .breadcrumb-item.author {
    flex-shrink: 0;
    max-width: 50%;
  }

  &.scrollable .breadcrumb-scroll-container {
    overflow-x: auto;
    scrollbar-width: none;
  }

  .scroller {
    flex: none;
    width: 30px;

    &.at-end {
      scale: -1 1;
    }
  }

  :is(a, button) {
    padding: 0;
    border: 0;
    background: none;
    color: inherit;
    font: inherit;
    text-decoration: none;
    cursor: pointer;
  }
`;
