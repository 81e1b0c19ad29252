import { useEffect } from 'react';
import { AnalyticsMgr } from '@/core/tracking';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PostReviewFrame } from '../PostReviewFrame';
import { useReviewedArticle } from './queries';
import { ReviewSidebar } from './ReviewSidebar';

const EVENT = 'ContentReviewCommentsTabOpened';

/** A post, and what editors and those whom they have invited say about it. */
export function ContentReviewPage() {
  const { id = '' } = useRouteParameters<'id'>();
  // What is written belongs to one post.
  return <ReviewPage key={id} id={id} />;
}

function ReviewPage({ id }: { id: string }) {
  const article = useReviewedArticle(id);
  const { data } = article;
  useEffect(() => {
    if (!data?.id) return;
    AnalyticsMgr.trackActivity(EVENT, {
      type: 'content-review',
      event: EVENT,
      postId: data.id,
      reviewProcessPlace: 'USER_VIEW',
    });
  }, [data]);
  return (
    <PostReviewFrame query={article} refresh={article.refetch}>
      {(post) => <ReviewSidebar postId={post.id} />}
    </PostReviewFrame>
  );
}
