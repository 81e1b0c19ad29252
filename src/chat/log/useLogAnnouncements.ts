import { useEffect, useRef } from 'react';
import { useTexts } from '@/core/adapters';
import { useLatest } from '@/design/shared/hooks';
import { useChatApi } from '../data/ChatApi';
import type { ChatMessage, PendingMessage } from '../data/types';
import { getMessagePreview } from '../format/messages';
import { getDisplayName } from '../format/people';
import { messageKey } from '../unsent';
import { useAnnouncement } from './useAnnouncement';

/** After a dead spot there may be many; one walks through the others. */
const MOST = 3;

/** Says to those who cannot see the log what has come, and what became of what they have sent. */
export function useLogAnnouncements(
  messages: readonly ChatMessage[],
  pending: readonly PendingMessage[],
  isNewestLoaded: boolean,
): ReturnType<typeof useAnnouncement> {
  const { userId } = useChatApi();
  const texts = useTexts();
  const [announcement, announce] = useAnnouncement();
  const newestId = messages.at(-1)?.id;
  const before = useRef({ newestId, pending, isNewestLoaded });
  const tell = useLatest(() => {
    const known = before.current;
    before.current = {
      newestId,
      pending,
      // The record of the conversation may tell of a message before that is there.
      isNewestLoaded: isNewestLoaded || (known.isNewestLoaded && known.newestId === newestId),
    };
    const outcomes = known.pending.flatMap(({ key, status }) => {
      const now = pending.find((message) => message.key === key);
      const isSent = !now && messages.some((message) => messageKey(message) === key);
      if (isSent) return texts.get('message.send.success.screenreader');
      return status === 'pending' && now?.status === 'rejected' ? texts.get('message.send.not-sent') : [];
    });
    const last = messages.findIndex(({ id }) => id === known.newestId);
    // Otherwise they are only another page of what one is reading.
    const isContinued = known.isNewestLoaded && (last >= 0 || !known.newestId);
    const answers = (isContinued ? messages.slice(last + 1) : [])
      .filter(({ senderID }) => senderID !== userId)
      .slice(-MOST)
      .map((message) => {
        const name = message.sender ? getDisplayName(message.sender, texts) : texts.get('user.deleted');
        return `${name}: ${getMessagePreview(message, texts)}`;
      });
    const news = [...outcomes, ...answers];
    if (news.length > 0) announce(news.join('\n'));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these may bring news
  useEffect(() => tell.current(), [messages, pending, isNewestLoaded, tell]);
  return [announcement, announce];
}
