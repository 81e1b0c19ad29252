import { type ReactNode, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { ICON_GLYPHS, IconGlyph } from '@/design/shared/icons/IconGlyph';
import { HeaderButton } from '@/frame/header/AppHeader';
import { useChatNavigation } from '../ChatRouter';
import { useChatApi } from '../data/ChatApi';
import { type ChatPageExits, ChatPageHeader } from '../parts/ChatPageHeader';
import { ChatElementIds, focusElementById } from '../parts/focus';
import { CenteredTitle, ChatBackButton, DesktopHeader, Title } from '../parts/headers';
import { MenuCancelButton, MobileMenu, MobileMenuItem, Separator } from '../parts/MobileMenu';
import { NEW_CONVERSATION_PATH } from '../routes';
import { useArchiveVisibility, useChatSettings } from '../store';

/** Above the list of the desktop: the inbox with the way to a new conversation, or the archive. */
export function InboxHeader({ onNewConversation }: { onNewConversation: () => void }) {
  const texts = useTexts();
  const [isShowingArchive, showArchive] = useArchiveVisibility();
  const { canCreateNewConversations } = useChatSettings();
  if (isShowingArchive) {
    const leaveArchive = () => {
      showArchive(false);
      setTimeout(() => focusElementById(ChatElementIds.archiveButton));
    };
    return (
      <DesktopHeader data-testid="archived-header">
        <ChatBackButton id={ChatElementIds.archiveBackButton} onClick={leaveArchive} />
        <CenteredTitle id="archiveHeader">{texts.get('archive')}</CenteredTitle>
      </DesktopHeader>
    );
  }
  return (
    <DesktopHeader data-testid="inbox-header">
      <Title style={{ paddingInlineStart: 0 }}>{texts.get('inbox')}</Title>
      {canCreateNewConversations && <NewConversationButton onClick={onNewConversation} />}
    </DesktopHeader>
  );
}

const DROPDOWN_ID = 'mobile-header-dropdown';

/** The same on phones, where a menu leads to the archive. */
export function MobileInboxHeader(exits: ChatPageExits) {
  const texts = useTexts();
  const { toolbarManager } = useChatApi();
  const { push } = useChatNavigation();
  const [isShowingArchive] = useArchiveVisibility();
  const { canCreateNewConversations } = useChatSettings();
  const [isMenuOpen, setIsMenuOpen] = useState(false);

  const create: ReactNode[] =
    canCreateNewConversations && !isShowingArchive
      ? [<NewConversationButton key="new" onClick={() => push(NEW_CONVERSATION_PATH)} />]
      : [];
  // On the left stands the way back, or the sidebar's button.
  const isCreateAtRight = App.isAndroid || exits.asOverlay;
  const left = isCreateAtRight ? [] : create;
  return (
    <>
      <ChatPageHeader
        {...exits}
        left={left}
        right={isCreateAtRight ? create : []}
        title={
          <HeaderDropdown
            id={DROPDOWN_ID}
            $isFirst={left.length === 0}
            aria-haspopup="true"
            aria-expanded={isMenuOpen}
            onClick={() => {
              toolbarManager.hide();
              setIsMenuOpen(true);
            }}
          >
            {texts.get(isShowingArchive ? 'archive' : 'inbox')}
            <IconGlyph name="down" />
          </HeaderDropdown>
        }
      />
      <InboxViewMenu
        isVisible={isMenuOpen}
        onClose={() => {
          toolbarManager.show();
          setIsMenuOpen(false);
        }}
      />
    </>
  );
}

/** Until the sheet has left. */
const FOCUS_DELAY = 100;

interface InboxViewMenuProps {
  isVisible: boolean;
  onClose: () => void;
}

/** Chooses between inbox and archive. */
function InboxViewMenu({ isVisible, onClose }: InboxViewMenuProps) {
  const texts = useTexts();
  const [, showArchive] = useArchiveVisibility();
  const close = () => {
    onClose();
    setTimeout(() => FocusMgr.attemptFocus(document.getElementById(DROPDOWN_ID)), FOCUS_DELAY);
  };
  return (
    <MobileMenu visible={isVisible} title={texts.get('inbox.view-menu')} onClose={close}>
      <MobileMenuItem
        id="chat-mobile-modal-inbox"
        icon="discussion"
        text={texts.get('inbox')}
        onClick={() => showArchive(false)}
      />
      <Separator />
      <MobileMenuItem
        id="chat-mobile-modal-archive"
        icon="box"
        text={texts.get('archive')}
        onClick={() => showArchive(true)}
      />
      <MenuCancelButton />
    </MobileMenu>
  );
}

/** Offered outside the archive to those who may write. */
function NewConversationButton({ onClick }: { onClick: () => void }) {
  const texts = useTexts();
  return (
    <HeaderButton
      type="button"
      id={ChatElementIds.newConversationButton}
      char={ICON_GLYPHS.edit2}
      label={texts.get('conversation.new')}
      onClick={onClick}
    />
  );
}

/** The rows below begin further in than the header does. */
const HeaderDropdown = styled.button.attrs({ type: 'button' })<{ $isFirst: boolean }>`
  display: inline-flex;
  gap: 4px;
  align-items: center;
  max-width: 100%;
  height: 40px;
  padding: 0 ${({ $isFirst }) => ($isFirst ? 8 : 0)}px;
  border: 0;
  background: none;
  color: inherit;
  font-size: 18px;
  line-height: 22px;

  && .we-icon {
    font-size: 13px;
  }
`;
