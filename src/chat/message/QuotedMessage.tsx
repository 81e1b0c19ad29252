import { useState } from 'react';
import styled from 'styled-components';
import { appQueryClient } from '@/api/query/client';
import { useTexts } from '@/core/adapters';
import { findLoadedMessage } from '../data/cache';
import { chatMessageQueryKeys, useMessageQuery } from '../data/queries';
import type { ChatMessage } from '../data/types';
import { getFirstAttachment, getMessagePreview } from '../format/messages';
import { getDisplayName } from '../format/people';
import { themeColor } from '../theme';
import { MessagePreview } from './MessagePreview';

interface QuotedMessageProps {
  conversationId: string;
  messageId: string;
  isReplyInOwnMessage: boolean;
}

/** The message that is answered, at the top of its reply. */
export function QuotedMessage({ conversationId, messageId, isReplyInOwnMessage }: QuotedMessageProps) {
  const texts = useTexts();
  // Mostly it stands a little above: then nobody has to be asked for it.
  useState(() => keepLoadedMessage(conversationId, messageId));
  const { data: message, isLoading } = useMessageQuery({ conversationId, messageId });
  const loading = texts.get('loading...');
  const getSenderName = () => {
    if (!message) return texts.get('user.unnamed');
    return message.sender ? getDisplayName(message.sender, texts) : texts.get('user.deleted');
  };
  return (
    <ReplyingMessageContainer>
      <Separator $isOwnMessage={isReplyInOwnMessage} />
      <MessagePreview
        header={isLoading ? loading : getSenderName()}
        text={isLoading ? loading : getMessagePreview(message ?? {}, texts)}
        attachment={message && getFirstAttachment(message)}
      />
    </ReplyingMessageContainer>
  );
}

function keepLoadedMessage(conversationId: string, messageId: string): void {
  appQueryClient.setQueryData<ChatMessage>(
    chatMessageQueryKeys.message(messageId),
    (known) => known ?? findLoadedMessage(conversationId, messageId),
  );
}

const ReplyingMessageContainer = styled.div`
  display: flex;
  margin: 8px 8px 0 16px;

  &:dir(rtl) {
    margin: 8px 16px 0 8px;
  }
`;

const Separator = styled.span<{ $isOwnMessage: boolean }>`
  flex: none;
  width: 3px;
  margin-inline-end: 8px;
  border-radius: 4px;
  background: ${({ theme, $isOwnMessage }) =>
    themeColor($isOwnMessage ? 'ownMessageForegroundColor' : 'text')({ theme })};
  opacity: ${({ $isOwnMessage }) => ($isOwnMessage ? 1 : 0.15)};
`;
