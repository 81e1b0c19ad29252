/*
 * Puts together the settings screen of a group, as a pane on desktop and as an overlay page on
 * mobile. The conversation comes from the route and is handed down to the parts, which fetch or
 * change what they need by themselves. Both layouts share the same scrolling content and the same
 * way back; they differ in their headers, and only the mobile one has an edit menu. Each layout
 * keeps the open or closed state of its dialogs.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { AppHeader } from '@/frame/header/AppHeader';
import { useGroupAdministration } from '../actions/groupAdministration';
import { useChatNavigation } from '../ChatRouter';
import type { Conversation } from '../data/types';
import { ChatElementIds, focusElementById } from '../parts/focus';
import {
  CenteredTitle,
  ChatBackButton,
  DesktopHeader,
  MobileHeaderButton,
  MobileTitle,
} from '../parts/headers';
import { OverlayPage, OverlayStyled } from '../parts/OverlayPage';
import { conversationPath } from '../routes';
import { themeColor } from '../theme';
import { useRouteConversation } from '../useRouteConversation';
import { AddParticipants } from './AddParticipants';
import { GroupImage, useGroupImage } from './GroupImage';
import { GroupName } from './GroupName';
import { GroupOptions } from './GroupOptions';
import { GroupOptionsMobileMenu } from './GroupOptionsMobileMenu';
import { Participants } from './Participants';
import { SectionTitle } from './SectionTitle';

/** What the members of a group see of it, and what its admins change. */
export function GroupSettings() {
  const conversation = useRouteConversation();
  // Covers a conversation that is undefined as well as one of another type, so the layouts below
  // can rely on having a group. The check comes before they are mounted, which keeps their hooks
  // from running without a conversation.
  if (conversation?.type !== 'group') return null;
  return App.isMobile ? (
    <MobileGroupSettings conversation={conversation} />
  ) : (
    <DesktopGroupSettings conversation={conversation} />
  );
}

interface GroupProps {
  conversation: Conversation;
}

/**
 * In milliseconds.
 */
const FOCUS_DELAY = 10;

function useBack(conversation: Conversation): () => void {
  const { back } = useChatNavigation();
  // Navigation comes first and focus follows later, because the button is looked up by its id and
  // must be in the document when the timer fires. Focusing at once would look for it before React
  // has rendered the change of screen.
  return () => {
    back(conversationPath(conversation));
    setTimeout(() => focusElementById(ChatElementIds.groupInfoButton), FOCUS_DELAY);
  };
}

function DesktopGroupSettings({ conversation }: GroupProps) {
  const texts = useTexts();
  const back = useBack(conversation);
  // AddParticipants is mounted only while this is true, so its component state does not outlive a
  // closed dialog.
  const [isAdding, setIsAdding] = useState(false);
  return (
    <DesktopPane>
      <DesktopHeader data-testid="group-settings-header">
        <ChatBackButton autoFocus onClick={back} />
        <CenteredTitle data-testid="group-settings-title">
          {texts.get('conversation.group.info')}
        </CenteredTitle>
      </DesktopHeader>
      <GroupSettingsContent conversation={conversation} onShowAddParticipantMenu={() => setIsAdding(true)} />
      {isAdding && <AddParticipants conversation={conversation} onClose={() => setIsAdding(false)} />}
    </DesktopPane>
  );
}

function MobileGroupSettings({ conversation }: GroupProps) {
  const texts = useTexts();
  const back = useBack(conversation);
  // Others get an empty list of header buttons, and with that no way to set isEditing, so the menu
  // below stays hidden for them.
  const { isLoggedInUserAdmin } = useGroupAdministration(conversation);
  // The upload is started from the menu but shown on the picture, so its state is held here, above
  // both. GroupImage calls the same hook for its own button, with separate state, and would not
  // notice this upload without isImageLoading. Closing the menu does not interrupt the upload,
  // whereas leaving the settings unmounts this component and aborts it.
  const image = useGroupImage(conversation);
  const [isAdding, setIsAdding] = useState(false);
  const [isEditing, setIsEditing] = useState(false);
  const edit = texts.get('conversation.group.edit');
  return (
    <SettingsOverlay kind="page" onClose={back}>
      {(close) => (
        <>
          <AppHeader
            title={<MobileTitle>{texts.get('conversation.group.info')}</MobileTitle>}
            left={[<ChatBackButton key="back" onClick={close} />]}
            right={
              isLoggedInUserAdmin
                ? [
                    <MobileHeaderButton key="edit" onClick={() => setIsEditing(true)}>
                      {edit}
                    </MobileHeaderButton>,
                  ]
                : []
            }
          />
          <GroupSettingsContent
            conversation={conversation}
            isImageLoading={image.isUploading}
            onShowAddParticipantMenu={() => setIsAdding(true)}
          />
          {isAdding && <AddParticipants conversation={conversation} onClose={() => setIsAdding(false)} />}
          <GroupOptionsMobileMenu
            conversation={conversation}
            isVisible={isEditing}
            onClose={() => setIsEditing(false)}
            onImageChange={image.change}
          />
        </>
      )}
    </SettingsOverlay>
  );
}

interface ContentProps extends GroupProps {
  /**
   * Left out by the desktop layout, where GroupImage starts the upload itself and knows about it;
   * it then counts as false.
   */
  isImageLoading?: boolean;
  onShowAddParticipantMenu: () => void;
}

/**
 * The adding dialog is not opened in here but by the layout around it, so that it lies outside the
 * scrolling area.
 */
function GroupSettingsContent({ conversation, isImageLoading, onShowAddParticipantMenu }: ContentProps) {
  const texts = useTexts();
  return (
    <Content>
      <GroupImage conversation={conversation} isImageLoading={isImageLoading} />
      <GroupName conversation={conversation} />
      <SectionTitle>{texts.get('conversation.group.options')}</SectionTitle>
      <GroupOptions conversation={conversation} />
      <Participants conversation={conversation} onShowAddParticipantMenu={onShowAddParticipantMenu} />
    </Content>
  );
}

/**
 * Fills its nearest positioned ancestor, and lies above whatever has a lower z-index in the same
 * stacking context.
 */
const DesktopPane = styled(OverlayStyled)`
  position: absolute;
  inset: 0;
  z-index: 15;
  border: 0;
  background: ${themeColor('backgroundSecondary')};
`;

const SettingsOverlay = styled(OverlayPage)`
  z-index: 3;

  > section {
    background: ${themeColor('backgroundTertiary')};
  }
`;

/**
 * As a flex item it would not shrink below the height of its content by default; min-height lets
 * it, so that the content scrolls in here. At either end, overscroll-behavior keeps the scrolling
 * from carrying on to what lies behind.
 */
const Content = styled.div`
  flex: 1;
  min-height: 0;
  padding: 0 ${() => (App.isMobile ? 0 : 16)}px 24px;
  overflow-y: auto;
  overscroll-behavior: contain;
`;
