import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { styleMixins } from '@/design/shared/styleMixins';
import type { ChatMessage } from '../data/types';
import { isMessageEdited } from '../format/messages';
import { getDisplayName } from '../format/people';
import { formatTime } from '../format/times';
import { themeColor } from '../theme';

interface MessageInfoProps {
  message: ChatMessage;
  ownMessage: boolean;
  isGroup: boolean;
}

/** Above a message: who wrote it and when. */
export function MessageInfo({ message, ownMessage, isGroup }: MessageInfoProps) {
  const texts = useTexts();
  const { sender, created } = message;
  return (
    <InfoStyled $ownMessage={ownMessage}>
      {isGroup && !ownMessage && (
        <>
          <NameStyled>{sender ? getDisplayName(sender, texts) : texts.get('user.deleted')}</NameStyled>
          <span> • </span>
        </>
      )}
      {isMessageEdited(message) && <span>{texts.get('message.edited')} • </span>}
      <span>{formatTime(new Date(created), texts.locale)}</span>
    </InfoStyled>
  );
}

const InfoStyled = styled.div<{ $ownMessage: boolean }>`
  display: flex;
  box-sizing: border-box;
  max-width: 100%;
  margin-bottom: 4px;
  padding-inline-start: ${({ $ownMessage }) => ($ownMessage ? 0 : 32)}px;
  color: ${themeColor('textTertiary')};
  font-size: 12px;
  line-height: 1.4;
  white-space: pre;
`;

const NameStyled = styled.span`
  min-width: 0;
  ${styleMixins.ellipsis}
`;
