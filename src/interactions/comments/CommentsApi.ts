import { fillPath } from '@/api/path';
import type { QueryParams } from '@/api/service/request-builder';
import { RestApiBase } from '@/api/service/rest-api-base';
import type { CommentRecord, PagedList } from '@/news/model/records';

/** What a comment stands below; one below a comment is an answer. */
export const CommentParentType = { Comment: 'comment', Post: 'post' } as const;
export type CommentParentType = (typeof CommentParentType)[keyof typeof CommentParentType];

export class CommentsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api' });
  }

  /** For those who moderate. */
  getComments({ limit, offset }: { limit?: number; offset?: number } = {}, signal?: AbortSignal) {
    const queryParams: QueryParams = { manage: true, limit, offset };
    return this.get<PagedList<CommentRecord>>({ endpoint: '/comments', queryParams, signal });
  }

  getComment(id: string, signal?: AbortSignal) {
    return this.get<CommentRecord>({ endpoint: fillPath('/comments/{id}', [id]), signal });
  }

  /** A counter of the platform may have been lowered once too often. */
  async fetchCountsForParent(parentId: string, parentType: CommentParentType, signal?: AbortSignal) {
    const counts = await this.get<{ total?: number } | null>({
      endpoint: '/comments-count',
      queryParams: { parentId, parentType },
      signal,
      disableDefaultErrorHandling: true,
    });
    return { total: Math.max(0, counts?.total ?? 0) };
  }
}
