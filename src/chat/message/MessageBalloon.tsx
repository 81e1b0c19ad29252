import { memo, useRef, useState } from 'react';
import styled, { css } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { useSendMessage } from '../actions/sendMessage';
import { useChatApi } from '../data/ChatApi';
import type { ChatMessage, Conversation, PendingMessage } from '../data/types';
import { isConversationActive } from '../format/conversations';
import { hasNonTextParts, isMessageDeleted, isMessageEdited } from '../format/messages';
import { useChatSettings } from '../store';
import { themeColor } from '../theme';
import { leaveOutUnusableFile } from '../unsent';
import { useLongPress } from '../useLongPress';
import { DeleteMessageDialog } from './DeleteMessageDialog';
import { MessageActionButton, MessageActionButtons, withButtons } from './MessageActionButtons';
import { MessageFooter, type UnsentActionId } from './MessageFooter';
import { MessageInfo } from './MessageInfo';
import { MessageMobileMenu } from './MessageMobileMenu';
import { MessageParts } from './MessageParts';
import { getMessageActions, getMessageStatus } from './messageActions';
import { SenderAvatar } from './SenderAvatar';
import { getMessageSummary } from './summary';
import { useRunMessageAction } from './useRunMessageAction';

interface MessageBalloonProps {
  message: ChatMessage | PendingMessage;
  conversation: Conversation;
  ownMessage: boolean;
  /** The last one of its sender's messages in a row. */
  withUserImage: boolean;
  /** The first one. */
  isStartOfBlock: boolean;
  /** By the partner, as the last one. */
  isRead?: boolean;
}

/** One message of the log. Of the conversation it needs only what hardly ever changes: hundreds stand side by side. */
export const MessageBalloon = memo(
  Balloon,
  (before, after) =>
    before.message === after.message &&
    before.ownMessage === after.ownMessage &&
    before.withUserImage === after.withUserImage &&
    before.isStartOfBlock === after.isStartOfBlock &&
    before.isRead === after.isRead &&
    before.conversation.id === after.conversation.id &&
    isConversationActive(before.conversation) === isConversationActive(after.conversation),
);

/** Its web view takes a long press for something else. */
const isIos15 = () => /OS 15_/.test(navigator.userAgent);

function Balloon(props: MessageBalloonProps) {
  const { message, conversation, ownMessage, withUserImage, isStartOfBlock, isRead = false } = props;
  const texts = useTexts();
  const settings = useChatSettings();
  const { userId } = useChatApi();
  const balloon = useRef<HTMLDivElement>(null);
  const [isTapped, setIsTapped] = useState(false);
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const [isDeleting, setIsDeleting] = useState(false);

  const canWrite = isConversationActive(conversation);
  const actions = getMessageActions({ message, ownMessage, canWrite, settings });
  const runAction = useRunMessageAction(message, () => setIsDeleting(true));
  const hasMenu = App.isMobile && actions.length > 0;
  const buttons = App.isMobile ? [] : withButtons(actions);
  useLongPress({
    ref: balloon,
    enabled: hasMenu && !isIos15(),
    callback() {
      // An open keyboard would cover the menu.
      if (App.isIOS && document.activeElement instanceof HTMLElement) document.activeElement.blur();
      setIsMenuOpen(true);
    },
  });

  const isDeleted = isMessageDeleted(message);
  const isRejected = getMessageStatus(message) === 'rejected';
  const focusBalloon = () => setTimeout(() => balloon.current?.focus({ preventScroll: true }));
  const sendMessage = useSendMessage();
  const runUnsentAction = (id: UnsentActionId) => {
    if (id === 'copy' || id === 'delete') return void runAction(id);
    if (!('key' in message)) return;
    if (id === 'leaveOut') leaveOutUnusableFile(conversation, message.key);
    void sendMessage(conversation, message);
    // The button is gone.
    focusBalloon();
  };
  return (
    <MessageWrapper role="listitem" data-testid="message" data-message-id={message.id}>
      <MessageStyled $ownMessage={ownMessage}>
        {(isStartOfBlock || isTapped || isMessageEdited(message)) && (
          <MessageInfo message={message} ownMessage={ownMessage} isGroup={conversation.type === 'group'} />
        )}
        <BalloonContainer $ownMessage={ownMessage} $withUserImage={withUserImage} $buttons={buttons.length}>
          {withUserImage && <SenderAvatar sender={message.sender} />}
          <BalloonStyled
            ref={balloon}
            tabIndex={0}
            role="group"
            aria-roledescription={texts.get(App.isMobile ? 'message.view.mobile.description' : 'message')}
            aria-label={getMessageSummary(message, { userId, isRead, texts, now: new Date() })}
            dir="auto"
            onClick={() => {
              // Who marks a text wants to copy it.
              if (getSelection()?.isCollapsed !== false) setIsTapped(!isTapped);
            }}
            onContextMenu={(event) => {
              if (App.isMobile && !(event.target as Element).closest('a')) event.preventDefault();
            }}
            $ownMessage={ownMessage}
            $isDeleted={isDeleted}
            $isRejected={isRejected}
          >
            <MessageParts conversationId={conversation.id} message={message} ownMessage={ownMessage} />
          </BalloonStyled>
          {isRejected && <RejectedBadge aria-hidden="true">!</RejectedBadge>}
          {buttons.length > 0 && (
            <MessageActionButtons {...{ message, balloon }} actions={buttons} onAction={runAction} />
          )}
          {hasMenu && isIos15() && (
            <MessageActionButton
              char="verticalEllipsis"
              label={texts.get('conversation.more')}
              onClick={() => setIsMenuOpen(true)}
              $isVisible={isTapped || hasNonTextParts(message)}
            />
          )}
        </BalloonContainer>
      </MessageStyled>
      <MessageFooter {...{ conversation, message, ownMessage, isRead }} onAction={runUnsentAction} />
      {isDeleting && (
        <DeleteMessageDialog
          {...{ conversation, message }}
          isShown
          onClose={() => {
            setIsDeleting(false);
            focusBalloon();
          }}
        />
      )}
      {hasMenu && (
        <MessageMobileMenu
          {...{ message, actions }}
          isOpen={isMenuOpen}
          onClose={() => setIsMenuOpen(false)}
          onAction={runAction}
          onCancel={focusBalloon}
        />
      )}
    </MessageWrapper>
  );
}

