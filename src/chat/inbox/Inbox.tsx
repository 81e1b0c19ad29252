/*
 * Lays out the inbox column: a header, the list of conversations and, in browsers, a footer. Which
 * list is shown lives in the store, where header, list and footer each read it, so that one change
 * switches them all. Writing a new conversation from the desktop header is local state instead:
 * the form takes the column's place, while the column stays mounted but hidden and so keeps its
 * state.
 */
import { useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { useChatApi } from '../data/ChatApi';
import { NewConversation } from '../new-conversation/NewConversation';
import type { ChatPageExits } from '../parts/ChatPageHeader';
import { ChatElementIds, restoreInboxFocus } from '../parts/focus';
import { useArchiveVisibility } from '../store';
import { themeColor } from '../theme';
import { ConversationPreviews } from './ConversationPreviews';
import { InboxHeader, MobileInboxHeader } from './InboxHeader';

/** The conversations, or those that were archived: beside the open one, on phones below it. */
export function Inbox(props: ChatPageExits) {
  const { toolbarManager } = useChatApi();
  const [isShowingArchive] = useArchiveVisibility();
  // Set from the desktop header alone; the one for phones goes to a path of its own instead.
  const [isCreating, setIsCreating] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => void toolbarManager.show(), []);

  // The focus goes back to the inbox only if the form was closed without creating anything.
  const endCreating = (isCreated: boolean) => {
    setIsCreating(false);
    // Waits until the column is shown again, since an element under display: none cannot take the
    // focus.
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

/** The way to the archive, which has its own way back. */
function InboxFooter() {
  // The button's id matters beyond this component: the last row names it as its successor, and
  // leaving the archive focuses it. As the footer is missing in the archive, that focus has to
  // wait for the next rendering.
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

/**
 * On phones it covers its container. On the desktop it is 370px wide, but at most 40% of the
 * container and at least 280px, and the minimum wins: in 800px it gets 320px, in 650px it gets
 * 280px, not 260px. The rule for hidden is needed because display: flex would otherwise override
 * the attribute.
 */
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

const FooterStyled = styled.div`
  flex: none;
  height: 64px;
  border-top: 1px solid #eee;
`;

/**
 * The doubled && outweighs the single-class styles of FlavorButton. The button fills the whole
 * footer, so its focus outline is drawn inward.
 */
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
