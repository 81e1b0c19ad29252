/*
 * Picks one of three compositions by the kind of a post and fills it with the shared parts of the
 * feed. PostDetail wraps the raw record in a PostModel, which the parts then read, and a
 * TrackingContext around them says where links came from. Articles and pictures share their
 * ending, while updates have an order of their own. PostDetailView is a second way in, which takes
 * a finished model and leaves out whatever readers would act on below the text.
 */
import type { ReactNode } from 'react';
import { FlagMgr } from '@/core/flags';
import { PostReferrerSource } from '@/core/referrer';
import { MediaRenderEnvironment } from '@/core/tracking';
import { PostSocialFooter } from '@/interactions/footer/PostSocialFooter';
import { getLocationSearchParam } from '@/navigation/navigationUrlUtil';
import { usePageContext } from '@/navigation/pages/PageContext';
import { usePostChannel } from '../data/installations';
import { showPost } from '../data/posts';
import { PostBadges } from '../feed/badges';
import { ContentTranslationToggle } from '../feed/ContentTranslationToggle';
import { isTranslationOnTop } from '../feed/canTranslate';
import { PostMedia } from '../feed/PostMedia';
import { PostTeaser } from '../feed/PostTeaser';
import {
  PostAuthorHeadline,
  PostAuthorPicture,
  PostHeadline,
  PostKicker,
  PostMetaLine,
} from '../feed/postParts';
import { GridGallery } from '../media/GridGallery';
import { galleryOf } from '../media/galleryItems';
import { PostModel } from '../model/PostModel';
import { ChannelContentType, PostMediaLayout, type PostRecord } from '../model/records';
import { TrackingContext } from '../TrackingContext';
import { AcknowledgeButton } from './AcknowledgeButton';
import { AlignmentSurvey } from './AlignmentSurvey';
import { DraftBar, PostDetailArticle, PostDetailContent, PostDetailMeta, SourceLink } from './detailParts';

interface PostDetailProps {
  data: PostRecord;
  /** The post that this one passes on. */
  repostPreview?: ReactNode;
  /** Opened from the short films: its film starts at once. */
  fromShorts?: boolean;
}

/** A post in full, composed for its kind. */
export function PostDetail({ data, repostPreview, fromShorts }: PostDetailProps) {
  // Matters only while the post names no kind itself: kind then stays undefined, none of the three
  // branches below matches, and nothing is drawn until the channel is settled. This avoids showing
  // an article that turns into an update a moment later.
  const isChannelPending = usePostChannel(data);
  const post = new PostModel(data);
  // Without a kind, or with one that is not known here, it can still be read.
  const kind = post.contentType || (isChannelPending ? undefined : ChannelContentType.Articles);
  // Defined by exclusion, so a kind such as "links" is drawn as an article. A new composition
  // needs its kind excluded here too, or the post would be drawn twice.
  const isArticle = kind && kind !== ChannelContentType.Pictures && kind !== ChannelContentType.Updates;
  const origin = { utm_medium: PostReferrerSource.LINK, utm_campaign: `post_${data.id}` };
  return (
    <TrackingContext value={origin}>
      {isArticle && <ArticleDetail post={post} repost={repostPreview} />}
      {kind === ChannelContentType.Pictures && (
        <PictureDetail post={post} repost={repostPreview} fromShorts={fromShorts} />
      )}
      {kind === ChannelContentType.Updates && <UpdateDetail post={post} repost={repostPreview} />}
    </TrackingContext>
  );
}

/** A post for those who approve or review it. */
export function PostDetailView({ post }: { post: PostModel }) {
  // No onRefresh for the badges, and no BelowText: confirming, the translation toggle and the
  // social footer are absent. The survey and a meta line are placed directly instead.
  return (
    <TrackingContext value={{ utm_medium: PostReferrerSource.UNKNOWN }}>
      <PostDetailArticle post={post} hideBottomBorder>
        <header>
          <DraftBar post={post} />
          <PostBadges post={post} />
          <ArticleHead post={post} />
        </header>
        <PostDetailContent post={post} />
        <SourceLink source={post.source} />
        <Survey post={post} />
        <PostMetaLine post={post} />
      </PostDetailArticle>
    </TrackingContext>
  );
}

/**
 * The repost comes as a finished node. Compositions test it with Boolean to tell the badges about
 * it, so a caller without one has to pass something falsy, not an empty element.
 */
