/*
 * Puts the options of an open conversation behind a header button. The open flag lives here, while
 * the sheet runs the chosen entry; archiving or restoring also calls onBack, without waiting for
 * the action to finish.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { HeaderButton } from '@/frame/header/AppHeader';
import type { Conversation } from '../data/types';
import { ConversationSheet } from './ConversationSheet';

interface ConversationOptionsSheetProps {
  conversation: Conversation;
  /** Leads to the inbox. */
  onBack: () => void;
}

/** The options of the open conversation, behind a button of its header. */
export function ConversationOptionsSheet({ conversation, onBack }: ConversationOptionsSheetProps) {
  const texts = useTexts();
  // Closing only changes this flag. The sheet stays mounted, as the question it may still be
  // asking is part of its state.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <HeaderButton
        char="info"
        label={texts.get('conversation.open.options-menu')}
        data-testid="conversation-menu"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(true)}
      />
      <ConversationSheet
        conversation={conversation}
        isOpen={isOpen}
        onClose={() => setIsOpen(false)}
        onArchive={onBack}
      />
    </>
  );
}
