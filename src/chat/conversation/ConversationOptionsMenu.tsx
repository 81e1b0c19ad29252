import { type ReactElement, type Ref, type RefObject, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { useChatApi } from '../data/ChatApi';
import type { Conversation } from '../data/types';
import { isTokenUser } from '../format/people';
import { restoreInboxFocus } from '../parts/focus';
import { PopoverMenu, PopoverMenuItem } from '../parts/PopoverMenu';
import { useArchiveVisibility } from '../store';
import { useConversationEntries } from './conversationEntries';
import { DeleteConversationDialog } from './questions';

interface ConversationOptionsMenuProps {
  conversation: Conversation;
  /** The element that opens it. */
  children: ReactElement<{ ref?: Ref<HTMLElement> }>;
  onShow?: () => void;
  onHide?: () => void;
  /** Asks and leaves; without it the menu does not offer to. */
  onLeave?: () => void;
  /** Gets the focus back from what the menu has opened. */
  menuButtonRef: RefObject<HTMLElement | null>;
  /** The next conversation of a list, when this one goes. */
  focusOnNextActiveElement?: () => void;
}

/** What one can do to a conversation, as a popover of the desktop. */
export function ConversationOptionsMenu(props: ConversationOptionsMenuProps) {
  const { conversation, children, onShow, onHide, onLeave, menuButtonRef, focusOnNextActiveElement } = props;
  const texts = useTexts();
  const { onOpenProfile } = useChatApi();
  const entries = useConversationEntries(conversation);
  const [isShowingArchive] = useArchiveVisibility();
  const [isDeleting, setIsDeleting] = useState(false);
  const { type, partner } = conversation;
  const profileId = type === 'direct' && !isTokenUser(partner) ? partner?.id : undefined;

  const actions = {
    mute: (run: () => void) => {
      run();
      menuButtonRef.current?.focus();
    },
    archive: (run: () => void) => {
      run();
      restoreInboxFocus(isShowingArchive);
    },
    leave: onLeave,
    delete: () => setIsDeleting(true),
  };
  const content = (
    <>
      {profileId && (
        <PopoverMenuItem
          text={texts.get('conversation.profile.view')}
          onClick={() => onOpenProfile(profileId)}
        />
      )}
      {entries.map(({ id, shortText, isDestructive, run }) => {
        const act = actions[id];
        return (
          act && (
            <PopoverMenuItem
              key={id}
              text={shortText}
              isDestructive={isDestructive}
              onClick={() => act(run)}
            />
          )
        );
      })}
    </>
  );
  return (
    <>
      <PopoverMenu {...{ content, onShow, onHide }}>{children}</PopoverMenu>
      <DeleteConversationDialog
        conversation={conversation}
        isShown={isDeleting}
        onClose={(isDone) => {
          setIsDeleting(false);
          if (!isDone) menuButtonRef.current?.focus();
          else if (!isShowingArchive && focusOnNextActiveElement) focusOnNextActiveElement();
          else restoreInboxFocus(isShowingArchive);
        }}
      />
    </>
  );
}