interface CompositionProps {
  post: PostModel;
  repost?: ReactNode;
}

function ArticleDetail({ post, repost }: CompositionProps) {
  return (
    <PostDetailArticle post={post}>
      <header>
        <DraftBar post={post} />
        <PostBadges post={post} onRefresh={showPost} containsRepostPreview={Boolean(repost)} />
        <ArticleHead post={post} />
      </header>
      <PostDetailContent post={post} />
      <SourceLink source={post.source} />
      <BelowText post={post} repost={repost} />
    </PostDetailArticle>
  );
}

/**
 * The media stand in the header, before the text, and neither headline, teaser nor source link is
 * drawn. Autoplay comes from the caller here, whereas articles take it from the address.
 */
function PictureDetail({ post, repost, fromShorts }: CompositionProps & { fromShorts?: boolean }) {
  return (
    <PostDetailArticle post={post}>
      <header>
        <DraftBar post={post} />
        <PostBadges post={post} onRefresh={showPost} containsRepostPreview={Boolean(repost)} />
        <PostKicker post={post} />
        <DetailMedia post={post} autoPlay={fromShorts} />
      </header>
      <PostDetailContent post={post} />
      <BelowText post={post} repost={repost} />
    </PostDetailArticle>
  );
}

/** How articles and pictures end. */
function BelowText({ post, repost }: CompositionProps) {
  // The source link is not part of this ending, because only articles among the two have one; they
  // place it just before.
  return (
    <>
      <AcknowledgeButton post={post} />
      <Survey post={post} />
      {repost}
      <footer>
        <TranslationToggle post={post} />
        <PostDetailMeta post={post} />
        <PostSocialFooter post={post} isDetail />
      </footer>
    </>
  );
}

/**
 * Differs from the other two in more than order: the author leads, the meta line stands in the
 * header instead of the footer, and pictures follow the text as a collapsible gallery instead of
 * going through DetailMedia.
 */
function UpdateDetail({ post, repost }: CompositionProps) {
  return (
    <PostDetailArticle post={post}>
      <DraftBar post={post} />
      <header>
        <PostBadges post={post} onRefresh={showPost} containsRepostPreview={Boolean(repost)} />
        <PostAuthorPicture postId={post.id} />
        <PostKicker post={post} />
        <PostAuthorHeadline postId={post.id} />
        <PostMetaLine post={post} />
      </header>
      <PostDetailContent post={post} />
      <GridGallery data={galleryOf(post)} collapsible />
      <AcknowledgeButton post={post} />
      <SourceLink source={post.source} />
      <Survey post={post} />
      {repost}
      <footer>
        <TranslationToggle post={post} />
        <PostSocialFooter post={post} isDetail />
      </footer>
    </PostDetailArticle>
  );
}

/** What stands above the text of an article. */
function ArticleHead({ post }: { post: PostModel }) {
  const { locationSearch } = usePageContext();
  // Only the exact word counts: "?autoplay=true" starts the film, "?autoplay=1" does not.
  const isAutoplay = getLocationSearchParam('autoplay', locationSearch) === 'true';
  return (
    <>
      <PostKicker post={post} />
      <PostHeadline post={post} renderWithoutLink />
      <PostTeaser post={post} isDetail />
      <DetailMedia post={post} autoPlay={isAutoplay} />
    </>
  );
}

/**
 * Fixes layout and environment for both callers. The props are spread last and would win over
 * them, but their type admits only post and autoPlay.
 */
function DetailMedia(props: { post: PostModel; autoPlay?: boolean }) {
  return (
    <PostMedia
      layout={PostMediaLayout.DETAIL}
      renderEnvironment={MediaRenderEnvironment.IN_POST}
      {...props}
    />
  );
}

/** Below the text, unless it stands with the badges. */
function TranslationToggle({ post }: { post: PostModel }) {
  if (isTranslationOnTop()) return null;
  return <ContentTranslationToggle data={post.data} onRefresh={showPost} />;
}

function Survey({ post }: { post: PostModel }) {
  // With the flag off the survey is never mounted, so its effect does not run and its bundle is
  // not requested.
  return FlagMgr.has('ALIGNMENT_SURVEYS') ? <AlignmentSurvey refId={post.id} /> : null;
}
