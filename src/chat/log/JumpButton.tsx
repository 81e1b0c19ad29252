import { useRef } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { TimedTransition } from '@/design/shared/TimedTransition';
import { themeColor } from '../theme';
import type { JumpButtonType } from './jump';

interface JumpButtonProps {
  type: JumpButtonType;
  onJumpToBottom: () => void;
  onJumpToUnread: () => void;
}

const DURATION = 300;

/** Above the composer: leads to the new messages, or to the end. */
export function JumpButton({ type, onJumpToBottom, onJumpToUnread }: JumpButtonProps) {
  const texts = useTexts();
  // On its way out it still says where it led.
  const shown = useRef(type);
  if (type !== 'none') shown.current = type;
  const isUnread = shown.current === 'unread';
  const label = texts.get(isUnread ? 'conversation.jump.new' : 'conversation.jump.bottom');
  return (
    <TimedTransition isShown={type !== 'none'} duration={DURATION}>
      {(state) => (
        <ButtonStyled
          aria-label={label}
          onClick={isUnread ? onJumpToUnread : onJumpToBottom}
          $isShown={state === 'entered'}
        >
          <IconGlyph name="down" />
          {isUnread && label}
        </ButtonStyled>
      )}
    </TimedTransition>
  );
}

const ButtonStyled = styled.button.attrs({ type: 'button' })<{ $isShown: boolean }>`
  position: absolute;
  bottom: 16px;
  left: 50%;
  z-index: 1;
  display: flex;
  gap: 8px;
  align-items: center;
  justify-content: center;
  min-width: 40px;
  height: 40px;
  padding: 0 12px;
  border: 1px solid ${themeColor('borderSolid')};
  border-radius: 20px;
  background: ${themeColor('backgroundPrimary')};
  box-shadow: 0 2px 8px rgb(23 23 25 / 16%);
  color: ${themeColor('clientPrimaryA11y')};
  font-weight: 600;
  font-size: 14px;
  white-space: nowrap;
  cursor: pointer;
  opacity: ${({ $isShown }) => ($isShown ? 1 : 0)};
  transform: translate(-50%, ${({ $isShown }) => ($isShown ? 0 : 40)}px);
  transition:
    opacity ${DURATION}ms,
    transform ${DURATION}ms;

  @media (prefers-reduced-motion: reduce) {
    transition: none;
  }
`;
