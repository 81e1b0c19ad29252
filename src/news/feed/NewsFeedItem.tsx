/*
 * Turns the entries of a feed into cards. NewsFeedItem sorts them by kind: a post goes to
 * FeedPost, which picks a card by content type and layout, and a news channel goes to
 * FeedChannelBlock, which draws its posts as NewsFeedItems again. A post that passes on another
 * one leads back to NewsFeedItem too, through RepostPreview; that loop is bounded by
 * RepostingContext, which carries the ids of the posts around. FeedDisplayContext supplies the
 * feed's settings for media, headlines and archive links.
 */
import { createContext, memo, useContext, useMemo } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { PostReferrerSource } from '@/core/referrer';
import { AnalyticsMgr, TrackingEvent } from '@/core/tracking';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { cx } from '@/design/system';
import { usePostChannel } from '../data/installations';
import { useNewsPost, useShownPost } from '../data/posts';
import { ChannelModel } from '../model/ChannelModel';
import { cacheMgr } from '../model/cacheMgr';
import { FeedPostModel } from '../model/FeedPostModel';
import {
  ChannelContentType,
  type ChannelRecord,
  type FeedEntry,
  type PostRecord,
  PrimaryMediaLayout,
} from '../model/records';
import { StyledSpacer } from './boxes';
import { ChannelLink } from './ChannelLink';
import { FeedDisplayContext } from './contexts';
import {
  ArticleFeedCard,
  type FeedPostCardProps,
  MinimalFeedCard,
  PictureFeedCard,
  UpdateFeedCard,
} from './FeedPostCard';

/**
 * What the surroundings know of a card; FeedPost fills in the three omitted props.
 */
type Place = Omit<FeedPostCardProps, 'post' | 'repost' | 'onPlayVideo'>;

interface NewsFeedItemProps extends Place {
  data: FeedEntry;
}

/** One entry of a feed: a post, or a channel with its first posts. */
export const NewsFeedItem = memo(function NewsFeedItem({ data, ...place }: NewsFeedItemProps) {
  // Installations of other plugins, and other kinds of entry except posts, draw nothing.
  if (data.entityType === 'installation' && 'pluginID' in data && data.pluginID === 'news') {
    return <FeedChannelBlock channel={data} {...place} />;
  }
  return data.entityType === 'post' ? <FeedPost record={data as PostRecord} {...place} /> : null;
});

function FeedPost({ record: fetched, ...place }: Place & { record: PostRecord }) {
  const record = useShownPost(fetched.id, fetched);
  const { primaryMediaLayout } = useContext(FeedDisplayContext);
  const reposting = useContext(RepostingContext);
  usePostChannel(record);
  // Stands below the hooks: a post that gets deleted while on screen must not change their number
  // between renders.
  if (record.deleted) return null;
  const post = new FeedPostModel(record);
  const { repostId } = record;
  // A post that already stands around this one isn't drawn again. If A passes on B and B passes on
  // A, B is drawn with A in the list, finds it there and gets no preview.
  const hasRepost = repostId && FlagMgr.has('NEWS_REPOSTING') && !reposting.includes(repostId);

  const card = {
    ...place,
    post,
    repost: hasRepost && (
      <RepostingContext value={[...reposting, record.id]}>
        <RepostPreview postId={repostId} />
      </RepostingContext>
    ),
    onPlayVideo: () => trackPlay(post),
  };
  switch (post.contentType) {
    case ChannelContentType.Pictures:
      return <PictureFeedCard {...card} />;
    case ChannelContentType.Updates:
      return <UpdateFeedCard {...card} />;
    case ChannelContentType.Articles: {
      const isMediaHidden = primaryMediaLayout === PrimaryMediaLayout.Hidden;
      if (isMediaHidden || primaryMediaLayout === PrimaryMediaLayout.Minimal) {
        return <MinimalFeedCard {...card} isMediaHidden={isMediaHidden} />;
      }
      // A layout set for the feed decides alone; only without one is the post asked. With BigFirst
      // the post with isFirst is big and the others are small, which in a channel block means the
      // first post of that channel.
      const isBig = primaryMediaLayout
        ? primaryMediaLayout === PrimaryMediaLayout.Big ||
          (primaryMediaLayout === PrimaryMediaLayout.BigFirst && Boolean(place.isFirst))
        : post.shouldUseBigFeedMedia(place.idx);
      return <ArticleFeedCard {...card} isBig={isBig} />;
    }
    default:
      return null;
  }
}

/** A film that plays in a feed counts as a view of its post. */
function trackPlay({ id, channelId, data }: FeedPostModel): void {
  if (!FlagMgr.has('FEED_VIDEO_PLAY_TRACKING')) return;
  AnalyticsMgr.trackActivity(TrackingEvent.ShowArticle, {
    localizationId: i18n.getContentLocaleKey(data.contents),
    article: id,
    channel: channelId,
    sorting: null,
    source: PostReferrerSource.VIDEO,
  });
}

