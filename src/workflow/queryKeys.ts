export const approvalQueryKeys = {
  /** All that is known of a post under approval. */
  post: (id: string) => ['approvals', id] as const,
  current: (id: string) => ['approvals', id, 'current'] as const,
  /** Whether a post waits for somebody's approval. */
  content: (id: string) => ['approvals', id, 'content'] as const,
};

const REVIEW = 'content-review';

export const contentReviewQueryKeys = {
  reviewedArticle: (id: string) => [REVIEW, 'reviewed-article', id] as const,
  comments: (postId: string) => [REVIEW, 'review-comments', postId] as const,
  replies: (postId: string, commentId: string) => [REVIEW, 'review-replies', postId, commentId] as const,
  /** Who is invited. What each person may see lies below it, and is asked again with the list. */
  reviewers: (postId: string) => [REVIEW, 'review-requests', postId] as const,
  access: (postId: string, userId: string) => [REVIEW, 'review-requests', postId, userId] as const,
  approvalState: (postId: string) => [REVIEW, 'blocking-approval-status', postId] as const,
};
