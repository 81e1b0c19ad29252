/*
 * Shows the way to a page as a list of links, and shortens a long one to its first step, a button
 * and its last three. BreadcrumbsList decides which steps appear and whether the reader has opened
 * the whole way; BreadcrumbEntry draws one step as a link or as plain text. Each entry measures
 * itself after rendering, since only the laid-out element tells whether its title was cut and
 * needs a tooltip.
 */
import { type MouseEvent, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { parseInternalLink } from '@/core/ui/links';
import { decodeHTML } from '@/core/util/html';
import { colors } from '@/design/shared/theme/colors';
import { ChevronRightIcon, cx, Tooltip } from '@/design/system';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { Breadcrumb } from './breadcrumbs';

/** A longer way shows its first and its last steps alone, until the reader asks for all. */
const BREADCRUMBS_MAX_UNCOLLAPSED = 5;
/**
 * Must stay below the limit above by at least two, or the shortened way could repeat a step or
 * leave none out.
 */
const BREADCRUMBS_VISIBLE_TAIL = 3;

interface BreadcrumbsListProps {
  breadcrumbs: Breadcrumb[];
  /** A post belongs below the last step, which therefore stays a link. */
  isNewsPost?: boolean;
}

export function BreadcrumbsList({ breadcrumbs, isNewsPost = false }: BreadcrumbsListProps) {
  const texts = useTexts();
  const list = useRef<HTMLOListElement>(null);
  const [isExpanded, setIsExpanded] = useState(false);
  // The same way may come again as another array: it stays as the reader has left it.
  const way = JSON.stringify(breadcrumbs);
  const [shownWay, setShownWay] = useState(way);
  // Setting state while rendering makes React start over with the new values before it shows
  // anything, so a new way never appears expanded for a moment as an effect would allow.
  if (way !== shownWay) {
    setShownWay(way);
    setIsExpanded(false);
  }
  // Five steps are all shown. Six become the first, the button and the last three, which leaves
  // out the second and third.
  const isCollapsed = breadcrumbs.length > BREADCRUMBS_MAX_UNCOLLAPSED && !isExpanded;
  // Null stands for the steps left out.
  const steps: Array<Breadcrumb | null> = isCollapsed
    ? [...breadcrumbs.slice(0, 1), null, ...breadcrumbs.slice(-BREADCRUMBS_VISIBLE_TAIL)]
    : breadcrumbs;
  const expand = () => {
    // The hidden steps must be in the page before the next line looks for a link to focus, so the
    // render cannot wait. Steps without an address are no links and are not counted there.
    flushSync(() => setIsExpanded(true));
    // The button has gone, and with it the keyboard's place.
    list.current?.querySelectorAll('a')[1]?.focus();
  };
  return (
    <StyledList ref={list} className={cx('breadcrumbs-list', isCollapsed && 'collapsed')}>
      {steps.map((step, position) => {
        const isLast = position === steps.length - 1;
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: steps may share an address, or have none
          <li key={position} className="breadcrumbs-list-item">
            {step ? (
              <BreadcrumbEntry breadcrumb={step} isCurrent={isLast && !isNewsPost} />
            ) : (
              <button
                type="button"
                className="navigation breadcrumb-item show-collapsed"
                aria-label={texts.get('breadcrumbs.show-all')}
                onClick={expand}
              >
                ...
              </button>
            )}
            {!isLast && (
              <span className="breadcrumb-separator" aria-hidden="true">
                <ChevronRightIcon />
              </span>
            )}
          </li>
        );
      })}
    </StyledList>
  );
}

interface BreadcrumbEntryProps {
  breadcrumb: Breadcrumb;
  isCurrent: boolean;
}

/** A step whose title is cut tells all of it to the pointer. */
function BreadcrumbEntry({ breadcrumb, isCurrent }: BreadcrumbEntryProps) {
  // Serves both the link and the plain text, hence the general element type and the cast at the
  // link.
  const element = useRef<HTMLElement>(null);
  const [isCut, setIsCut] = useState(false);
  // Runs after every render, as a new title or a collapsed list can change the room there is.
  // Setting an unchanged value leads to no lasting loop of renders.
  useLayoutEffect(() => setIsCut(isTextOverflowing(element.current)));

  const title = decodeHTML(breadcrumb.title);
  // Without a path the step cannot be opened here and is shown as text, like the current one.
  const path = parseInternalLink(null, breadcrumb.link);
  const open = (event: MouseEvent) => {
    // Keeps the browser from following the href into a new tab; goTo opens the path in the client
    // instead.
    event.preventDefault();
    if (path) NavigationMgr.goTo(path);
  };
  const entry =
    path && !isCurrent ? (
      <a
        ref={element as React.RefObject<HTMLAnchorElement | null>}
        href={path}
        target="_blank"
        rel="noopener noreferrer"
        className="navigation breadcrumb-item"
        dir="auto"
        onClick={open}
      >
        {title}
      </a>
    ) : (
      <span
        ref={element}
        className={cx('navigation breadcrumb-item', isCurrent && 'current')}
        dir="auto"
        aria-current={isCurrent ? 'page' : undefined}
      >
        {title}
      </span>
    );
  return isCut ? <Tooltip content={title}>{entry}</Tooltip> : entry;
}

/**
 * Content wider than its box has been cut: 180 in a box of 120 gives true. Equal widths, or no
 * element, give false.
 */
export const isTextOverflowing = (element: HTMLElement | null): boolean =>
  element !== null && element.clientWidth < element.scrollWidth;

/**
 * The ellipsis needs the hidden overflow together with nowrap, and the min-width of 0 lets a step
 * become narrower than its title. When collapsed, the list stays on one line, so its steps shrink
 * instead of wrapping.
 */
const StyledList = styled.ol`
  display: flex;
  flex-wrap: wrap;
  margin: 0;
  padding: 0;
  font-size: 14px;
  line-height: 20px;
  list-style: none;

  .breadcrumbs-list-item {
    display: flex;
    align-items: center;
    min-width: 0;
    max-width: 100%;
  }

  .breadcrumb-item {
    overflow: hidden;
    min-width: 0;
    padding: 2px 4px;
    border: 0;
    border-radius: 4px;
    background: none;
    color: ${colors.textSecondary};
    text-decoration: none;
    text-overflow: ellipsis;
    white-space: nowrap;
  }

  :is(a, button).breadcrumb-item {
    cursor: pointer;

    &:is(:hover, :focus, :active) {
      background: ${colors.backgroundSecondary};
    }
  }

  .current {
    color: ${colors.textPrimary};
  }

  .breadcrumb-separator {
    flex: none;
    margin: 0 4px;
    color: ${colors.textTertiary};
    font-size: 8px;

    &:dir(rtl) {
      scale: -1 1;
    }
  }

  &.collapsed {
    flex-wrap: nowrap;

    /* At least a few letters and the separator behind them; long steps give way before short ones. */
    .breadcrumbs-list-item {
      min-width: 66px;
      max-width: 40%;
    }

    .breadcrumbs-list-item:has(.show-collapsed) {
      flex: none;
      min-width: 0;
    }
  }
`;
