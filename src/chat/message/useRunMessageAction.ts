/*
 * Returns a handler that carries out an action by its id. Reply and edit put the message into the
 * chat store, delete is left to the caller, and copy and share do their work here. An id without a
 * branch, such as 'react', does nothing.
 */
import { useTexts } from '@/core/adapters';
import { copyText } from '@/core/util/clipboard';
import { showGrowl } from '@/design/legacy/Growl';
import { getRuntimeAdapter } from '@/native/runtime';
import type { ChatMessage } from '../data/types';
import { getImageUrl, getMessageText } from '../format/messages';
import { setActiveEditMessage, setActiveReplyMessage } from '../store';
import type { MessageActionId } from './messageActions';

/** Does what was chosen from a message's buttons or its sheet; to delete it, the caller asks first. */
export function useRunMessageAction(message: ChatMessage, askToDelete: () => void) {
  const texts = useTexts();
  return async (id: MessageActionId): Promise<void> => {
    if (id === 'reply') setActiveReplyMessage(message);
    if (id === 'edit') setActiveEditMessage(message);
    if (id === 'delete') askToDelete();
    // Copying and sharing are awaited inside the block, so that a rejected promise ends in a
    // notice and not with the caller.
    try {
      if (id === 'copy') await copyText(getMessageText(message));
      if (id === 'share') await getRuntimeAdapter().saveFile(getImageUrl(message) ?? '');
    } catch {
      showGrowl(texts.get('error.generic'), { type: 'error' });
    }
  };
}
