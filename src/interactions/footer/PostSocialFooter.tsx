import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import styled, { css } from 'styled-components';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { useLazyInView } from '@/core/react/useLazyInView';
import { colors } from '@/design/shared/theme';
import { NARROW_FEED } from '@/news/feed/boxes';
import type { PostModel } from '@/news/model/PostModel';
import { ReactionParentType } from '../reactions';
import { PostShareButton } from '../share/PostShareButton';
import { BookmarkButton } from './BookmarkButton';
import { CommentButton } from './CommentButton';
import { PostReactionButton } from './PostReactionButton';
import { PostSocialCounts } from './PostSocialCounts';
import { socialFooterHeight } from './socialFooterHeight';

export interface PostSocialFooterProps {
  post: PostModel;
  showLabel?: boolean;
  /** On the post's own page. */
  isDetail?: boolean;
}

const FOOTER_CLASS = 'news-feed-post-social-footer';
const { POST } = ReactionParentType;

/** What people think of a post, and what they can do with it. */
export function PostSocialFooter(props: PostSocialFooterProps) {
  return App.isPublic ? <PublicFooter {...props} /> : <FullFooter {...props} />;
}

/** Visitors can only pass the post on. */
function PublicFooter({ post, showLabel }: PostSocialFooterProps) {
  if (!post.isShareable) return null;
  return (
    <SocialInteractionWrapperStyled className={FOOTER_CLASS}>
      <StyledSocialButtonBar className="news-feed-post-social-actions" data-count="1" $hasChildren>
        <PostShareButton post={post} showLabel={showLabel} />
      </StyledSocialButtonBar>
    </SocialInteractionWrapperStyled>
  );
}

function FullFooter({ post, showLabel, isDetail }: PostSocialFooterProps) {
  const { inView, setRef } = useLazyInView();
  return (
    <SocialInteractionWrapperStyled
      ref={setRef}
      className={FOOTER_CLASS}
      style={{ minHeight: socialFooterHeight({ post, showLabel, isDetail }) }}
    >
      <PostSocialCounts post={post} inView={inView} isDetail={isDetail} />
      <ButtonBar>
        <PostReactionButton
          parentId={post.id}
          parentType={POST}
          showLabel={showLabel}
          isInView={inView}
          enabled={post.likesActive}
        />
        <CommentButton post={post} showLabel={showLabel} isDetail={isDetail} />
        <PostShareButton post={post} showLabel={showLabel} />
        {(isDetail || FlagMgr.has('BOOKMARK_IN_NEWSFEED')) && (
          <BookmarkButton targetId={post.id} targetType={POST} showLabel={showLabel} inView={inView} />
        )}
      </ButtonBar>
    </SocialInteractionWrapperStyled>
  );
}

/** Without any button there is no line either. The style sheets lay the buttons out by their number. */
function ButtonBar({ children }: { children: ReactNode }) {
  const bar = useRef<HTMLDivElement>(null);
  const [count, setCount] = useState(0);
  useLayoutEffect(() => setCount(bar.current?.childElementCount ?? 0));
  return (
    <>
      <StyledSocialButtonBarTop $hasChildren={count > 0} data-testid="social-button-bar-top" />
      <StyledSocialButtonBar
        ref={bar}
        className="news-feed-post-social-actions"
        data-count={count}
        $hasChildren={count > 0}
      >
        {children}
      </StyledSocialButtonBar>
    </>
  );
}

const SocialInteractionWrapperStyled = styled.div.withConfig({
  displayName: 'SocialInteractionWrapperStyled',
})`
  margin-top: 5px;
`;

const StyledSocialButtonBarTop = styled.div.withConfig({ displayName: 'StyledSocialButtonBarTop' })<{
  $hasChildren: boolean;
}>`
  ${({ $hasChildren }) =>
    $hasChildren &&
    css`
      width: 100%;
      margin-top: 8px;
      border-top: 1px solid ${colors.borderSolid};
    `}
`;

const bar = css`
  display: flex;
  flex-wrap: wrap;
  align-items: center;
  width: 100%;
  margin-block: 4px;

  .news-feed-post & {
    margin-inline-start: -16px;
  }

  .compact && {
    justify-content: center;
    margin-inline-start: 0;
  }

  ${NARROW_FEED} & {
    justify-content: center;
    margin-inline-start: 0;
  }

  .we-icon {
    margin-inline-end: 5px;
  }

  ${NARROW_FEED} & .we-icon {
    margin: 0;
  }
`;

const StyledSocialButtonBar = styled.div.withConfig({ displayName: 'StyledSocialButtonBar' })<{
  $hasChildren: boolean;
}>`
  ${({ $hasChildren }) => $hasChildren && bar}
`;