/** The posts around a preview. They may pass on each other in a ring, which has to end somewhere. */
const RepostingContext = createContext<string[]>([]);

/** The post that another one passes on, inside its card. */
export function RepostPreview({ postId }: { postId: string }) {
  const isOffered = FlagMgr.has('NEWS_REPOSTING');
  // The hook has to run in any case, so the flag is passed along instead of returning first.
  const { data, isPending } = useNewsPost(postId, isOffered);
  // Pending is checked before the data, or the error would show during loading. The outer card
  // counts as containing a preview even now, as it tests the element and not what that draws.
  if (!isOffered || isPending) return null;
  if (!data) {
    return <MissingRepost className="repost-preview not-available">{i18n.get('post.error')}</MissingRepost>;
  }
  // isRepostPreview takes the footer and the opening by click off the inner card; isFirst makes an
  // article big under BigFirst.
  return <NewsFeedItem data={data} idx={0} isFirst isLast isRepostPreview />;
}

function FeedChannelBlock({
  channel: record,
  idx,
  isFirst,
  isLast,
  style,
}: Place & { channel: ChannelRecord }) {
  const { showArchiveLink } = useContext(FeedDisplayContext);
  // A memo and not an effect: effects run only after the children have rendered, too late for the
  // posts below. It runs again for a new record object.
  const channel = useMemo(() => {
    // The posts below look for their channel while they render.
    cacheMgr.saveChannel(record.id, record);
    return new ChannelModel(record);
  }, [record]);
  const { data: posts = [], total = 0 } = channel.articles ?? {};
  // A channel without posts leaves no headline either.
  if (posts.length === 0) return null;
  return (
    <StyledSpacer style={style}>
      <StyledWrapper
        // Feeds consist of articles: its headline and links stand in one.
        role="article"
        className={cx(
          'news-feed-channel',
          `channel-type-${channel.contentType}`,
          isFirst && 'first',
          isLast && 'last',
        )}
        data-channel-id={channel.id}
        data-channel-idx={idx}
        data-testid="news-feed-channel"
      >
        <FeedChannelHeadline channel={channel} />
        {posts.map((post, position) => (
          <NewsFeedItem
            key={post.id ?? position}
            data={post}
            idx={position}
            isFirst={position === 0}
            isLast={position === posts.length - 1}
          />
        ))}
        {showArchiveLink && total > posts.length && (
          <FeedArchiveLink channel={channel} offset={posts.length} />
        )}
      </StyledWrapper>
    </StyledSpacer>
  );
}

function FeedChannelHeadline({ channel }: { channel: ChannelModel }) {
  const { channelHeadlines } = useContext(FeedDisplayContext);
  // ChannelLink draws nothing without a title, and an empty heading would remain.
  if (!channelHeadlines || !channel.title || !channel.id) return null;
  return (
    <StyledChannelHeadline className="news-feed-channel-headline">
      <ChannelLink channel={channel} />
    </StyledChannelHeadline>
  );
}

function FeedArchiveLink({
  channel: { id, contentType },
  offset,
}: {
  channel: ChannelModel;
  offset: number;
}) {
  // The address carries the number of posts already shown: with 3 of 12 drawn, the link appears
  // and offset is 3. With all of them drawn there is no link.
  const address = ChannelModel.getChannelLink(id, contentType, offset);
  return (
    <StyledArchiveLink
      className={cx(
        `internal-link news-feed-channel-archive-link clickable type-${contentType}`,
        App.isCompact && 'branch-colored',
      )}
      href={address}
    >
      <IconGlyph name="leftArrow" />
      {i18n.get(['feed.archive', contentType].filter(Boolean).join('.'))}
    </StyledArchiveLink>
  );
}

const MissingRepost = styled.div`
  margin-top: 15px;
  padding: 15px;
  border-radius: 3px;
  background: ${colors.backgroundLevel1};
  color: ${colors.textGreyBase};
`;

const StyledWrapper = styled.div.withConfig({ displayName: 'StyledWrapper' })`
  display: block;
`;

const StyledChannelHeadline = styled.h1.withConfig({ displayName: 'StyledChannelHeadline' })`
  margin: 0;
  padding: 0 25px 25px;
  color: ${colors.textGreyLevel1};
  font-weight: 300;
  font-size: 27px;
  line-height: 1.2;

  .mobile & {
    padding-block-start: 25px;
  }

  .compact & {
    padding: 15px;
    font-weight: inherit;
    font-size: 17px;
  }

  & a {
    padding-block: 2px;
    color: inherit;
    text-decoration: none;
  }
`;

/**
 * The arrow points left, so it is mirrored where text runs from right to left; the margin follows
 * by itself, being logical.
 */
const StyledArchiveLink = styled.a.withConfig({ displayName: 'StyledArchiveLink' })`
  display: inline-block;
  padding: 15px 25px;
  text-decoration: none;

  .compact & {
    padding-inline: 15px;
  }

  .we-icon {
    margin-inline-end: 8px;
  }

  &:dir(rtl) .we-icon {
    transform: scaleX(-1);
  }
`;
