/*
 * Draws the cards of posts in a feed: four layouts that share one frame. Each layout arranges the
 * parts of a post and passes its own props on to CardFrame, which sets classes, position and
 * style, opens the post on a click, and adds the reposted post and the social footer below. A
 * repost is itself a card with isRepostPreview set, so frames can stand inside each other, and the
 * inner one leaves clicks to the outer. Minimal cards show neither repost nor footer.
 */
import { type CSSProperties, type MouseEvent, type ReactNode, useContext } from 'react';
import styled from 'styled-components';
import { FocusMgr } from '@/core/focus';
import { i18n } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { PostReferrerMgr } from '@/core/referrer';
import { MediaRenderEnvironment } from '@/core/tracking';
import { cx } from '@/design/system';
import { LaterSocialFooter } from '@/interactions/footer/LaterSocialFooter';
import { socialFooterHeight } from '@/interactions/footer/socialFooterHeight';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { FeedPostModel } from '../model/FeedPostModel';
import { PostMediaLayout } from '../model/records';
import { TrackingContext } from '../TrackingContext';
import { PostBadges } from './badges';
import { MinimalStyledMedia, NewsCardWrapper, StyledSpacer } from './boxes';
import { GalleryPlace } from './GalleryPlace';
import { PostLink } from './PostLink';
import { PostMedia } from './PostMedia';
import { PostTeaser } from './PostTeaser';
import { PostAuthorHeadline, PostAuthorPicture, PostHeadline, PostKicker, PostMetaLine } from './postParts';

/**
 * The gallery's code is loaded only once a card needs it; until then GalleryPlace holds its room,
 * from the same post prop.
 */
const UpdateGallery = onDemand(async () => (await import('./UpdateGallery')).UpdateGallery, GalleryPlace);

export interface FeedPostCardProps {
  post: FeedPostModel;
  /**
   * Counts from 0, within the feed or within the channel block that the post stands in.
   */
  idx: number;
  isFirst?: boolean;
  isLast?: boolean;
  /** The length of a feed that is only drawn in part. */
  setSize?: number;
  style?: CSSProperties;
  /** This card stands inside the card of the post that passes it on. */
  isRepostPreview?: boolean;
  /** The post that this one passes on. */
  repost?: ReactNode;
  onPlayVideo?: () => void;
}

/** What answers clicks by itself inside a card. */
const OWN_CLICKS = [
  'a',
  'button',
  '.grid-gallery',
  '.news-feed-post-social-actions',
  '.news-feed-post-video',
  '.news-detail-post-video',
].join();

const { NEWS_FEED_ITEM } = MediaRenderEnvironment;

/** An article with its picture above the text, or beside it. */
export function ArticleFeedCard({ isBig, ...card }: FeedPostCardProps & { isBig: boolean }) {
  // repost is taken out only to tell the badges that there is one; CardFrame gets it within card
  // and draws it.
  const { post, repost, onPlayVideo } = card;
  const layout = isBig ? PostMediaLayout.LARGE : PostMediaLayout.SMALL;
  // Built once and put in one of two places: before the header if big, otherwise at the header's
  // end.
  const media = (
    <PostMedia post={post} layout={layout} renderEnvironment={NEWS_FEED_ITEM} {...{ onPlayVideo }} />
  );
  return (
    <CardFrame {...card} className={mediaClass(post, isBig ? 'big-media' : 'small-media')}>
      {isBig && media}
      <header>
        <PostBadges post={post} containsRepostPreview={Boolean(repost)} />
        <PostKicker post={post} />
        <PostHeadline post={post} />
        <PostMetaLine post={post} />
        {!isBig && media}
      </header>
      <PostTeaser post={post} />
    </CardFrame>
  );
}

/**
 * The picture comes first and is large whatever layout the feed is set to, and the post's headline
 * is left out.
 */
export function PictureFeedCard(card: FeedPostCardProps) {
  const { post, repost, onPlayVideo } = card;
  return (
    <CardFrame {...card} className="big-media">
      <PostMedia
        post={post}
        layout={PostMediaLayout.LARGE}
        renderEnvironment={NEWS_FEED_ITEM}
        onPlayVideo={onPlayVideo}
      />
      <header>
        <PostBadges post={post} containsRepostPreview={Boolean(repost)} />
        <PostKicker post={post} />
        <PostMetaLine post={post} />
      </header>
      <PostTeaser post={post} />
    </CardFrame>
  );
}

/** A short message under the name of its author. */
export function UpdateFeedCard(card: FeedPostCardProps) {
  // An empty or missing mediaBox renders no gallery, so plain messages do without its code.
  const { post, repost, onPlayVideo } = card;
  return (
    <CardFrame {...card}>
      <UpdateHeader>
        <PostBadges post={post} containsRepostPreview={Boolean(repost)} />
        <PostAuthorPicture postId={post.id} />
        <PostKicker post={post} />
        <PostAuthorHeadline postId={post.id} />
        <PostMetaLine post={post} />
      </UpdateHeader>
      <PostTeaser post={post} />
      {Boolean(post.mediaBox?.length) && <UpdateGallery {...{ post, onPlayVideo }} />}
    </CardFrame>
  );
}

