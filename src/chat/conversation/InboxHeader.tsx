/*
 * Draws the header above the desktop's conversation list in one of two forms, chosen by the
 * archive flag of the chat store. Leaving the archive changes that flag, which swaps the header,
 * and then moves the focus to the archive button.
 */
import { useTexts } from '@/core/adapters';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { HeaderButton } from '@/frame/header/AppHeader';
import { ChatElementIds, focusElementById } from '../parts/focus';
import { CenteredTitle, ChatBackButton, DesktopHeader, Title } from '../parts/headers';
import { useArchiveVisibility, useChatSettings } from '../store';

/** Above the list of the desktop: the inbox with the way to a new conversation, or the archive. */
export function InboxHeader({ onNewConversation }: { onNewConversation: () => void }) {
  const texts = useTexts();
  const [isShowingArchive, showArchive] = useArchiveVisibility();
  const { canCreateNewConversations } = useChatSettings();
  if (isShowingArchive) {
    // The order matters: the back button goes away with this header, and its successor is looked
    // up by id. The timeout gives React the chance to render the inbox before that lookup.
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

/** Offered outside the archive to those who may write. */
export function NewConversationButton({ onClick }: { onClick: () => void }) {
  // The id is fixed, so no two of these buttons should be mounted at once, or a lookup by id would
  // find just the first.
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
