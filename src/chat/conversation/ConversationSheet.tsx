import { Fragment, useState } from 'react';
import { useTheme } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { useChatNavigation } from '../ChatRouter';
import { useChatApi } from '../data/ChatApi';
import type { Conversation } from '../data/types';
import { MenuCancelButton, MobileMenu, MobileMenuItem, Separator } from '../parts/MobileMenu';
import { ConversationProfileRow } from '../parts/ProfileRow';
import { settingsPath } from '../routes';
import { useConversationEntries } from './conversationEntries';
import { type ConversationQuestion, ConversationQuestions } from './questions';

interface ConversationSheetProps {
  conversation: Conversation;
  isOpen: boolean;
  onClose: () => void;
  /** After it was put away or brought back. */
  onArchive?: () => void;
  /** In the inbox, where a finger may slip. Otherwise one leaves a group at once. */
  asksToLeave?: boolean;
  'data-testid'?: string;
}

/** What one can do to a conversation, on phones. Its questions stay open when the sheet has closed. */
export function ConversationSheet({ conversation, isOpen, onClose, ...props }: ConversationSheetProps) {
  const { onArchive, asksToLeave = false, ...attributes } = props;
  const texts = useTexts();
  const { colors } = useTheme();
  const entries = useConversationEntries(conversation);
  const [question, setQuestion] = useState<ConversationQuestion>();
  const choose = ({ id, run }: (typeof entries)[number]) => {
    if (id === 'delete' || (id === 'leave' && asksToLeave)) {
      setQuestion(id);
      return;
    }
    run();
    if (id === 'archive') onArchive?.();
  };
  return (
    <>
      <MobileMenu
        visible={isOpen}
        title={texts.get('conversation.options-menu')}
        onClose={onClose}
        {...attributes}
      >
        <ConversationProfileEntry conversation={conversation} />
        {entries.map((entry) => (
          <Fragment key={entry.id}>
            <Separator />
            <MobileMenuItem
              id={elementId(entry.id, conversation)}
              icon={entry.glyph}
              text={entry.text}
              color={entry.isDestructive ? colors.red : undefined}
              onClick={() => choose(entry)}
            />
          </Fragment>
        ))}
        <MenuCancelButton />
      </MobileMenu>
      <ConversationQuestions {...{ conversation, question }} onClose={() => setQuestion(undefined)} />
    </>
  );
}

/** Leads to the partner's profile, or to the settings of the group. */
function ConversationProfileEntry({ conversation }: { conversation: Conversation }) {
  const { onOpenProfile } = useChatApi();
  const { push } = useChatNavigation();
  const { id, type, partner } = conversation;
  const open = () => {
    if (type === 'group') push(settingsPath(id));
    else if (partner) onOpenProfile(partner.id);
  };
  return <ConversationProfileRow conversation={conversation} onClick={open} />;
}

/** Tenants' scripts know them by these ids; the one of a muted conversation is named after what it ends. */
function elementId(id: string, { status }: Conversation): string {
  const names: Record<string, string> = {
    mute: status?.muted ? 'mute' : 'unmute',
    archive: status?.archived ? 'unarchive' : 'archive',
  };
  return `chat-mobile-modal-${names[id] ?? id}`;
}
