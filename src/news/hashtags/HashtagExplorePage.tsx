/*
 * Shows what carries the hashtag of the route in two sections, pages as cards and posts as a feed.
 * Each has its own query, so one can fill, fail or load more without the other. The page component
 * looks at both together to choose the empty state, the error with its reload button or the
 * loader, while a section hides itself when its total is 0. Effects set the title and the
 * background, and clean up when the page goes away.
 */
import { useEffect, useMemo } from 'react';
import styled from 'styled-components';
import { loadNextPage } from '@/api/query/loadNextPage';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { PostReferrerSource } from '@/core/referrer';
import { passFocusOn } from '@/core/ui/passFocusOn';
import { flattenPages } from '@/core/util/lists';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { colors } from '@/design/shared/theme';
import { EmptyState, type IconProps } from '@/design/system';
import { PageHeader } from '@/frame/header/PageHeader';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { FeedDisplayContext, feedDisplayDefaults } from '../feed/contexts';
import { FeedList } from '../feed/FeedList';
import { LoadMoreButton } from '../feed/LoadMoreButton';
import { PrimaryMediaLayout } from '../model/records';
import { TrackingContext } from '../TrackingContext';
import { HashtagPageCard } from './HashtagPageCard';
import {
  forgetResults,
  getFirstPageTotal,
  mapSearchItemsToPostRecords,
  useHashtagPages,
  useHashtagPosts,
} from './HashtagsApi';

const TEXTS = 'hashtags.explore-page';
/**
 * This and the next object are made once, outside the components: a context value that stays the
 * same object does not make its readers render again whenever the page does.
 */
const TRACKING = { utm_medium: PostReferrerSource.FEED };
const DISPLAY = { ...feedDisplayDefaults, primaryMediaLayout: PrimaryMediaLayout.BigFirst };

/** The pages and posts that carry a hashtag. */
export function HashtagExplorePage() {
  const { hashtag = '' } = useRouteParameters<'hashtag'>();
  const { setTitle } = usePageContext();
  const pages = useHashtagPages(hashtag);
  const posts = useHashtagPosts(hashtag);
  useEffect(() => setTitle(`#${hashtag}`), [setTitle, hashtag]);
  useEffect(takeBackgroundAway, []);
  // Returned, not called, so it runs as the cleanup when the page goes away. With no dependencies,
  // a change of hashtag on a page that stays open does not trigger it.
  useEffect(() => forgetResults, []);

  // The last hashtag's results tell nothing about this one.
  const isEmpty = [pages, posts].every(
    ({ data, isPlaceholderData }) =>
      !isPlaceholderData && data?.pages.every((page) => page.data.length === 0),
  );
  // Counts a query that has failed with no data to show. If a later page of results fails, the
  // earlier ones stay and this error does not appear. Reloading asks again for the failed queries
  // alone and leaves the other section as it is.
  const missing = [pages, posts].filter(({ isLoadingError }) => isLoadingError);
  return (
    <>
      <PageHeader />
      <StyledPageContent>
        <Column>
          <h1 dir="auto">#{hashtag}</h1>
          {isEmpty && <NothingFound hashtag={hashtag} />}
          <PagesSection query={pages} />
          <PostsSection query={posts} />
          {missing.length > 0 && (
            <FeedErrorDetail onReloadClick={() => Promise.all(missing.map(({ refetch }) => refetch()))} />
          )}
          {(pages.isLoading || posts.isLoading) && <LoaderComponent asRelative />}
        </Column>
      </StyledPageContent>
    </>
  );
}

/**
 * Appears once both queries have answered for this very hashtag and no page of results holds an
 * entry. A query that is loading or has failed without data leaves that check undefined, so with
 * empty posts and failed pages the reader gets the error instead.
 */
function NothingFound({ hashtag }: { hashtag: string }) {
  const texts = useTexts();
  return (
    <EmptyState
      icon={<HashSign />}
      iconSize="96px"
      title={texts.get(`${TEXTS}.empty.heading`)}
      body={
        <>
          <b dir="auto">"#{hashtag}"</b> {texts.get(`${TEXTS}.empty.info`)}
        </>
      }
    />
  );
}

/** Keeps its size and class from the one who shows it. */
const HashSign = (props: IconProps) => (
  <svg aria-hidden="true" viewBox="0 0 96 96" {...props}>
    <circle cx={48} cy={48} r={48} fill={colors.backgroundTertiary} />
    <path
      d="M43 32l-4 32M57 32l-4 32M33 42h31M32 54h31"
      fill="none"
      stroke="currentColor"
      strokeWidth={3}
      strokeLinecap="round"
    />
  </svg>
);

