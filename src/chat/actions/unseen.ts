import { load } from '@/core/on-demand';
import { textToMarkup } from '@/core/util/html';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { ChatApi } from '../data/ChatApi';
import type { Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import type { ChatTexts } from '../format/people';
import { conversationPath } from '../routes';
import { conversationKey } from '../store';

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
export async function showWayTo(
  conversation: Conversation,
  { basePath }: ChatApi,
  texts: ChatTexts,
): Promise<void> {
  const path = conversationPath(conversation);
  const text = texts.get(
    'message.not-sent.elsewhere',
    textToMarkup(getConversationTitle(conversation, texts)),
  );
  const { Growl, hideGrowl } = await load('growl');
  const link = `<a href="${basePath}${path}">${texts.get('message.not-sent.show')}</a>`;
  const notice = new Growl(`${text} ${link}`, { sticky: true });
  notice.addEventListener('click', (event) => {
    if (!(event.target as Element).closest('a')) return;
    event.preventDefault();
    hideGrowl(notice);
    NavigationMgr.goTo(basePath + path);
  });
}
