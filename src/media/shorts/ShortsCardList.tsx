/*
 * Lays out the loaded pages of films as one sideways scrolling feed, with cards sized by the
 * measured width of the section. The last card is handed to the paging hook, which also tells
 * whether loading failed. Around the films stand, as the state demands, the upload card,
 * invitations, a retry or placeholders. The arrows work on the same section element that is
 * measured and scrolled.
 */
import { useRef } from 'react';
import styled from 'styled-components';
import { fetchNextPage } from '@/api/query/loadNextPage';
import { useTexts } from '@/core/adapters';
import { AnalyticsMgr } from '@/core/tracking';
import { passFocusOn } from '@/core/ui/passFocusOn';
import { FailedPage, type GrowingQuery, useNextPage } from '@/design/shared/EndOfList';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { useElementSize } from '../useElementSize';
import {
  type AddShort,
  EmptyStateCardList,
  ShortsCard,
  ShortsCardPlaceholder,
  ShortsUploadCard,
} from './cards';
import { RowArrows } from './RowArrows';
import { CARD_GAP, cardSizeFor, type ShortRecord } from './shortsList';
import { SHORTS_TRACKING_SCOPE } from './tracking';

interface ShortsCardListProps {
  pages: ShortRecord[][];
  /** Absent for those who only watch. */
  add?: AddShort;
  /** Where the pages come from. */
  query: GrowingQuery;
  /** How many cards a page brings. */
  pageSize: number;
}

/** The row of short films. */
export function ShortsCardList({ pages, add, query, pageSize }: ShortsCardListProps) {
  const { hasNextPage, isFetching } = query;
  const shorts = pages.flat();
  const texts = useTexts();
  const section = useRef<HTMLElement>(null);
  // Before there is a measurement the card size is worked out from 0.
  const width = useElementSize(section)?.width ?? 0;
  const size = cardSizeFor(width);
  // The ref sits on the card with the highest index, so it moves on when a page is added. Without
  // films it stays empty.
  const lastCard = useRef<HTMLElement>(null);
  const hasFailed = useNextPage(query, lastCard);

  // Opens the film under the address of its post: a postUrl of "/a/1" leads to "/a/1/shorts".
  const open = ({ postUrl }: ShortRecord) => {
    AnalyticsMgr.trackSimpleEvent({ name: 'Shorts_ShortThumbnailClicked', scope: SHORTS_TRACKING_SCOPE });
    NavigationMgr.goTo(`${postUrl}/shorts`);
  };
  // Invitations need the right to add, no running request and no films. A failure takes the place
  // of the placeholders and stays during a new try, with isTrying set. While more pages exist
  // aria-setsize is -1, the ARIA value for an unknown total; after the last of 12 films it is 12.
  return (
    <Frame>
      <Section
        ref={section}
        id="shorts-card-section"
        className="no-scrollbar"
        data-snap-ignore="true"
        role="feed"
        aria-label={texts.get('shorts-widget.container.a11y-label')}
        aria-busy={isFetching}
        style={{ height: size.height + 2 * ROOM }}
        // A finger on the row neither pushes the page away nor pulls it down.
        onTouchMove={(event) => event.stopPropagation()}
        onTouchEnd={(event) => event.stopPropagation()}
      >
        <Row data-testid="card-container">
          {add && <ShortsUploadCard {...size} {...add} />}
          {add && !isFetching && shorts.length === 0 && (
            <EmptyStateCardList {...size} onClick={add.onClick} />
          )}
          {shorts.map((short, index) => (
            <article
              key={short.id}
              ref={index === shorts.length - 1 ? lastCard : undefined}
              className="fade-in"
              aria-posinset={index + 1}
              aria-setsize={hasNextPage ? -1 : shorts.length}
            >
              <h2 className="sr-only">{short.title}</h2>
              <ShortsCard {...short} {...size} onClick={() => open(short)} />
            </article>
          ))}
          {hasFailed && (
            <Failure ref={passFocusOn}>
              <FailedPage isTrying={isFetching} retry={() => fetchNextPage(query)} />
            </Failure>
          )}
          {isFetching &&
            !hasFailed &&
            Array.from({ length: pageSize }, (_, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: one is like the other
              <ShortsCardPlaceholder key={index} {...size} pulsing />
            ))}
        </Row>
      </Section>
      <RowArrows row={section} />
    </Frame>
  );
}

/** Around the row (px), for shadows and focus rings. */
const ROOM = 32;

/**
 * The arrows are placed against this frame, outside the section, so they stay put while the cards
 * scroll.
 */
const Frame = styled.div`
  position: relative;
`;

/**
 * Scrolling clips at the padding edge, so the padding leaves room for shadows, and the negative
 * margin takes it back at the sides. With border-box the height set inline includes it: cards of
 * 180px give 244px.
 */
const Section = styled.section`
  box-sizing: border-box;
  overflow: auto hidden;
  margin: 0 -${ROOM}px;
  padding: ${ROOM}px;
`;

/**
 * In a row of max-content width the message would otherwise stretch to its unwrapped length.
 */
const Failure = styled.div`
  align-self: center;
  width: 200px;
`;

const Row = styled.div`
  display: flex;
  gap: ${CARD_GAP}px;
  width: max-content;

  article {
    position: relative;
  }
`;
