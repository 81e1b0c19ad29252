/*
 * Turns a page record into a card that leads as a whole to that page. The target is the link of
 * the last breadcrumb, and a record without one renders nothing. The title link spreads a
 * transparent layer over the card, while the trail of higher steps lies above that layer so that
 * its links stay reachable.
 */
import styled from 'styled-components';
import { formatDate } from '@/core/text/dates';
import { plainText } from '@/core/util/html';
import { colors } from '@/design/shared/theme';
import { BreadcrumbsList } from '@/frame/breadcrumbs/BreadcrumbsList';
import { FontIcon } from '@/frame/mobile/FontIcon';
import type { HashtagPage } from './HashtagsApi';

/** A page that carries the hashtag: what it is called, where it stands and when it was last changed. */
export function HashtagPageCard({ page }: { page: HashtagPage }) {
  const { title, updatedAt, breadcrumbs = [] } = page;
  // The last breadcrumb is the page itself, so with three breadcrumbs the link comes from the
  // third. An empty or absent list gives undefined here and ends in null below.
  const link = breadcrumbs.at(-1)?.link;
  if (!link) return null;
  const date = formatDate(updatedAt, { includeTime: false, shortMonth: true, showYear: true });
  return (
    <Card>
      <Thumbnail>
        <FontIcon char="n" />
      </Thumbnail>
      <Description>
        <a className="internal-link clickable" href={link} dir="auto">
          {plainText(title)}
        </a>
        <Details>
          {breadcrumbs.length > 1 && (
            // The steps open by themselves; the page around them would do it once more.
            <Trail onClick={(event) => event.stopPropagation()}>
              <BreadcrumbsList breadcrumbs={breadcrumbs} />
              <span aria-hidden="true">•</span>
            </Trail>
          )}
          {date}
        </Details>
      </Description>
    </Card>
  );
}

/**
 * Being positioned makes this box the frame for the title link's absolute layer; without it that
 * layer would spread over some outer box.
 */
const Card = styled.div`
  display: flex;
  position: relative;
  gap: 16px;
  align-items: center;
  box-sizing: border-box;
  min-width: 0;
  padding: 16px;
  border-radius: 6px;
  background: ${colors.backgroundBase};
  box-shadow: 0 0 5px rgb(0 0 0 / 8%);
`;

const Thumbnail = styled.span`
  display: flex;
  flex: none;
  align-items: center;
  justify-content: center;
  width: 48px;
  height: 48px;
  border-radius: 50%;
  background: ${colors.backgroundTertiary};
  color: ${colors.textSecondary};
  font-size: 22px;
`;

/**
 * A flex item doesn't shrink below its content by default; the zero minimum lets a long title
 * break instead of widening the card.
 */
const Description = styled.div`
  min-width: 0;
  overflow-wrap: anywhere;

  > a {
    display: block;
    color: inherit;
    font-size: 16px;
    font-weight: 600;
    line-height: 1.4;
    text-align: var(--app-side);
    text-decoration: none;
  }

  /* The whole card leads to the page. */
  > a::after {
    position: absolute;
    inset: 0;
    border-radius: 6px;
    content: '';
  }

  > a:hover {
    text-decoration: underline;
  }

  > a:focus-visible {
    outline: none;
  }

  > a:focus-visible::after {
    outline: 2px solid var(--app-ring);
  }
`;

const Details = styled.div`
  display: flex;
  flex-wrap: wrap;
  align-items: center;
  margin-top: 4px;
  color: ${colors.textSecondary};
  font-size: 14px;
`;

/** The steps above the page; each of them is a link of its own. */
const Trail = styled.div`
  display: flex;
  position: relative;
  z-index: 1;
  gap: 4px;
  align-items: center;
  margin-inline: -4px 4px;

  .breadcrumbs-list-item:last-child,
  .breadcrumbs-list-item:nth-last-child(2) .breadcrumb-separator {
    display: none;
  }

  .breadcrumb-item {
    max-width: 15ch;
  }
`;
