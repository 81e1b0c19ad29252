import { useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { ConversationOptionsMenu } from '../conversation/ConversationOptionsMenu';
import { LeaveConversationDialog } from '../conversation/questions';
import type { Conversation } from '../data/types';
import { focusElementById, restoreInboxFocus } from '../parts/focus';
import { useArchiveVisibility } from '../store';
import { themeColor } from '../theme';

interface ConversationOptionsButtonProps {
  conversation: Conversation;
  isVisible: boolean;
  /** Gets the focus when the conversation leaves the list. */
  nextElementId: string;
}

/** The options of a conversation at the end of its row. */
export function ConversationOptionsButton(props: ConversationOptionsButtonProps) {
  const { conversation, isVisible, nextElementId } = props;
  const texts = useTexts();
  const [isShowingArchive] = useArchiveVisibility();
  const [isLeaving, setIsLeaving] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  const isMenuOpen = useRef(false);
  const focusNext = () => focusElementById(nextElementId);

  // Something has happened in the conversation, and its row goes to the top: the menu does not go with it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change closes it
  useEffect(() => {
    if (isMenuOpen.current) button.current?.click();
  }, [conversation.lastChangeAt]);

  return (
    <MenuContainer $isVisible={isVisible}>
      <ConversationOptionsMenu
        conversation={conversation}
        menuButtonRef={button}
        focusOnNextActiveElement={focusNext}
        onShow={() => {
          isMenuOpen.current = true;
        }}
        onHide={() => {
          isMenuOpen.current = false;
        }}
        onLeave={conversation.rights?.includes('LEAVE') ? () => setIsLeaving(true) : undefined}
      >
        <ToggleMenuButtonStyled
          ref={button}
          id="toggle-menu-button"
          aria-label={texts.get('conversation.options-menu')}
          // It lies inside the row.
          onClick={(event) => event.stopPropagation()}
        >
          <IconGlyph name="more" />
        </ToggleMenuButtonStyled>
      </ConversationOptionsMenu>
      <LeaveConversationDialog
        conversation={conversation}
        isShown={isLeaving}
        onClose={(hasLeft) => {
          setIsLeaving(false);
          if (!hasLeft) button.current?.focus();
          else if (isShowingArchive) restoreInboxFocus(true);
          else focusNext();
        }}
      />
    </MenuContainer>
  );
}

/** Where nothing is seen, nothing can be pressed; the keyboard gets there all the same. */
const MenuContainer = styled.span<{ $isVisible: boolean }>`
  position: ${({ $isVisible }) => ($isVisible ? 'relative' : 'absolute')};
  inset-inline-end: -8px;
  display: flex;
  flex: none;
  margin-inline-start: -8px;
  opacity: ${({ $isVisible }) => ($isVisible ? 1 : 0)};
  pointer-events: ${({ $isVisible }) => ($isVisible ? 'auto' : 'none')};
`;

const ToggleMenuButtonStyled = styled.button.attrs({ type: 'button' })`
  width: 32px;
  height: 28px;
  padding: 0;
  border: 0;
  border-radius: 4px;
  background: none;
  color: ${themeColor('textPrimary')};
  font-size: 15px;
  line-height: 1;
  outline-offset: -2px;
  cursor: pointer;
`;
