import { type ReactNode, useContext } from 'react';
import styled, { css } from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { i18n, isContentRtl } from '@/core/i18n';
import { formatDate } from '@/core/text/dates';
import { parseInternalLink, sanitizeURL } from '@/core/ui/links';
import { UserAvatar } from '@/design/shared/avatars';
import { colors } from '@/design/shared/theme';
import { cx } from '@/design/system';
import { ProfileHoverCard } from '@/people/profile/ProfileHoverCard';
import { usePostAuthor } from '../data/authors';
import { useInstallation } from '../data/installations';
import { useNewsPost } from '../data/posts';
import { ChannelModel } from '../model/ChannelModel';
import type { PostModel } from '../model/PostModel';
import { ChannelContentType, type ChannelRecord } from '../model/records';
import { FeedDisplayContext } from './contexts';
import { PostLink } from './PostLink';
import { PostText } from './PostText';

export const StyledFeedHeadline = styled.h2.withConfig({ displayName: 'StyledFeedHeadline' })`
  display: flow-root;
  margin: 0;
  font-weight: 600;
  font-size: 19px;
  line-height: 23px;
  overflow-wrap: break-word;

  /* High enough for a finger, without moving anything. */
  & a {
    padding-block: 1px;
    color: inherit;
    text-decoration: none;
  }

  & a:hover {
    text-decoration: underline;
  }

  /* Level with the top of the picture. */
  .small-media & a {
    display: inline-block;
    max-width: 100%;
    margin-block: -4px -1px;
    padding-block: 0 1px;
  }
`;

interface PostHeadlineProps {
  post: PostModel;
  renderWithoutLink?: boolean;
}

export function PostHeadline({ post, renderWithoutLink }: PostHeadlineProps) {
  const { title } = post;
  if (!title) return null;
  const text = <PostText text={title} />;
  return (
    <StyledFeedHeadline className="news-feed-post-headline">
      {renderWithoutLink ? text : <PostLink post={post}>{text}</PostLink>}
    </StyledFeedHeadline>
  );
}

/** The line above the headline. */
export function PostKicker({ post: { kicker } }: { post: PostModel }) {
  if (!kicker) return null;
  return (
    <StyledKicker className="news-feed-post-kicker">
      <PostText text={kicker} />
    </StyledKicker>
  );
}

const dateOf = ({ published, updated }: PostModel) => published || updated;

interface PostPublishedDateProps {
  post: PostModel;
  /** On the post's own page the date is no link. */
  isDetail?: boolean;
}

export function PostPublishedDate({ post, isDetail }: PostPublishedDateProps) {
  const date = dateOf(post);
  if (!date) return null;
  const time = (
    <time dateTime={date}>{formatDate(date, { dateTimeSeparator: i18n.get('post.meta.date.at') })}</time>
  );
  if (isDetail) return time;
  return (
    <PostLink post={post} classes="news-feed-post-published">
      {time}
    </PostLink>
  );
}

PostPublishedDate.shouldRender = (post: PostModel): boolean => Boolean(dateOf(post));

/** When a post appeared, and where. */
export function PostMetaLine({ post }: { post: PostModel }) {
  const { perPostChannelLinks } = useContext(FeedDisplayContext);
  const channel = useChannelOf(post);
  const hasDate = PostPublishedDate.shouldRender(post);
  const hasChannel = shouldShowChannelLink(channel, perPostChannelLinks);
  if (!hasDate && !hasChannel) return null;
  return (
    <StyledMeta className="news-feed-post-meta" $isUpdate={post.contentType === ChannelContentType.Updates}>
      <PostPublishedDate post={post} />
      {hasDate && hasChannel && (
        <span className="separator" aria-hidden="true">
          {' - '}
        </span>
      )}
      <PostChannelLink channel={channel} />
    </StyledMeta>
  );
}

/** Begins with what is known at once: a name that came later would push down what the reader has reached. */
export function useChannelOf(post: PostModel, isShown = true): ChannelModel | undefined {
  const { data: record = listedChannel(post) } = useInstallation(post.channelId, isShown);
  return record && new ChannelModel(record);
}

function listedChannel({ channel, channelId, contentType }: PostModel): ChannelRecord | undefined {
  const config = AuthMgr.findMenuItem(channelId)?.config;
  return channel?.raw ?? (config && { id: channelId ?? '', pluginID: 'news', contentType, config });
}

