import styled, { css, keyframes } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { styleMixins } from '@/design/shared/styleMixins';
import type { ChatMessage, Conversation, PendingMessage } from '../data/types';
import { getMessageText } from '../format/messages';
import { ReactionCounts } from '../reactions/ReactionCounts';
import { themeColor } from '../theme';
import { getMessageStatus } from './messageActions';

interface MessageFooterProps {
  conversation: Pick<Conversation, 'id' | 'type'>;
  message: ChatMessage | PendingMessage;
  ownMessage: boolean;
  isRead: boolean;
  onAction: (id: UnsentActionId) => void;
}

/** What one can do to a message that was not sent. */
const UNSENT_ACTIONS = [
  { id: 'resend', text: 'message.send.again' },
  { id: 'leaveOut', text: 'message.send.without' },
  { id: 'copy', text: 'message.copy' },
  { id: 'delete', text: 'message.delete' },
] as const;

export type UnsentActionId = (typeof UNSENT_ACTIONS)[number]['id'];

/** Below the balloon: that a message is on its way or was refused, else what became of it. */
export function MessageFooter({ conversation, message, ownMessage, isRead, onAction }: MessageFooterProps) {
  const texts = useTexts();
  const status = getMessageStatus(message);
  if (status !== 'fulfilled') {
    const isRejected = status === 'rejected';
    const text = texts.get(isRejected ? 'message.send.not-sent' : 'message.send.progress');
    const unusable = findUnusableFile(message);
    const canAct = { resend: !unusable, leaveOut: unusable, copy: getMessageText(message), delete: true };
    return (
      <MessageStatusStyled
        // Whoever comes to its buttons by keyboard hears what they are about.
        {...(isRejected ? { role: 'group', 'aria-label': text } : { tabIndex: 0 })}
        $ownMessage={ownMessage}
        $isRejected={isRejected}
      >
        {text}
        {isRejected &&
          UNSENT_ACTIONS.filter(({ id }) => canAct[id]).map((action) => (
            <button key={action.id} type="button" onClick={() => onAction(action.id)}>
              {texts.get(action.text, unusable)}
            </button>
          ))}
      </MessageStatusStyled>
    );
  }
  const { id, ownReaction, reactionCounts } = message;
  if (!reactionCounts?.length && !isRead) return null;
  return (
    <ReactionsReadReceiptsWrapper $ownMessage={ownMessage}>
      <ReactionCounts {...{ conversation, ownReaction, reactionCounts, ownMessage }} messageId={id} />
      {isRead && <ReadIcon name="eye" label={texts.get('message.read')} title={texts.get('message.read')} />}
    </ReactionsReadReceiptsWrapper>
  );
}

/** The name of the file that keeps a message from being sent, if anything is left without it. */
function findUnusableFile(message: ChatMessage | PendingMessage): string | undefined {
  if (!('unusableFile' in message)) return undefined;
  const { message: text, attachments = [] } = message.outgoing;
  const file = attachments.find(({ id }) => id === message.unusableFile)?.file;
  return file && (text || attachments.length > 1) ? (file.fileName() ?? file.mimeType()) : undefined;
}

const away = keyframes`
  from {
    height: 0;
    margin-top: 0;
    overflow: hidden;
    visibility: hidden;
  }
`;

/** Most messages are sent within a moment: nobody has to be told, and the others keep their place. */
const onlyWhenLate = css`
  animation: ${away} 1s step-end;
`;

const MessageStatusStyled = styled.div<{ $ownMessage: boolean; $isRejected: boolean }>`
  width: fit-content;
  margin-top: 4px;
  margin-inline: ${({ $ownMessage }) => ($ownMessage ? 'auto 0' : '32px 0')};
  color: ${({ theme, $isRejected }) => themeColor($isRejected ? 'red' : 'textTertiary')({ theme })};
  font-size: 12px;
  line-height: 1.4;
  ${({ $isRejected }) => !$isRejected && onlyWhenLate}

  button {
    ${styleMixins.bareButton}
    min-height: 32px;
    padding: 0 8px;
    color: ${themeColor('clientPrimaryA11y')};
    font-weight: 600;
  }
`;

const ReactionsReadReceiptsWrapper = styled.div<{ $ownMessage: boolean }>`
  display: flex;
  align-items: center;
  justify-content: ${({ $ownMessage }) => ($ownMessage ? 'flex-end' : 'flex-start')};
  margin-top: 4px;
`;

const ReadIcon = styled(IconGlyph)`
  flex: none;
  margin-inline-start: 4px;
  color: ${themeColor('blue')};
  font-size: 14px;
`;
