import { useRef } from 'react';
import { isUnanswered, type Sent, settle } from '@/api/sent';
import { storedRecord } from '@/api/storedRecord';
import { useChatApi } from '../data/ChatApi';
import { PAGE_SIZE } from '../data/pages';
import type { Conversation } from '../data/types';
import type { ChosenRecipients } from '../store';

/** Begins a group once, however often it takes to get an answer. */
export function useBeginGroup() {
  const chatApi = useChatApi();
  const sent = useRef<ReadonlyArray<Sent<string[]>>>([]);
  return async ({ users, groups }: ChosenRecipients): Promise<Conversation> => {
    const content = [...users, ...groups];
    const fate = await settle(sent.current, content, {
      async fetchNewest() {
        const { data = [] } = await chatApi.getConversations({ limit: PAGE_SIZE, archived: false });
        return data
          .filter((group) => group?.lastChangeAt)
          .map((group) => ({ ...group, created: new Date(group.lastChangeAt).toISOString() }));
      },
      // Nothing has happened in it yet.
      isOwn: ({ type, adminIDs, meta, lastMessage }) =>
        type === 'group' && adminIDs?.includes(chatApi.userId) === true && !meta?.title && !lastMessage,
      isSame: ({ participantIDs }, ids) => ids.every((id) => groups.has(id) || participantIDs.includes(id)),
    });
    if (fate.state === 'stored') return fate.record;
    const at = Date.now();
    try {
      return storedRecord(await chatApi.createGroupConversation(content));
    } catch (error) {
      if (isUnanswered(error)) sent.current = [...sent.current, { content, at }];
      throw error;
    }
  };
}