export function PostChannelLink({ channel }: { channel?: ChannelModel }) {
  const { perPostChannelLinks } = useContext(FeedDisplayContext);
  if (!shouldShowChannelLink(channel, perPostChannelLinks)) return null;
  return (
    <a
      className="internal-link news-feed-post-channel-link clickable underlined"
      href={channel.link}
      tabIndex={0}
    >
      {channel.title}
    </a>
  );
}

export function shouldShowChannelLink(
  channel: ChannelModel | undefined,
  perPostChannelLinks: boolean,
): channel is ChannelModel {
  return Boolean(perPostChannelLinks && channel?.link && channel.title);
}

export function PostAuthorPicture({ postId }: { postId: string }) {
  const size = App.isCompact ? 40 : 45;
  const { id, firstName, lastName, fullName, avatarUrl } = usePostAuthor(postId, true, { size });
  const { data: post } = useNewsPost(postId);
  const isRtl = isContentRtl(post?.contents);
  // The author is known a moment later: what stands below keeps its place.
  if (!fullName)
    return <StyledAuthorPicContainer style={{ width: size, height: size }} $isContentRtl={isRtl} />;
  if (fullName === i18n.get('user.deleted')) return null;
  return (
    <StyledAuthorPicContainer className="news-feed-post-author" $isContentRtl={isRtl}>
      <PostAuthorLink postId={postId} title={fullName}>
        <UserAvatar id={id} firstName={firstName} lastName={lastName} avatarURL={avatarUrl} size={size} />
      </PostAuthorLink>
    </StyledAuthorPicContainer>
  );
}

/** The headline of updates. */
export function PostAuthorHeadline({ postId }: { postId: string }) {
  const { fullName } = usePostAuthor(postId);
  if (!fullName) return <StyledFeedHeadline as="div" style={{ height: 23 }} />;
  return (
    <StyledFeedHeadline className="news-feed-post-headline">
      <PostAuthorLink postId={postId}>{fullName}</PostAuthorLink>
    </StyledFeedHeadline>
  );
}

interface PostAuthorLinkProps {
  postId: string;
  /** Names a link that holds only a picture. */
  title?: string;
  children: ReactNode;
}

/** Leads to the author's profile, or to the outside source of the post. */
export function PostAuthorLink({ postId, title, children }: PostAuthorLinkProps) {
  const { id } = usePostAuthor(postId);
  const { data: post } = useNewsPost(postId);
  const { externalLink } = post?.source ?? {};
  const address = id ? `/profile/${id}` : externalLink && sanitizeURL(externalLink);
  const className = cx(
    'news-feed-post-author-link',
    post?.contentType !== ChannelContentType.Updates && 'underlined',
    address && 'clickable',
    address && (parseInternalLink(null, address) ? 'internal-link' : 'external-link'),
  );
  if (!address) {
    return (
      <span className={className} title={title}>
        {children}
      </span>
    );
  }
  const link = (
    <a className={className} href={address} title={title} aria-label={title}>
      {children}
    </a>
  );
  return id ? <ProfileHoverCard userId={id}>{link}</ProfileHoverCard> : link;
}

const StyledKicker = styled.div.withConfig({ displayName: 'StyledKicker' })`
  margin-bottom: 10px;
  color: var(--app-primary-strong);
  font-size: 15px;
  font-style: italic;
  line-height: 150%;
`;

const StyledMeta = styled.div.withConfig({ displayName: 'StyledMeta' })<{ $isUpdate: boolean }>`
  /* All of its lines stand beside the author's picture. */
  display: flow-root;
  margin-top: ${({ $isUpdate }) => ($isUpdate ? 3 : 5)}px;
  color: ${colors.textGreyBase};
  font-size: 13px;
  line-height: 150%;

  & a {
    padding-block: 4px;
    color: inherit;
    text-decoration: none;
  }

  & a:hover {
    text-decoration: underline;
  }
`;

/** Stands where its text begins: the post's own direction goes before that of the interface. */
const StyledAuthorPicContainer = styled.div.withConfig({ displayName: 'StyledAuthorPicContainer' })<{
  $isContentRtl: boolean;
}>`
  line-height: 0;

  ${({ $isContentRtl }) =>
    $isContentRtl
      ? css`
          float: right;
          margin: 0 0 5px 15px;
        `
      : css`
          float: inline-start;
          margin-block-end: 5px;
          margin-inline-end: 15px;
        `}
`;
