import { useQuery } from '@tanstack/react-query';
import { useChatApi } from '../data/ChatApi';
import { allReactionTypes, type ChatReactionType } from '../data/reactions';
import type { ReactionCount } from '../data/types';

export const reactorsQueryKey = (conversationId: string, messageId: string, reaction: ChatReactionType) =>
  ['reactors', conversationId, messageId, reaction] as const;

/** The ids of those who chose a reaction. Asked for again each time they show: colleagues react all the time. */
export function useReactors(conversationId: string, messageId: string, reaction: ChatReactionType) {
  const chatApi = useChatApi();
  const { data, isLoading } = useQuery({
    queryKey: reactorsQueryKey(conversationId, messageId, reaction),
    queryFn: ({ signal }) => chatApi.listReactors(conversationId, messageId, reaction, signal),
    staleTime: 0,
  });
  return { reactorIds: data?.reactorIds ?? [], isLoading };
}

/** In the fixed order of the reactions, not by their number. */
export const compareReactionCounts = (first: ReactionCount, second: ReactionCount): number =>
  allReactionTypes.indexOf(first.type) - allReactionTypes.indexOf(second.type);
