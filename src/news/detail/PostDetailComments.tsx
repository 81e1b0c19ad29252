import { useState } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { onDemand } from '@/core/react/onDemand';
import { useLazyInView } from '@/core/react/useLazyInView';
import { PostReferrerSource } from '@/core/referrer';
import { CommentsLoader } from '@/interactions/comments/CommentsLoader';
import { browserHistory } from '@/navigation/history';
import { usePageRouter } from '@/navigation/pages/PageHostRouter';
import { usePostComments } from '../data/comments';
import { TrackingContext } from '../TrackingContext';

const CommentSection = onDemand(
  async () => (await import('@/interactions/comments/CommentItem')).CommentSection,
  CommentsLoader,
);

const ORIGIN = { utm_medium: PostReferrerSource.COMMENT };

/** The comments below a post, loaded when the reader comes near them or the address names them. */
export function PostDetailComments({ postId }: { postId: string }) {
  const { path } = usePageRouter();
  const { inView, setRef } = useLazyInView();
  const target = targetOf(path);
  const focusTarget = useUnlessBack(target);
  const isWanted = inView || target !== undefined;
  const comments = usePostComments(postId, isWanted);
  return (
    <CommentsBlock ref={setRef}>
      {isWanted && (
        <TrackingContext value={ORIGIN}>
          <CommentSection
            data={comments}
            parentId={postId}
            parentType="post"
            sort="asc"
            allowEmpty
            focusTarget={focusTarget}
          />
        </TrackingContext>
      )}
    </CommentsBlock>
  );
}

/** Whoever comes back finds the place that they left, which may lie far from what the address names. */
function useUnlessBack(focusTarget?: string): string | undefined {
  const { key } = usePageRouter();
  const [keptPlace] = useState(() => {
    const { scrollY } = browserHistory.location.state ?? {};
    return !App.isMobile && typeof scrollY === 'number' ? key : undefined;
  });
  return key === keptPlace ? undefined : focusTarget;
}

/** Behind "/comments" stands the id of a comment, "create" for the form, or nothing. */
function targetOf(path: string): string | undefined {
  const found = /\/comments(?:\/([^/]+))?/.exec(path);
  return found ? (found[1] ?? 'stream') : undefined;
}

const CommentsBlock = styled.div`
  box-sizing: border-box;
  max-width: 720px;
  min-height: 50px;
  margin-inline: auto;

  .mobile & {
    padding-inline: 16px;
  }
`;
