/*
 * Puts a submitted post and its approval card on one page. The post is fetched here and the
 * request inside the card, and a refresh refetches the active queries under the post's key.
 */
import { useCallback } from 'react';
import { appQueryClient } from '@/api/query/client';
import { useTexts } from '@/core/adapters';
import { Divider } from '@/design/system';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PostReviewFrame } from '../PostReviewFrame';
import { approvalQueryKeys } from '../queryKeys';
import { ReviewSidebarPlace } from '../ReviewSidebarPlace';
import { ApprovalCard } from './ApprovalCard';
import { useApprovalContent } from './queries';

/** A post that waits for somebody's yes. */
export function ApprovalPage() {
  const { id = '' } = useRouteParameters<'id'>();
  // The key gives each post a page of its own, so a chosen language or an open dialog does not
  // carry over to the next.
  return <PostApprovalPage key={id} id={id} />;
}

function PostApprovalPage({ id }: { id: string }) {
  const texts = useTexts();
  const content = useApprovalContent(id);
  // The decision as well as the post.
  const refresh = useCallback(
    () => appQueryClient.refetchQueries({ queryKey: approvalQueryKeys.post(id), type: 'active' }),
    [id],
  );
  // The post handed to the sidebar holds one language, so the title in the card and its dialogs
  // follows the tabs.
  return (
    <PostReviewFrame query={content} refresh={refresh}>
      {(post) => (
        <ReviewSidebarPlace title={texts.get('approvals.title')}>
          <Divider fullWidth padding={0} />
          <div className="review-sidebar__body">
            <ApprovalCard postId={id} title={post.title} />
          </div>
        </ReviewSidebarPlace>
      )}
    </PostReviewFrame>
  );
}
