/*
 * Reads and writes reactions over REST and gives components two query hooks: one for the counts by
 * type, one for the reader's own reaction. Both hooks share one `ReactionsApi` and hand it the
 * query's signal, so a query that is given up can cancel its request. Their cache keys come from
 * `reactionQueryKeys`, so code that changes a reaction can reach the same entries.
 */
import { useQuery } from '@tanstack/react-query';
import type { QueryParams } from '@/api/service/request-builder';
import { RestApiBase } from '@/api/service/rest-api-base';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { type CountOptions, FRESH_COUNTS } from './counts';

/**
 * The order of the entries matters: `REACTION_TYPES` takes it over, and `rankOf` sorts by it.
 */
export const ReactionType = {
  LIKE: 'LIKE',
  CELEBRATE: 'CELEBRATE',
  SUPPORT: 'SUPPORT',
  INSIGHTFUL: 'INSIGHTFUL',
  THANKS: 'THANKS',
} as const;
export type ReactionType = (typeof ReactionType)[keyof typeof ReactionType];

/** In the order in which they are offered and counted. */
export const REACTION_TYPES = Object.values(ReactionType);

export const REACTION_TITLES: Record<ReactionType, string> = {
  LIKE: 'reactions.like.title',
  CELEBRATE: 'reactions.celebrate.title',
  SUPPORT: 'reactions.support.title',
  INSIGHTFUL: 'reactions.insightful.title',
  THANKS: 'reactions.thanks.title',
};

export const ReactionParentType = { POST: 'post' } as const;
export type ReactionParentType = (typeof ReactionParentType)[keyof typeof ReactionParentType];

export interface ReactionCount {
  type: ReactionType;
  count: number;
}

interface Reaction {
  userId?: string;
  type: ReactionType;
}

export class ReactionsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api' });
  }

  fetchReactions(queryParams: QueryParams = {}, signal?: AbortSignal) {
    // `REACTIONS` stands below the class. That works because it is read only when a method runs,
    // after the module has loaded.
    return this.get<{ data?: Reaction[] }>({ ...REACTIONS, queryParams, signal });
  }

  /** The counts of the types that somebody has chosen, in their order. */
  async fetchCountsForParent(
    parentId: string,
    parentType: ReactionParentType,
    signal?: AbortSignal,
  ): Promise<{ data: ReactionCount[] }> {
    // A reply without `data` is taken as an empty list, so the steps below need no check.
    const { data = [] } = await this.get<{ data?: ReactionCount[] }>({
      ...REACTIONS,
      endpoint: '/reactions-count',
      queryParams: { parentId, parentType },
      signal,
    });
    // `filter` makes a new array, so sorting leaves the reply as it was. SUPPORT 2, CELEBRATE 0
    // and LIKE 5 come out as LIKE 5, SUPPORT 2.
    return { data: data.filter(({ count }) => count > 0).sort((a, b) => rankOf(a.type) - rankOf(b.type)) };
  }

  async fetchUserReaction(
    userId: string,
    parentId: string,
    parentType: ReactionParentType,
    signal?: AbortSignal,
  ): Promise<Reaction | undefined> {
    const { data } = await this.fetchReactions({ userId, parentId, parentType }, signal);
    // Only an entry with this very user id counts. If there is none, or the reply has no `data`,
    // the result is undefined.
    return data?.find((reaction) => reaction.userId === userId);
  }

  /** Takes the place of the person's earlier one. */
  createReaction(
    type: ReactionType,
    parentId: string,
    parentType: ReactionParentType,
    signal?: AbortSignal,
  ): Promise<unknown> {
    return this.post({ ...REACTIONS, body: { parentId, parentType, type }, signal });
  }

  deleteReaction(parentId: string, parentType: ReactionParentType, signal?: AbortSignal): Promise<unknown> {
    return this.delete({ ...REACTIONS, queryParams: { parentId, parentType }, signal });
  }
}

/** Views show failures of reactions themselves, or go on without them. */
const REACTIONS = { endpoint: '/reactions', disableDefaultErrorHandling: true };

/** Types that the client does not know come last. */
function rankOf(type: ReactionType): number {
  const position = REACTION_TYPES.indexOf(type);
  // `indexOf` gives -1 for an unknown type, which would sort it to the front. The length, 5, puts
  // it behind THANKS at 4.
  return position < 0 ? REACTION_TYPES.length : position;
}

export const reactionQueryKeys = {
  counts: (parentId: string, parentType: ReactionParentType) =>
    ['reactions/counts', parentId, parentType] as const,
  currentUserReaction: (parentId: string, parentType: ReactionParentType) =>
    ['reactions/current-user-reaction', parentId, parentType] as const,
  reactors: (parentId: string, kind: string) => ['reactions/reactors', parentId, kind] as const,
};

const reactionsApi = new ReactionsApi();

/**
 * Passed `options` replace `FRESH_COUNTS` as a whole; the two are not merged.
 */
export const useReactionCounts = (
  parentId: string,
  parentType: ReactionParentType,
  options: CountOptions = FRESH_COUNTS,
) =>
  useQuery({
    queryKey: reactionQueryKeys.counts(parentId, parentType),
    queryFn: ({ signal }) => reactionsApi.fetchCountsForParent(parentId, parentType, signal),
    ...options,
  });

/** The reader's own reaction, or null. */
export function useCurrentUserReaction(parentId: string, parentType: ReactionParentType, enabled = true) {
  const userId = AuthMgr.getUserId();
  return useQuery({
    queryKey: reactionQueryKeys.currentUserReaction(parentId, parentType),
    // React Query does not take undefined as data, so "no reaction" has to become null. Without a
    // user id `enabled` is false, and the query does not start by itself.
    queryFn: async ({ signal }) =>
      (await reactionsApi.fetchUserReaction(userId ?? '', parentId, parentType, signal)) ?? null,
    enabled: enabled && Boolean(userId),
    refetchOnWindowFocus: false,
  });
}
