/*
 * Builds the row that names a person, group or conversation and leads on to its details. Both
 * components work out a title and a hint, then leave the drawing to Lines. Where a hint is shown,
 * the row's own label speaks for it and the lines are hidden from screen readers.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { actionProperties } from '@/design/shared/keyboard';
import type { Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { isTokenUser } from '../format/people';
import { type AvatarSource, ChatAvatar, ConversationAvatar } from './ChatAvatar';
import { ItemText } from './listItems';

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
  // Only null or undefined brings in the standard hint; an empty string is kept and leaves the
  // second line out.
  const second =
    secondaryTitle ?? texts.get(isGroup ? 'conversation.view.group' : 'conversation.view.profile');
  // Without an avatar the hint is not drawn, but the label still says it.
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
  // A group is told by its type alone, so a missing partner does not take away its action.
  const isGroup = type === 'group';
  const title = getConversationTitle(conversation, texts);
  const second = texts.get(isGroup ? 'conversation.view.group' : 'conversation.view.profile');
  // Made once for both outcomes below. It is hidden from screen readers because the title beside
  // it already names the conversation.
  const avatar = <ConversationAvatar conversation={conversation} aria-hidden="true" />;
  // Nobody has a profile who is another system, or is no longer there.
  if (!isGroup && (!partner || isTokenUser(partner))) {
    // No action, no label and no hint: with no second line, Lines stays readable to screen
    // readers, which would otherwise find nothing here.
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

/** What the row's own label says, too. */
const Lines = ({ name, second }: { name: string; second?: string }) => (
  <ItemText
    title={name}
    secondaryTitle={second && <span data-testid="profile-bottom">{second}</span>}
    aria-hidden={second ? 'true' : undefined}
  />
);

const PlainContainer = styled.div`
  display: flex;
  flex: none;
  align-items: center;
  box-sizing: border-box;
  width: 100%;
  padding: 16px 24px;
`;

/**
 * Inherits the plain row's layout, so rows with and without an action keep the same size and
 * padding.
 */
const ProfileContainer = styled(PlainContainer)`
  cursor: pointer;
`;
