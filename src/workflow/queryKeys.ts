export const approvalQueryKeys = {
  /** Whether a post waits for somebody's approval. */
  content: (id: string) => ['approvals', id, 'content'] as const,
};

export const contentReviewQueryKeys = {
  reviewedArticle: (id: string) => ['content-review', 'reviewed-article', id] as const,
};
