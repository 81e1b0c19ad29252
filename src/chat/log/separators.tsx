/*
 * Draws the two rows that stand between messages, a day and the start of the unread ones, as list
 * items with a heading on a horizontal line. Both share one container and one label, and differ in
 * the colours that the container sets.
 */
import type { HTMLAttributes, Ref } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { useToday } from '@/core/react/useToday';
import type { ChatMessage } from '../data/types';
import { formatDay } from '../format/times';
import { themeColor } from '../theme';

interface DaySeparatorProps extends HTMLAttributes<HTMLDivElement> {
  message: ChatMessage;
}

/** Names the day on which the messages below it were written. */
export function DaySeparator({ message, ...attributes }: DaySeparatorProps) {
  const texts = useTexts();
  // Its result is not used: the label is worked out from the current time, but only when this
  // renders.
  useToday();
  return (
    <SeparatorContainerStyled role="listitem" {...attributes}>
      <SeparatorLabelStyled>
        {formatDay(new Date(message.created), new Date(), texts, texts.locale)}
      </SeparatorLabelStyled>
    </SeparatorContainerStyled>
  );
}

/** Where the unread messages begin. */
export function UnreadMessagesMarker({ ref }: { ref: Ref<HTMLHeadingElement> }) {
  // A heading takes no focus without tabIndex, so whoever holds the ref could not move the focus
  // here.
  return (
    <UnreadMarkerContainerStyled role="listitem">
      <SeparatorLabelStyled ref={ref} tabIndex={0}>
        {useTexts().get('conversation.separator.unread')}
      </SeparatorLabelStyled>
    </UnreadMarkerContainerStyled>
  );
}

/**
 * The line is a background 1px high, 15px down in a height of 30px; the label's own background
 * interrupts it behind the text.
 */
const SeparatorContainerStyled = styled.div`
  --line: #e5e5e5;

  display: flex;
  justify-content: center;
  height: 30px;
  margin-bottom: 8px;
  background: linear-gradient(var(--line), var(--line)) 0 15px / 100% 1px no-repeat;
  color: ${themeColor('textSecondary')};
`;

const UnreadMarkerContainerStyled = styled(SeparatorContainerStyled)`
  --line: ${themeColor('clientPrimaryA11y')};

  color: ${themeColor('accentText')};
`;

const SeparatorLabelStyled = styled.h3`
  align-self: center;
  margin: 0;
  padding: 0 8px;
  background: ${themeColor('backgroundPrimary')};
  color: inherit;
  font-weight: 400;
  font-size: 11px;
  line-height: 1.5;
`;
