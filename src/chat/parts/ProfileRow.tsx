import type { ReactNode } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { actionProperties } from '@/design/shared/keyboard';
import { styleMixins } from '@/design/shared/styleMixins';
import type { Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { isTokenUser } from '../format/people';
import { themeColor } from '../theme';
import { type AvatarSource, ChatAvatar, ConversationAvatar } from './ChatAvatar';

interface ProfileRowProps {
  name?: string;
  isGroup?: boolean;
  avatar?: AvatarSource;
  secondaryTitle?: string;
  onClick: () => void;
}

/** At the top of a participant's sheet: who it is about. */
export function ProfileRow({ name = '', isGroup, avatar, secondaryTitle, onClick }: ProfileRowProps) {
  const texts = useTexts();
  const second =
    secondaryTitle ?? texts.get(isGroup ? 'conversation.view.group' : 'conversation.view.profile');
  return (
    <ProfileContainer
      data-testid="profile-container"
      aria-label={`${name}, ${second}`}
      {...actionProperties(onClick)}
    >
      <ChatAvatar avatar={avatar} data-testid="conversation-header-avatar" />
      <Lines name={name} second={avatar ? second : undefined} />
    </ProfileContainer>
  );
}

interface ConversationProfileRowProps {
  conversation: Conversation;
  onClick: () => void;
}

/** The same for a conversation. */
export function ConversationProfileRow({ conversation, onClick }: ConversationProfileRowProps) {
  const texts = useTexts();
  const { type, partner } = conversation;
  const isGroup = type === 'group';
  const title = getConversationTitle(conversation, texts);
  const second = texts.get(isGroup ? 'conversation.view.group' : 'conversation.view.profile');
  const avatar = <ConversationAvatar conversation={conversation} aria-hidden="true" />;
  // Nobody has a profile who is another system, or is no longer there.
  if (!isGroup && (!partner || isTokenUser(partner))) {
    return (
      <PlainContainer>
        {avatar}
        <Lines name={title} />
      </PlainContainer>
    );
  }
  return (
    <ProfileContainer aria-label={`${title}, ${second}`} {...actionProperties(onClick)}>
      {avatar}
      <Lines name={title} second={second} />
    </ProfileContainer>
  );
}

const Lines = ({ name, second }: { name: string; second?: ReactNode }) => (
  <ProfileData aria-hidden={second ? 'true' : undefined}>
    <ProfileTop dir="auto">{name}</ProfileTop>
    {second && <ProfileBottom data-testid="profile-bottom">{second}</ProfileBottom>}
  </ProfileData>
);

const PlainContainer = styled.div`
  display: flex;
  flex: none;
  gap: 8px;
  align-items: center;
  box-sizing: border-box;
  width: 100%;
  padding: 16px 24px;
`;

const ProfileContainer = styled(PlainContainer)`
  cursor: pointer;
`;

const ProfileData = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  justify-content: center;
  min-width: 0;
`;

const ProfileTop = styled.div`
  color: ${themeColor('textPrimary')};
  font-weight: 600;
  font-size: 14px;
  line-height: 1.4;
  text-align: -webkit-match-parent;
  text-align: match-parent;
  ${styleMixins.ellipsis}
`;

const ProfileBottom = styled.div`
  color: ${themeColor('textSecondary')};
  font-size: 12px;
  line-height: 1.5;
  ${styleMixins.ellipsis}
`;
