import { type FocusEvent, type KeyboardEvent, memo, useRef, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { useToday } from '@/core/react/useToday';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { isActivationKey } from '@/design/shared/keyboard';
import { styleMixins } from '@/design/shared/styleMixins';
import { ConversationSheet } from '../conversation/ConversationSheet';
import { useChatApi } from '../data/ChatApi';
import type { Conversation } from '../data/types';
import { getConversationSummary, getConversationTitle, isUnread } from '../format/conversations';
import { formatListTime } from '../format/times';
import { ConversationAvatar } from '../parts/ChatAvatar';
import { themeColor } from '../theme';
import { usePendingMessages } from '../unsent';
import { useLongPress } from '../useLongPress';
import { ConversationOptionsButton } from './ConversationOptionsButton';
import { PreviewSwipeActions } from './PreviewSwipeActions';
import { getLastMessageLine, getLastTime, getPreviewStatus } from './preview';

interface ConversationPreviewProps {
  conversation: Conversation;
  isActive: boolean;
  /** Gets the focus when this conversation leaves the list. */
  nextElementId: string;
  onOpen: (conversation: Conversation) => void;
}

/** One conversation of the inbox: with whom, and what was said last. */
export const ConversationPreview = memo((props: ConversationPreviewProps) => {
  const { conversation } = props;
  const { toolbarManager } = useChatApi();
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const openMenu = () => {
    toolbarManager.hide();
    setIsMenuOpen(true);
  };
  if (App.isWeb) return <PreviewRow {...props} />;
  return (
    <>
      {App.isIOS ? (
        <PreviewSwipeActions conversation={conversation} onMore={openMenu}>
          <PreviewRow {...props} />
        </PreviewSwipeActions>
      ) : (
        <PreviewRow {...props} onLongPress={openMenu} />
      )}
      <ConversationSheet
        conversation={conversation}
        isOpen={isMenuOpen}
        onClose={() => {
          toolbarManager.show();
          setIsMenuOpen(false);
        }}
        asksToLeave
        data-testid="conversation-preview-mobile-menu"
      />
    </>
  );
});
ConversationPreview.displayName = 'ConversationPreview';

function PreviewRow(props: ConversationPreviewProps & { onLongPress?: () => void }) {
  const { conversation, isActive, nextElementId, onOpen, onLongPress } = props;
  const texts = useTexts();
  const { userId } = useChatApi();
  const row = useRef<HTMLDivElement>(null);
  useToday();
  const [isHovered, setIsHovered] = useState(false);
  const [hasFocus, setHasFocus] = useState(false);
  useLongPress({ ref: row, enabled: onLongPress !== undefined, callback: () => onLongPress?.() });

  const time = getLastTime(conversation);
  const isUnsent = usePendingMessages(conversation).some(({ status }) => status === 'rejected');
  const unsentText = texts.get('message.send.not-sent');
  const summary = getConversationSummary(conversation, userId, texts, texts.locale);
  const areOptionsVisible = App.isWeb && (isHovered || hasFocus);
  return (
    <RowStyled
      ref={row}
      id={conversation.id}
      role="listitem"
      aria-roledescription={texts.get('conversation')}
      aria-label={isUnsent ? `${summary}, ${unsentText}` : summary}
      aria-current={isActive || undefined}
      tabIndex={0}
      // Clicks in its menus and questions arrive here, too.
      onClick={({ target, currentTarget }) => currentTarget.contains(target as Node) && onOpen(conversation)}
      onKeyDown={(event: KeyboardEvent) => {
        // The keys of the button inside are its own.
        if (event.target !== event.currentTarget || !isActivationKey(event)) return;
        event.preventDefault();
        onOpen(conversation);
      }}
      onContextMenu={(event) => onLongPress && event.preventDefault()}
      // A finger that scrolls does not hover.
      onPointerEnter={({ pointerType }) => setIsHovered(pointerType === 'mouse')}
      onPointerLeave={() => setIsHovered(false)}
      // A tap would take away the number that it goes for. On phones the row also gets the focus by itself.
      onFocus={({ target, currentTarget }) =>
        setHasFocus(target.matches(':focus-visible') && !(App.isMobile && target === currentTarget))
      }
      onBlur={({ currentTarget, relatedTarget }: FocusEvent) =>
        setHasFocus(currentTarget.contains(relatedTarget))
      }
      $isActive={isActive && App.isWeb}
      $isUnread={isUnread(conversation)}
    >
      <ConversationAvatar conversation={conversation} size={48} aria-hidden="true" />
      <ConversationDataStyled>
        <LineStyled>
          <PreviewTitle dir="auto">{getConversationTitle(conversation, texts)}</PreviewTitle>
          {time && <Timestamp>{formatListTime(time, new Date(), texts, texts.locale)}</Timestamp>}
        </LineStyled>
        <LineStyled>
          <LastMessage aria-hidden="true" dir="auto" $isUnsent={isUnsent}>
            {isUnsent ? unsentText : getLastMessageLine(conversation, userId, texts)}
          </LastMessage>
          {!areOptionsVisible && <PreviewStatus conversation={conversation} />}
          {App.isWeb && (
            <ConversationOptionsButton
              conversation={conversation}
              isVisible={areOptionsVisible}
              nextElementId={nextElementId}
            />
          )}
        </LineStyled>
      </ConversationDataStyled>
    </RowStyled>
  );
}

function PreviewStatus({ conversation }: { conversation: Conversation }) {
  const status = getPreviewStatus(conversation);
  if (!status) return null;
  return status === 'muted' ? (
    <MutedIcon name="mute" />
  ) : (
    <UnreadBadge dir="ltr">{status.unread}</UnreadBadge>
  );
}

interface RowProps {
  $isActive: boolean;
  $isUnread: boolean;
}

const RowStyled = styled.div<RowProps>`
  display: flex;
  align-items: center;
  padding: 12px 16px;
  background: ${({ theme, $isActive }) => themeColor($isActive ? 'backgroundSecondary' : 'backgroundPrimary')({ theme })};
  color: ${themeColor('textPrimary')};
  font-weight: ${({ $isUnread }) => ($isUnread ? 600 : 400)};
  font-size: 14px;
  cursor: pointer;
  -webkit-user-select: none;
  user-select: none;

  ${() => (App.isMobile ? '&:active' : '&:hover')} {
    background: ${({ theme, $isActive }) =>
      themeColor($isActive || App.isMobile ? 'backgroundSecondary' : 'backgroundField')({ theme })};
  }

  &:focus-visible {
    outline-offset: -3px;
  }

  time {
    color: ${({ theme, $isUnread }) => themeColor($isUnread ? 'accentText' : 'textSecondary')({ theme })};
  }
`;

const ConversationDataStyled = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  gap: 4px;
  min-width: 0;
  margin-inline-start: 16px;
  container-type: inline-size;
`;

const LineStyled = styled.div`
  position: relative;
  display: flex;
  gap: 8px;
  align-items: center;
  justify-content: space-between;
  min-height: 1lh;
  line-height: 18px;
`;

const PreviewTitle = styled.span`
  min-width: 0;
  line-height: calc(18 / 14);
  ${styleMixins.ellipsis}

  /* Readers of large letters shall see the whole name, too. */
  @container (width < 21ch) {
    white-space: normal;
    overflow-wrap: anywhere;
  }
`;

const Timestamp = styled.time`
  flex: none;
  font-weight: 400;
  font-size: 12px;
`;

const LastMessage = styled.span<{ $isUnsent: boolean }>`
  flex: 1;
  min-width: 0;
  color: ${({ theme, $isUnsent }) => ($isUnsent ? theme.colors.redDark : 'inherit')};
  font-size: 13px;
  line-height: calc(18 / 13);
  text-align: var(--app-side);
  ${styleMixins.ellipsis}
`;

const MutedIcon = styled(IconGlyph)`
  flex: none;
  color: ${themeColor('textTertiary')};
  font-size: 14px;
`;

const UnreadBadge = styled.span`
  flex: none;
  box-sizing: border-box;
  min-width: 1lh;
  height: 1lh;
  padding: 0 5px;
  border-radius: 1lh;
  background: ${themeColor('accentText')};
  color: ${themeColor('clientForeground')};
  font-weight: 600;
  font-size: 11px;
  line-height: calc(18 / 11);
  text-align: center;
`;
