/*
 * Gathers the REST calls around the review of a post: the post itself, comments with their replies
 * and decisions, the approval state, and the invited reviewers. Each method fills a path below the
 * common prefix and hands it to the base class. Lists come in pages that carry a cursor for the
 * next one. Reads take an abort signal so that queries can be cancelled, while writes pass
 * silentFail.
 */
import { fillPath } from '@/api/path';
import type { CursorPage } from '@/api/query/fetchAllPages';
import type { ServiceCallOptions } from '@/api/service/api-service';
import { RestApiBase } from '@/api/service/rest-api-base';
import { storedRecord } from '@/api/storedRecord';
import type { PostRecord } from '@/news/model/records';
import type { ReviewDocument } from '../document/reviewDocument';

export type ReviewTaskType = 'TASK' | 'APPROVAL';
export type ReviewCommentStatus = 'PENDING' | 'APPROVED' | 'REJECTED' | 'DONE';

/** A comment on a post under review, or a reply to one. */
export interface ReviewComment {
  id: string;
  actorId: string;
  astContent: ReviewDocument;
  createdAt: string;
  /** The post. */
  sourceId: string;
  /** The comment that this one answers. */
  parentId?: string;
  /** Of an approval. */
  status?: ReviewCommentStatus;
  assignedUser?: string;
  taskType?: ReviewTaskType;
  numberOfReplies: number;
  /** Gone, but others have answered. */
  isDeleted: boolean;
  contentLastUpdatedAt?: string;
}

/**
 * What a writer may set; ids, times and counts are not part of it. With a parentId the comment is
 * a reply.
 */
export type WrittenComment = Pick<ReviewComment, 'astContent' | 'assignedUser' | 'taskType' | 'parentId'>;
/**
 * A decision repeats the assigned user and the task type beside the new status, for example status
 * APPROVED, assignedUser "me", taskType APPROVAL.
 */
export type Decision = Pick<ReviewComment, 'status' | 'assignedUser' | 'taskType'>;

interface Reviewer {
  reviewerId: string;
}

/** Of a query: its signal, and whether it says nothing when it fails. */
type Fetch = Pick<ServiceCallOptions, 'signal' | 'disableDefaultErrorHandling'>;

/**
 * Values are given to fillPath as a list without names, so their order must follow that of the
 * placeholders: post first, then comment.
 */
const COMMENTS = '/{postId}/comments';
const COMMENT = '/{postId}/comments/{commentId}';

/** What is said about a post before it appears, and by whom. */
export class ReviewApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/review/POST' });
  }

  getArticle(postId: string, signal?: AbortSignal) {
    // The type allows null, so callers have to reckon with a post that is not there.
    return this.get<PostRecord | null>({ endpoint: fillPath('/{postId}', [postId]), signal });
  }

  /**
   * Newest first, ten at a time. The options are spread last and carry the signal and the choice
   * about error handling.
   */
  getReviewComments(postId: string, cursor: string | undefined, options: Fetch) {
    const queryParams = { cursor, limit: 10, sort: 'created_DESC' };
    const endpoint = fillPath(COMMENTS, [postId]);
    return this.get<CursorPage<ReviewComment>>({ endpoint, queryParams, ...options });
  }

  /**
   * Oldest first, so that an exchange reads from top to bottom, and a hundred at a time.
   */
  getReplies(postId: string, commentId: string, cursor: string | undefined, options: Fetch) {
    const queryParams = { cursor, limit: 100, sort: 'created_ASC' };
    const endpoint = fillPath(`${COMMENT}/replies`, [postId, commentId]);
    return this.get<CursorPage<ReviewComment>>({ endpoint, queryParams, ...options });
  }

  createReviewComment(postId: string, body: WrittenComment) {
    const endpoint = fillPath(COMMENTS, [postId]);
    // The response goes through storedRecord before callers get it, which the other writes do not
    // do.
    return this.post<ReviewComment>({ endpoint, body, silentFail: true }).then(storedRecord);
  }

  updateComment(postId: string, commentId: string, body: WrittenComment) {
    return this.put({ endpoint: fillPath(COMMENT, [postId, commentId]), body, silentFail: true });
  }

  updateReviewCommentStatus(postId: string, commentId: string, body: Decision) {
    // Kept apart from updateComment: the status has an address of its own below the comment, such
    // as /p/comments/c/status, so deciding does not send the text again.
    return this.put({ endpoint: fillPath(`${COMMENT}/status`, [postId, commentId]), body, silentFail: true });
  }

  deleteReviewComment(postId: string, commentId: string) {
    return this.delete({ endpoint: fillPath(COMMENT, [postId, commentId]), silentFail: true });
  }

  /** "pending", "approved" or "rejected"; anything else is nothing to speak of. */
  getBlockingApprovalState(postId: string, signal?: AbortSignal) {
    return this.get<string>({ endpoint: fillPath('/{postId}/approvalstate', [postId]), signal });
  }

  /**
   * Brings the answer into the same page shape as the comment lists. An empty answer gives a page
   * whose entries and nextCursor are both undefined, so callers must not count on an array.
   */
  async getReviewers(postId: string, cursor?: string, signal?: AbortSignal): Promise<CursorPage<Reviewer>> {
    const queryParams = { cursor, limit: 50, sort: 'created_DESC' };
    const endpoint = fillPath('/{postId}/users', [postId]);
    const page = await this.get<{ entries?: Reviewer[]; cursor?: string | null } | null>({
      endpoint,
      queryParams,
      signal,
    });
    // This list calls it otherwise.
    return { entries: page?.entries, nextCursor: page?.cursor };
  }

  /**
   * Takes several people in one request, whereas removeReviewer takes one person per call, named
   * in the path.
   */
  requestReviewers(postId: string, reviewerIds: string[]) {
    const endpoint = fillPath('/{postId}/users', [postId]);
    return this.post({ endpoint, body: { reviewerIds }, silentFail: true });
  }

  removeReviewer(postId: string, userId: string) {
    return this.delete({
      endpoint: fillPath('/{postId}/users/{userId}', [postId, userId]),
      silentFail: true,
    });
  }
}

/**
 * The one instance that callers share; tests replace its methods with spies, so calls should go
 * through this object.
 */
export const reviewApi = new ReviewApi();
