import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { styleMixins } from '@/design/shared/styleMixins';
import { ConversationOptionsMenu } from '../conversation/ConversationOptionsMenu';
import type { Conversation } from '../data/types';
import { themeColor } from '../theme';

interface ConversationOptionsButtonProps {
  conversation: Conversation;
  isVisible: boolean;
  /** Gets the focus when the conversation leaves the list. */
  nextElementId: string;
}

/** The options of a conversation at the end of its row. */
export function ConversationOptionsButton({ isVisible, ...menu }: ConversationOptionsButtonProps) {
  const texts = useTexts();
  return (
    <MenuContainer $isVisible={isVisible}>
      <ConversationOptionsMenu {...menu}>
        <ToggleMenuButtonStyled
          id="toggle-menu-button"
          aria-label={texts.get('conversation.options-menu')}
          // It lies inside the row.
          onClick={(event) => event.stopPropagation()}
        >
          <IconGlyph name="more" />
        </ToggleMenuButtonStyled>
      </ConversationOptionsMenu>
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
  ${styleMixins.bareButton}
  width: 32px;
  height: 28px;
  border-radius: 4px;
  color: ${themeColor('textPrimary')};
  font-size: 15px;
  line-height: 1;
  outline-offset: -2px;
`;