const MessageWrapper = styled.div`
  padding-bottom: 8px;
`;

/** A quarter of the log stays free on the other side. */
const MessageStyled = styled.div<{ $ownMessage: boolean }>`
  display: flex;
  flex-direction: column;
  align-items: ${({ $ownMessage }) => ($ownMessage ? 'flex-end' : 'flex-start')};
  padding-inline: ${({ $ownMessage }) => ($ownMessage ? '25% 0' : '0 25%')};
`;

/** The buttons stand in the free quarter, a third of the rest: beside the inbox there is little room for the text. */
const BalloonContainer = styled.div<{ $ownMessage: boolean; $withUserImage: boolean; $buttons: number }>`
  display: flex;
  flex-direction: ${({ $ownMessage }) => ($ownMessage ? 'row-reverse' : 'row')};
  gap: 8px;
  align-items: center;
  box-sizing: border-box;
  width: max-content;
  max-width: calc(100% + min(100% / 3, ${({ $buttons }) => $buttons * 32}px));
  padding-inline-start: ${({ $withUserImage }) => ($withUserImage ? 0 : 32)}px;
`;

interface BalloonLook {
  $ownMessage: boolean;
  $isDeleted: boolean;
  $isRejected: boolean;
}

const partnerLook = css`
  border-color: ${themeColor('borderSolid')};
  background: ${themeColor('backgroundSecondary')};
  color: ${themeColor('textPrimary')};
`;

const ownLook = css`
  border-color: ${themeColor('ownMessageBorderColor')};
  background: ${themeColor('ownMessageBackgroundColor')};
  color: ${themeColor('ownMessageForegroundColor')};
`;

const BalloonStyled = styled.div<BalloonLook>`
  min-width: 0;
  overflow: hidden;
  border: 1px solid;
  border-radius: 8px;
  text-align: start;
  /* On phones a long press leads to the menu, which can copy. */
  -webkit-user-select: ${() => (App.isMobile ? 'none' : 'auto')};
  user-select: ${() => (App.isMobile ? 'none' : 'auto')};
  ${({ $ownMessage }) => ($ownMessage ? ownLook : partnerLook)}
  ${({ $isDeleted }) =>
    $isDeleted &&
    css`
      background: ${themeColor('backgroundFieldLight')};
      color: ${themeColor('textSecondary')};
    `}
  ${({ $isRejected }) =>
    $isRejected &&
    css`
      border-color: #feedec;
      background: #feedec;
      color: ${themeColor('textPrimary')};
    `}

  a {
    color: inherit;
  }
`;

const RejectedBadge = styled.span`
  display: flex;
  flex: none;
  align-items: center;
  justify-content: center;
  width: 14px;
  height: 14px;
  border-radius: 50%;
  background: #d9380a;
  color: white;
  font-weight: 700;
  font-size: 10px;
  line-height: 1;
`;
