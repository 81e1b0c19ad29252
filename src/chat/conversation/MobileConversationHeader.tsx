/*
 * Draws the phone header of a conversation: the way back, the title and one button at the end.
 * Groups get a button to their settings path, other conversations the options sheet.
 */
import { useTexts } from '@/core/adapters';
import { AppHeader, HeaderButton } from '@/frame/header/AppHeader';
import { useChatNavigation } from '../ChatRouter';
import type { Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { ChatBackButton, MobileTitle } from '../parts/headers';
import { settingsPath } from '../routes';
import { ConversationOptionsSheet } from './ConversationOptionsSheet';

interface MobileConversationHeaderProps {
  /** Nothing while it is loading. */
  conversation?: Conversation | null;
  /**
   * Called by the back button, and also by the options sheet once its archive entry, in either
   * direction, was chosen.
   */
  onClose: () => void;
}

/** Whom one is writing to on phones, with the way back and the way to the options. */
export function MobileConversationHeader({ conversation, onClose }: MobileConversationHeaderProps) {
  const texts = useTexts();
  const { push } = useChatNavigation();
  // Built before the loading check because both headers use it: one can go back even while there
  // is no conversation. The key is there because AppHeader takes its sides as arrays.
  const back = <ChatBackButton key="back" onClick={onClose} />;
  if (!conversation) return <AppHeader left={[back]} />;
  return (
    <AppHeader
      data-testid="conversation-header"
      left={[back]}
      title={
        <MobileTitle data-testid="conversation-title">
          {getConversationTitle(conversation, texts)}
        </MobileTitle>
      }
      right={[
        conversation.type === 'group' ? (
          <HeaderButton
            key="settings"
            char="info"
            label={texts.get('conversation.group.info')}
            onClick={() => push(settingsPath(conversation.id))}
          />
        ) : (
          <ConversationOptionsSheet key="options" conversation={conversation} onBack={onClose} />
        ),
      ]}
    />
  );
}
