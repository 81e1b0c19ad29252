/*
 * Asks the server whether a person may see the review of a post, and shares the answer through the
 * query cache. Rendered mentions use the query options directly, while the editor goes through
 * getMentionAccessKind, so both meet under the same key.
 */
import { queryOptions } from '@tanstack/react-query';
import { fillPath } from '@/api/path';
import { appQueryClient } from '@/api/query/client';
import { RestApiBase } from '@/api/service/rest-api-base';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { MentionType } from '@/editor/designer/blocks/inline/Mention';
import { contentReviewQueryKeys } from '../queryKeys';

/** Says who may see the review of a post. */
class ReviewAccessApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/review/POST' });
  }

  async validateReviewer(postId: string, userId: string, signal?: AbortSignal): Promise<boolean> {
    const endpoint = fillPath('/{postId}/accessors/{userId}', [postId, userId]);
    // Default error handling is off because callers treat a failure as an answer: no access.
    return Boolean(await this.get({ endpoint, signal, disableDefaultErrorHandling: true }));
  }
}

export const reviewAccessApi = new ReviewAccessApi();

export const reviewerAccessQuery = (postId: string, userId: string) =>
  queryOptions({
    queryKey: contentReviewQueryKeys.access(postId, userId),
    queryFn: ({ signal }) => reviewAccessApi.validateReviewer(postId, userId, signal),
  });

/** What somebody who is named in a text is to its reader. Without an answer: nobody with access. */
export async function getMentionAccessKind(userId: string | null, postId: string): Promise<MentionType> {
  if (!userId) return 'no-access-user';
  if (userId === AuthMgr.getUserId()) return 'current-user';
  // A rejected fetch becomes false here, so the promise resolves to a kind even when the request
  // fails.
  const mayReview = await appQueryClient.fetchQuery(reviewerAccessQuery(postId, userId)).catch(() => false);
  return mayReview ? 'other-user' : 'no-access-user';
}
