import { textToMarkup } from '@/core/util/html';
import { hideGrowl, showGrowl } from '@/design/legacy/Growl';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { ChatApi } from '../data/ChatApi';
import type { Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import type { ChatTexts } from '../format/people';
import { conversationPath } from '../routes';
import { conversationKey } from '../store';
import { getPendingMessages, unsent } from '../unsent';

/** Marks where a conversation shows what became of its messages. */
export const watchMark = (conversation: Conversation) => ({
  'data-conversation': conversationKey(conversation),
});

export const isWatched = (conversation: Conversation): boolean =>
  [...document.querySelectorAll<HTMLElement>('[data-conversation]')].some(
    (pane) => pane.dataset.conversation === conversationKey(conversation) && isInSight(pane),
  );

/** On phones it may lie below another page. */
function isInSight(pane: Element): boolean {
  const { left, top, width, height } = pane.getBoundingClientRect();
  return pane.contains(document.elementFromPoint(left + width / 2, top + height / 2));
}

/** Tells those who have gone on that a message was not sent, and leads there. */
export function showWayTo(conversation: Conversation, { basePath }: ChatApi, texts: ChatTexts): void {
  const path = conversationPath(conversation);
  const text = texts.get(
    'message.not-sent.elsewhere',
    textToMarkup(getConversationTitle(conversation, texts)),
  );
  const link = `<a href="${basePath}${path}">${texts.get('message.not-sent.show')}</a>`;
  const notice = showGrowl(`${text} ${link}`, { sticky: true });
  // Whoever finds another way there needs it no longer than that.
  const end = unsent.subscribe(() => {
    if (getPendingMessages(conversation).some(({ status }) => status === 'rejected')) return;
    end();
    hideGrowl(notice);
  });
  notice.addEventListener('click', (event) => {
    if (!(event.target as Element).closest('a')) return;
    event.preventDefault();
    hideGrowl(notice);
    NavigationMgr.goTo(basePath + path);
  });
}
