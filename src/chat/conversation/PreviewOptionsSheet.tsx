import type { Conversation } from '../data/types';
import { ConversationSheet } from './ConversationSheet';

interface PreviewOptionsSheetProps {
  conversation: Conversation;
  isMobileMenuOpen: boolean;
  onMobileMenuClose: () => void;
}

/** The options of a row of the inbox. A group is not left by a slip of the finger. */
export const PreviewOptionsSheet = (props: PreviewOptionsSheetProps) => (
  <ConversationSheet
    conversation={props.conversation}
    isOpen={props.isMobileMenuOpen}
    onClose={props.onMobileMenuClose}
    asksToLeave
    data-testid="conversation-preview-mobile-menu"
  />
);