/** A row with the headline, and a thumbnail where the feed shows media. */
export function MinimalFeedCard({ isMediaHidden, ...card }: FeedPostCardProps & { isMediaHidden: boolean }) {
  // With media hidden, a post with a video still gets a mark that leads to it, while one with only
  // a picture gets nothing in that place.
  const { post } = card;
  return (
    <CardFrame
      {...card}
      isMinimal
      className={cx(mediaClass(post, 'small-media'), isMediaHidden ? 'hidden-media-post' : 'minimal-post')}
    >
      {isMediaHidden ? (
        post.video && <VideoMark post={post} />
      ) : (
        <PostMedia post={post} layout={PostMediaLayout.MINIMAL} renderEnvironment={NEWS_FEED_ITEM} />
      )}
      <PostHeadline post={post} />
      <PostMetaLine post={post} />
    </CardFrame>
  );
}

/**
 * The parameter autoplay goes into the post's address. The mark itself is hidden from screen
 * readers, so the title has to give the link its name.
 */
function VideoMark({ post }: { post: FeedPostModel }) {
  return (
    <PostLink
      post={post}
      queryParams={{ autoplay: 'true' }}
      title={i18n.get('feed.minimal-post.video-thumbnail')}
    >
      <MinimalStyledMedia
        className="news-feed-post-video"
        data-testid="minimal-post-video-icon"
        aria-hidden="true"
      />
    </PostLink>
  );
}

/**
 * Without image or video the class is no-media, whatever size the layout asks for.
 */
const mediaClass = (post: FeedPostModel, name: string) => (post.image || post.video ? name : 'no-media');

interface CardFrameProps extends FeedPostCardProps {
  className?: string;
  isMinimal?: boolean;
  children: ReactNode;
}

function CardFrame(props: CardFrameProps) {
  const { post, idx, isFirst, isLast, setSize, style, isRepostPreview, repost } = props;
  const { className, isMinimal, children } = props;
  const { utm_medium } = useContext(TrackingContext);
  const Card = isMinimal ? StyledMinimalWrapper : NewsCardWrapper;

  const openPost = (event: MouseEvent<HTMLElement>) => {
    // In a preview the click is left to bubble: the handler of the card around it then opens the
    // outer post.
    if (FocusMgr.cancelEventIfPrevented(event) || isRepostPreview) return;
    const target = event.target as Element;
    // Menus and dialogs opened from the card send their events here as well, from outside.
    if (!event.currentTarget.contains(target) || target.closest(OWN_CLICKS)) return;
    PostReferrerMgr.derivePostReferrerFromEvent(event);
    NavigationMgr.goTo(post.getLink({ utm_medium }));
  };

  // A preview isn't clickable by itself. The classes for reposts and badges are left out of
  // minimal cards, which draw neither a repost nor PostBadges.
  const classes = cx(
    'news-feed-post',
    `news-feed-post-type-${post.contentType}`,
    !isRepostPreview && 'clickable',
    isFirst && 'first',
    isRepostPreview && 'repost-preview is-repost-preview',
    !isMinimal && Boolean(repost) && 'contains-post-preview',
    isLast && 'last',
    !isMinimal && badgeClasses(post, isRepostPreview),
    className,
  );
  // The minimal card's values come after the spread and so win over a padding or overflow in the
  // given style. The ARIA position is set only with setSize: idx 4 in a feed of 60 becomes
  // position 5 of 60.
  return (
    <StyledSpacer style={isMinimal ? { ...style, padding: 0, overflow: 'hidden' } : style}>
      <Card
        role="article"
        aria-posinset={setSize && idx + 1}
        aria-setsize={setSize}
        className={classes}
        data-post-id={post.id}
        data-channel-id={post.channelId}
        data-post-idx={idx}
        data-testid={isMinimal ? 'minimal-post' : undefined}
        onClick={openPost}
      >
        {children}
        {!isMinimal && repost}
        {!isMinimal && !isRepostPreview && socialFooterHeight({ post }) > 0 && (
          <ClearFooter>
            <LaterSocialFooter post={post} />
          </ClearFooter>
        )}
      </Card>
    </StyledSpacer>
  );
}

/**
 * Previews have no social footer, so they don't get the class for it, though the other classes
 * stay.
 */
function badgeClasses(post: FeedPostModel, isRepostPreview?: boolean): string {
  return cx(
    !isRepostPreview && (post.likesActive || post.commentsActive) && 'with-social-actions',
    post.hasBadges && 'with-badge',
    post.isHighlighted && 'with-highlight-badge',
    post.canAcknowledge && 'with-acknowledge-badge',
  );
}

/** A small picture may reach below the text beside it. */
const ClearFooter = styled.footer.withConfig({ displayName: 'ClearFooter' })`
  clear: both;
`;

/** The text begins below the author's picture. */
const UpdateHeader = styled.header`
  display: flow-root;
`;

/**
 * The grid applies only where a post link is a direct child, as the one of VideoMark is; that link
 * spans both rows, with the headline and the meta line next to it.
 */
const StyledMinimalWrapper = styled(NewsCardWrapper).withConfig({ displayName: 'StyledMinimalWrapper' })`
  margin: 0;
  padding: 20px 35px;
  border-bottom: 1px solid rgb(0 0 0 / 4%);

  .mobile & {
    padding-inline: 25px;
  }

  &.first {
    margin-top: 5px;
  }

  &.last {
    margin-bottom: 5px;
  }

  /* Headline and date stand beside the picture, however long they are. */
  &:has(> .news-feed-post-link) {
    display: grid;
    grid-template-rows: auto 1fr;
    grid-template-columns: auto 1fr;
    column-gap: 8px;
  }

  & > .news-feed-post-link {
    grid-row: 1 / 3;
  }
`;
