import { cloneElement, type ReactElement, type Ref, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { useChatApi } from '../data/ChatApi';
import type { Conversation } from '../data/types';
import { isTokenUser } from '../format/people';
import { focusElementById, restoreInboxFocus } from '../parts/focus';
import { PopoverMenu, PopoverMenuItem } from '../parts/PopoverMenu';
import { useArchiveVisibility } from '../store';
import { useConversationEntries } from './conversationEntries';
import { type ConversationQuestion, ConversationQuestions } from './questions';

interface ConversationOptionsMenuProps {
  conversation: Conversation;
  /** The button that opens it. */
  children: ReactElement<{ ref?: Ref<HTMLElement> }>;
  /** Rows of the inbox have one: it gets the focus when the conversation leaves the list. */
  nextElementId?: string;
}

/** What one can do to a conversation, as a popover of the desktop. Groups are left from the inbox. */
export function ConversationOptionsMenu(props: ConversationOptionsMenuProps) {
  const { conversation, children, nextElementId } = props;
  const texts = useTexts();
  const { onOpenProfile } = useChatApi();
  const entries = useConversationEntries(conversation);
  const [isShowingArchive] = useArchiveVisibility();
  const [question, setQuestion] = useState<ConversationQuestion>();
  const button = useRef<HTMLElement>(null);
  const { type, partner } = conversation;
  const profileId = type === 'direct' && !isTokenUser(partner) ? partner?.id : undefined;

  const choose = ({ id, run }: (typeof entries)[number]) => {
    if (id === 'leave' || id === 'delete') {
      setQuestion(id);
      return;
    }
    run();
    if (id === 'mute') button.current?.focus();
    else restoreInboxFocus(isShowingArchive);
  };
  const closeQuestion = (isDone: boolean) => {
    setQuestion(undefined);
    if (!isDone) button.current?.focus();
    else if (nextElementId && !isShowingArchive) focusElementById(nextElementId);
    else restoreInboxFocus(isShowingArchive);
  };
  const content = (
    <>
      {profileId && (
        <PopoverMenuItem
          text={texts.get('conversation.profile.view')}
          onClick={() => onOpenProfile(profileId)}
        />
      )}
      {entries
        .filter(({ id }) => id !== 'leave' || nextElementId)
        .map((entry) => (
          <PopoverMenuItem
            key={entry.id}
            text={entry.shortText}
            isDestructive={entry.isDestructive}
            onClick={() => choose(entry)}
          />
        ))}
    </>
  );
  return (
    <>
      {/* Something new takes the row to the top of the inbox: the menu does not go with it. */}
      <PopoverMenu content={content} closesOn={nextElementId ? conversation.lastChangeAt : undefined}>
        {cloneElement(children, { ref: button })}
      </PopoverMenu>
      <ConversationQuestions {...{ conversation, question }} onClose={closeQuestion} />
    </>
  );
}