function PagesSection({ query }: { query: ReturnType<typeof useHashtagPages> }) {
  const texts = useTexts();
  const { data, hasNextPage } = query;
  const found = flattenPages(data?.pages) ?? [];
  // Taken from the first page of results, not counted from what is loaded: with three of four
  // entries here, the heading gets 3 and 4.
  const total = getFirstPageTotal(data?.pages);
  if (total === 0) return null;
  return (
    <section>
      <SectionHeading name="pages" loaded={found.length} total={total} />
      <Cards>
        {found.map((page, index) => (
          <HashtagPageCard key={page.id ?? index} page={page} />
        ))}
      </Cards>
      {hasNextPage && (
        <LoadMoreButton
          ref={passFocusOn}
          label={texts.get('feed.load-more')}
          onClick={() => loadNextPage(query)}
        />
      )}
    </section>
  );
}

function PostsSection({ query }: { query: ReturnType<typeof useHashtagPosts> }) {
  const { data } = query;
  // Mapped again only when the loaded pages change. Otherwise each render would hand the feed a
  // new array, which looks like new posts to whatever compares by identity.
  const posts = useMemo(() => mapSearchItemsToPostRecords(flattenPages(data?.pages)) ?? [], [data?.pages]);
  const total = getFirstPageTotal(data?.pages);
  if (total === 0) return null;
  return (
    <section>
      <SectionHeading name="posts" loaded={posts.length} total={total} />
      <FeedDisplayContext value={DISPLAY}>
        <TrackingContext value={TRACKING}>
          <FeedList data={posts} total={total} query={query} />
        </TrackingContext>
      </FeedDisplayContext>
    </section>
  );
}

interface SectionHeadingProps {
  name: 'pages' | 'posts';
  loaded: number;
  total: number;
}

/**
 * The name picks the heading's text, while the line of counts is shared by both sections. Its
 * numbers go in by position, loaded before total, so the texts rely on that order.
 */
function SectionHeading({ name, loaded, total }: SectionHeadingProps) {
  const texts = useTexts();
  return (
    <header>
      <h2>{texts.get(`${TEXTS}.${name}.heading`)}</h2>
      <p>{texts.get(`${TEXTS}.count`, loaded, total)}</p>
    </header>
  );
}

/**
 * Goes on the root element, which React does not render here, so the class outlives the page until
 * someone removes it.
 */
const WITHOUT_BACKGROUND = 'without-page-background';

/** Hashtag pages that are there; on phones one may lie over another. */
let openPages = 0;

/**
 * Used directly as an effect, with the returned function as its cleanup. On a phone, a second
 * hashtag page over the first raises the count to 2; closing it leaves 1 and the class stays, and
 * closing the first gives 0 and removes it.
 */
function takeBackgroundAway(): () => void {
  const { classList } = document.documentElement;
  openPages++;
  classList.add(WITHOUT_BACKGROUND);
  return () => {
    openPages--;
    // On the desktop the next page has already said what it wants.
    if (openPages === 0 && App.isMobile) classList.remove(WITHOUT_BACKGROUND);
  };
}

const StyledPageContent = styled(PageContent).withConfig({ displayName: 'StyledPageContent' })`
  .mobile & {
    background: ${colors.backgroundLevel1};
  }
`;

/** As wide as the feed in it, whose cards keep a little space to each side. */
const Column = styled.div`
  --hashtag-edge: 6px;

  max-width: 732px;
  margin-inline: auto;
  padding-block: 16px 48px;

  .mobile & {
    --hashtag-edge: 16px;
  }

  > h1,
  > section > header {
    margin: 0 var(--hashtag-edge) 16px;
  }

  > h1 {
    overflow-wrap: anywhere;
    font-size: 32px;
    line-height: 1.25;
    text-align: var(--app-side);
  }

  > section {
    margin-block: 32px;
  }

  > section > header > h2 {
    margin: 0;
    font-size: 20px;
    line-height: 1.4;
  }

  > section > header > p {
    margin: 0;
    color: ${colors.textSecondary};
  }

  > :not(section, h1) {
    margin: 48px auto;
    padding-inline: var(--hashtag-edge);
  }
`;

/** Two in a row, where there is room. */
const Cards = styled.div`
  display: grid;
  grid-template-columns: repeat(2, minmax(0, 1fr));
  gap: 24px;
  margin: 0 var(--hashtag-edge) 16px;

  @media (max-width: 1280px) {
    grid-template-columns: minmax(0, 1fr);
    gap: 16px;
  }
`;
