import { useMutation } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import { type ReactionParentType, ReactionsApi, type ReactionType, reactionQueryKeys } from '../reactions';
import { tellFailure } from '../tellFailure';

type Choice = { type: ReactionType } | null;

const reactionsApi = new ReactionsApi();

/** What the platform knows of a reaction while newer choices are on their way to it. */
const stored = new Map<string, Choice>();

/**
 * Reacts with a type, or with null takes the reaction back. Every choice shows at once, wherever the post stands;
 * the platform gets them one after the other, and what it refuses goes again, with a word.
 */
export function useReact(
  parentId: string,
  parentType: ReactionParentType,
): (type: ReactionType | null) => void {
  const queryKey = reactionQueryKeys.currentUserReaction(parentId, parentType);
  const id = queryKey.join();
  const { mutate } = useMutation({
    mutationKey: queryKey,
    scope: { id },
    // Without a connection it shall fail and say so.
    networkMode: 'always',
    onMutate: async (type: ReactionType | null) => {
      // The first answer may still be on its way and would overwrite the choice.
      await appQueryClient.cancelQueries({ queryKey });
      if (!stored.has(id)) stored.set(id, appQueryClient.getQueryData<Choice>(queryKey) ?? null);
      appQueryClient.setQueryData<Choice>(queryKey, type && { type });
    },
    mutationFn: async (type) => {
      if (type) await reactionsApi.createReaction(type, parentId, parentType);
      else await reactionsApi.deleteReaction(parentId, parentType);
      stored.set(id, type && { type });
    },
    onError: tellFailure,
    onSettled: (_reply, error) => {
      const isLast = appQueryClient.isMutating({ mutationKey: queryKey }) === 1;
      if (isLast && error) appQueryClient.setQueryData(queryKey, stored.get(id));
      if (isLast) stored.delete(id);
      const changed = error ? queryKey : reactionQueryKeys.counts(parentId, parentType);
      if (isLast || !error) void appQueryClient.invalidateQueries({ queryKey: changed });
    },
  });
  return mutate;
}
