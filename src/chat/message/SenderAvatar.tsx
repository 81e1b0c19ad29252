/*
 * Draws the small avatar beside a message and decides whether it can be pressed. The avatar
 * element is built once and then put either in a plain span or in a button that hands the sender's
 * id to the chat API.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { styleMixins } from '@/design/shared/styleMixins';
import { useChatApi } from '../data/ChatApi';
import type { ChatUser } from '../data/types';
import { getDisplayName, isTokenUser } from '../format/people';
import { ChatAvatar } from '../parts/ChatAvatar';

/** Beside a message: leads to the sender's profile, if there is one. */
export function SenderAvatar({ sender }: { sender?: ChatUser }) {
  const chatApi = useChatApi();
  const texts = useTexts();
  const avatar = <ChatAvatar avatar={sender} size={24} aria-hidden="true" />;
  // Without a sender there is no id to open, and token users get the plain span as well. Past this
  // line `sender` is known to be set, which the label and the click handler rely on.
  if (!sender || isTokenUser(sender)) return <AvatarWrapper>{avatar}</AvatarWrapper>;
  return (
    <ClickableAvatarWrapper
      aria-label={`${getDisplayName(sender, texts)}, ${texts.get('conversation.profile.view')}`}
      onClick={() => chatApi.onOpenProfile(sender.id)}
    >
      {avatar}
    </ClickableAvatarWrapper>
  );
}

const AvatarWrapper = styled.span`
  display: flex;
  flex: none;
  align-self: flex-end;
`;

const ClickableAvatarWrapper = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  display: flex;
  flex: none;
  align-self: flex-end;
  border-radius: 50%;
`;
