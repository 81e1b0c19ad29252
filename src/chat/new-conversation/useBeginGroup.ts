import { useRef } from 'react';
import { attempt, type Sent, settle } from '@/api/sent';
import { useChatApi } from '../data/ChatApi';
import { PAGE_SIZE } from '../data/pages';
import type { Conversation } from '../data/types';
import type { ChosenRecipients } from '../store';

/** Begins a group once, however often it takes to get an answer. */
export function useBeginGroup() {
  const chatApi = useChatApi();
  const sent = useRef<Array<Sent<Record<keyof ChosenRecipients, string[]>>>>([]);
  return async (chosen: ChosenRecipients): Promise<Conversation> => {
    const content = { users: [...chosen.users], groups: [...chosen.groups] };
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
      // Who belongs to a user group is not known here.
      isSame: ({ participantIDs }, { users, groups }) =>
        users.every((id) => participantIDs.includes(id)) &&
        (groups.length > 0 || participantIDs.length <= users.length + 1),
    });
    if (fate.state === 'stored') return fate.record;
    // Nobody wants the one with the former choice, where it is that for certain.
    if (fate.state === 'outdated' && fate.sent.content.groups.length === 0)
      await chatApi.deleteConversation(fate.record.id).catch(() => {});
    return attempt(sent.current, content, () =>
      chatApi.createGroupConversation([...content.users, ...content.groups]),
    );
  };
}
