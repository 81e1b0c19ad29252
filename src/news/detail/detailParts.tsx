import type { ReactNode } from 'react';
import styled from 'styled-components';
import { useObservableStore } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n, isContentRtl, isInterfaceRtl } from '@/core/i18n';
import { sanitizationRulesStore } from '@/core/util/html';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { cx } from '@/design/system';
import { usePostAuthor } from '../data/authors';
import { PostAuthorLink, PostChannelLink, PostPublishedDate, useChannelOf } from '../feed/postParts';
import { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
import type { PostModel } from '../model/PostModel';
import type { PostSource } from '../model/records';
import { RichText } from '../richtext/RichText';

interface PostDetailArticleProps {
  post: PostModel;
  hideBottomBorder?: boolean;
  children: ReactNode;
}

/** A post in full. Its pictures open in the full-screen viewer. */
export function PostDetailArticle({ post, hideBottomBorder, children }: PostDetailArticleProps) {
  const { data, hasBadges, isHighlighted, canAcknowledge } = post;
  const direction = isContentRtl(data.contents) ? 'rtl' : 'ltr';
  const classes = cx(
    'feed-post-detail',
    `feed-post-type-${post.contentType}`,
    `content-direction-${direction}`,
    hasBadges && 'with-badge',
    isHighlighted && 'with-highlight-badge',
    canAcknowledge && 'with-acknowledge-badge',
    data.repostId && 'contains-post-preview',
  );
  return (
    <FullscreenPreviewWrapper>
      <StyledPost
        className={classes}
        // A text keeps its own direction in an interface of the other one.
        dir={direction}
        data-post-id={post.id}
        data-channel-id={post.channelId}
        tabIndex={0}
        $hideBottomBorder={hideBottomBorder}
      >
        {children}
      </StyledPost>
    </FullscreenPreviewWrapper>
  );
}

export function DraftBar({ post }: { post: PostModel }) {
  if (post.published) return null;
  return <StyledDraftBar className="news-detail-post-draft-bar">{i18n.get('post.draft')}</StyledDraftBar>;
}

export function PostDetailContent({ post }: { post: PostModel }) {
  // The post cleans its text, which may keep more when the company's own widgets are known.
  useObservableStore(sanitizationRulesStore);
  const { content } = post;
  if (!content) return null;
  return (
    <RichText
      content={content}
      contentType={post.contentType}
      classes="news-detail-post-content"
      imageUrl={post.image?.thumb?.url}
    />
  );
}

/** Leads to where a post of an outside source was published first. */
export function SourceLink({ source }: { source?: PostSource }) {
  if (!source?.externalLink) return null;
  return (
    <StyledSourceLink
      className="external-link clickable"
      href={source.externalLink}
      target="_blank"
      rel="noreferrer noopener"
    >
      <IconGlyph char="W" />
      {i18n.get('post.external-link')}
    </StyledSourceLink>
  );
}

/** One sentence: when the post appeared, by whom and where. */
export function PostDetailMeta({ post }: { post: PostModel }) {
  const channel = useChannelOf(post);
  const { fullName } = usePostAuthor(post.id);
  const hasDate = PostPublishedDate.shouldRender(post);
  const hasChannel = Boolean(channel?.link && channel.title);
  const hasAuthor = Boolean(!App.isPublic && post.authorLink && channel?.displayAuthor && fullName);
  if (!hasDate && !hasChannel && !hasAuthor) return null;
  const prefix = (name: string) => `${i18n.get(`post.meta.${name}.prefix`)} `;
  return (
    <DetailStyledMeta className="news-detail-post-meta">
      <p>
        {/* A sentence of the interface, below a text that may run the other way. */}
        <bdi dir={isInterfaceRtl() ? 'rtl' : 'ltr'}>
          {prefix(post.published ? 'published' : 'drafted')}
          {hasAuthor && (
            <>
              {prefix('author')}
              <PostAuthorLink postId={post.id}>{fullName}</PostAuthorLink>{' '}
            </>
          )}
          {hasChannel && (
            <>
              {prefix('channel')}
              <PostChannelLink channel={channel} />{' '}
            </>
          )}
          {hasDate && (
            <>
              {prefix('date')}
              <PostPublishedDate post={post} isDetail />
            </>
          )}
        </bdi>
      </p>
    </DetailStyledMeta>
  );
}

/** Set for reading: lines of some seventy letters, pictures over the whole column. */
export const StyledPost = styled.article.withConfig({ displayName: 'StyledPost' })<{
  $hideBottomBorder?: boolean;
}>`
  --post-spacing: 0px;
  --post-start: 16px;

  box-sizing: border-box;
  max-width: 720px;
  margin-inline: auto;
  padding: var(--post-start) var(--post-spacing) 32px;
  border-bottom: ${({ $hideBottomBorder }) => ($hideBottomBorder ? '0' : `1px solid ${colors.borderSolid}`)};

  .mobile & {
    --post-spacing: 16px;
    --post-start: 12px;

    margin-bottom: 12px;
    padding-bottom: 16px;
  }

  &:focus-visible {
    outline-offset: 6px;
  }

  .mobile &:focus-visible {
    outline-offset: -2px;
  }

  &.feed-post-type-articles > header .news-feed-post-headline {
    font-weight: 700;
    font-size: 30px;
    line-height: 1.2;
    letter-spacing: -0.01em;
    text-wrap: balance;

    .compact & {
      font-size: 25px;
    }
  }

  .news-detail-post-teaser {
    color: ${colors.textSecondary};
    font-weight: 400;
    font-size: 19px;
    line-height: 1.5;
    text-wrap: pretty;
  }

  .news-detail-post-content {
    margin-top: 24px;
    font-size: 17px;
    line-height: 1.6;
  }

  .news-detail-post-content > :is(p, ul, ol, blockquote):not(:has(img, iframe)) {
    max-width: 38em;
  }

  .news-detail-post-image,
  .news-detail-post-video {
    border-radius: 8px;
  }

  && .repost-preview {
    margin: 24px 0 0;
    border: 1px solid ${colors.borderSolid};
    border-radius: 8px;
    box-shadow: none;
  }
`;

/** Reaches over the spacing of the post, to the top and both sides. */
const StyledDraftBar = styled.div.withConfig({ displayName: 'StyledDraftBar' })`
  margin: calc(-1 * var(--post-start)) calc(-1 * var(--post-spacing)) 24px;
  padding: 12px;
  background: #fdebd0
    repeating-linear-gradient(45deg, transparent 0 14px, rgb(255 255 255 / 70%) 14px 28px);
  color: ${colors.textPrimary};
  font-weight: 700;
  font-size: 15px;
  text-align: center;

  /* There the post has room beside it. */
  @media (min-width: 721px) {
    margin-inline: 0;
  }
`;

const StyledSourceLink = styled.a.withConfig({ displayName: 'StyledSourceLink' })`
  display: inline-block;
  margin-top: 20px;
  font-size: 16px;

  .we-icon {
    margin-inline-end: 6px;
  }
`;

export const DetailStyledMeta = styled.div.withConfig({ displayName: 'DetailStyledMeta' })`
  margin-top: 15px;
  color: ${colors.textSecondary};
  font-weight: 300;
  font-size: 13px;
  line-height: 150%;

  & p {
    margin: 0;
  }

  & a {
    color: ${colors.text};
  }
`;
