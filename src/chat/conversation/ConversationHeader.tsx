/*
 * Draws the desktop header of a conversation, with avatar and title first and one info button
 * after them. For a direct conversation the options menu wraps that button and opens from it; for
 * other types the button navigates to the settings path. Both variants share the same look and
 * place.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { styleMixins } from '@/design/shared/styleMixins';
import { useChatNavigation } from '../ChatRouter';
import type { Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { ConversationAvatar } from '../parts/ChatAvatar';
import { ChatElementIds } from '../parts/focus';
import { DesktopHeader } from '../parts/headers';
import { settingsPath } from '../routes';
import { ConversationOptionsMenu } from './ConversationOptionsMenu';

/** Whom one is writing to on the desktop, with the way to the options or to the group's settings. */
export function ConversationHeader({ conversation }: { conversation?: Conversation | null }) {
  const texts = useTexts();
  const { push } = useChatNavigation();
  // Null and undefined both give the empty bar. The hooks have to stay above this return so that
  // they run on every render.
  if (!conversation) return <DesktopHeader data-testid="conversation-header" />;
  // The options menu gets no nextElementId here, so it leaves out the "leave" entry and does not
  // close when the conversation changes.
  return (
    <DesktopHeader data-testid="conversation-header">
      <PartnerStyled>
        <ConversationAvatar conversation={conversation} size={32} aria-hidden="true" />
        <NameStyled dir="auto">{getConversationTitle(conversation, texts)}</NameStyled>
      </PartnerStyled>
      <div data-testid="group-info-button">
        {conversation.type === 'direct' ? (
          <ConversationOptionsMenu conversation={conversation}>
            <MenuButton aria-label={texts.get('conversation.options-menu')}>
              <IconGlyph name="info" />
            </MenuButton>
          </ConversationOptionsMenu>
        ) : (
          <MenuButton
            id={ChatElementIds.groupInfoButton}
            aria-label={texts.get('conversation.group.info')}
            onClick={() => push(settingsPath(conversation.id))}
          >
            <IconGlyph name="info" />
          </MenuButton>
        )}
      </div>
    </DesktopHeader>
  );
}

/**
 * The zero minimum width lets a long title shrink and keeps the info button in view.
 */
const PartnerStyled = styled.div`
  display: flex;
  flex: 1;
  gap: 10px;
  align-items: center;
  min-width: 0;
`;

const NameStyled = styled.h2`
  margin: 0;
  font-weight: 600;
  font-size: 16px;
  line-height: 1.5;
  ${styleMixins.ellipsis}
`;

/**
 * The explicit type keeps it from submitting a form around it. The options menu clones this button
 * with a ref and uses that to give the focus back.
 */
const MenuButton = styled.button.attrs({ type: 'button' })`
  width: 40px;
  height: 40px;
  font-size: 22px;
  line-height: 1;
  cursor: pointer;
`;
