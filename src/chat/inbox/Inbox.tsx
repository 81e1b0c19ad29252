import { type ReactNode, useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { ICON_GLYPHS, IconGlyph } from '@/design/shared/icons/IconGlyph';
import { useChatNavigation } from '../ChatRouter';
import { InboxHeader, NewConversationButton } from '../conversation/InboxHeader';
import { useChatApi } from '../data/ChatApi';
import { NewConversation } from '../new-conversation/NewConversation';
import { type ChatPageExits, ChatPageHeader } from '../parts/ChatPageHeader';
import { ChatElementIds, restoreInboxFocus } from '../parts/focus';
import { MenuCancelButton, MobileMenu, MobileMenuItem, Separator } from '../parts/MobileMenu';
import { NEW_CONVERSATION_PATH } from '../routes';
import { useArchiveVisibility, useChatSettings } from '../store';
import { themeColor } from '../theme';
import { ConversationPreviews } from './ConversationPreviews';

/** The conversations, or those that were archived: beside the open one, on phones below it. */
export function Inbox(props: ChatPageExits) {
  const { toolbarManager } = useChatApi();
  const [isShowingArchive] = useArchiveVisibility();
  const [isCreating, setIsCreating] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => void toolbarManager.show(), []);

  const endCreating = (isCreated: boolean) => {
    setIsCreating(false);
    if (!isCreated && App.isWeb) setTimeout(() => restoreInboxFocus(isShowingArchive));
  };
  return (
    <>
      {isCreating && (
        <InboxBaseStyled>
          <NewConversation onClose={endCreating} />
        </InboxBaseStyled>
      )}
      <InboxBaseStyled hidden={isCreating}>
        {App.isMobile ? (
          <MobileInboxHeader {...props} />
        ) : (
          <InboxHeader onNewConversation={() => setIsCreating(true)} />
        )}
        {/* Each list begins at its top, and is asked for again. */}
        <ConversationPreviews key={isShowingArchive ? 'archive' : 'inbox'} />
        {App.isWeb && <InboxFooter />}
      </InboxBaseStyled>
    </>
  );
}

const DROPDOWN_ID = 'mobile-header-dropdown';

function MobileInboxHeader(exits: ChatPageExits) {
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

/** The way to the archive, which has its own way back. */
function InboxFooter() {
  const texts = useTexts();
  const [isShowingArchive, showArchive] = useArchiveVisibility();
  if (isShowingArchive) return null;
  return (
    <FooterStyled data-testid="inbox-footer">
      <ArchiveButton
        type="button"
        id={ChatElementIds.archiveButton}
        flavorLight
        char={ICON_GLYPHS.box}
        text={texts.get('archive')}
        onClick={() => showArchive(true)}
      />
    </FooterStyled>
  );
}

const InboxBaseStyled = styled.div`
  position: ${() => (App.isMobile ? 'absolute' : 'relative')};
  inset: ${() => (App.isMobile ? 0 : 'auto')};
  z-index: 2;
  display: flex;
  flex: none;
  flex-direction: column;
  box-sizing: border-box;
  width: ${() => (App.isMobile ? '100%' : '370px')};
  min-width: ${() => (App.isMobile ? 0 : 280)}px;
  max-width: ${() => (App.isMobile ? 'none' : '40%')};
  height: 100%;
  border: ${() => (App.isMobile ? 0 : '1px solid #eee')};
  background: white;

  .desktop & {
    @media (max-width: 639px) {
      width: auto;
      max-width: none;
      height: 75%;
    }
  }

  &[hidden] {
    display: none;
  }
`;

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
  font: inherit;
  font-size: 18px;
  line-height: 22px;

  && .we-icon {
    font-size: 13px;
  }
`;

const FooterStyled = styled.div`
  flex: none;
  height: 64px;
  border-top: 1px solid #eee;
`;

const ArchiveButton = styled(FlavorButton)`
  && {
    justify-content: flex-start;
    width: 100%;
    height: 100%;
    padding-inline: 16px;
    border: 0;
    border-radius: 0;
    background: none;
    color: ${themeColor('textSecondary')};
    outline-offset: -10px;
  }

  &&:hover {
    background: ${themeColor('backgroundField')};
  }
`;
