/*
 * Loads the inbox or the archive page by page and shows it as a long list of rows, with a spinner,
 * an error or an empty state in its place where needed. The store decides which of the two is
 * asked for, and the route decides which row is active. Opening a row only pushes the
 * conversation's path; the active row then follows from the route.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { useCallback, useEffect } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { EndOfList } from '@/design/shared/EndOfList';
import { LongList } from '@/design/shared/LongList';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { useChatNavigation } from '../ChatRouter';
import { useChatApi } from '../data/ChatApi';
import { conversationListQuery } from '../data/queries';
import type { Conversation } from '../data/types';
import { ChatElementIds, restoreInboxFocus } from '../parts/focus';
import { CenteredSpinner, ChatEmptyState } from '../parts/states';
import { conversationPath } from '../routes';
import { useArchiveVisibility, useChatSettings } from '../store';
import { useRouteConversation } from '../useRouteConversation';
import { ConversationPreview } from './ConversationPreview';

/**
 * One shared array, so that LongList does not receive a new one on each render before anything has
 * loaded.
 */
const NONE: Conversation[] = [];
/**
 * In pixels: the avatar's 48 plus the row's padding of 12 above and below. It has to change along
 * with them.
 */
const ROW_HEIGHT = 72;

/** The list of conversations, with what changed last at the top. */
export function ConversationPreviews() {
  const texts = useTexts();
  const chatApi = useChatApi();
  const { push } = useChatNavigation();
  const [isShowingArchive] = useArchiveVisibility();
  const { websocketsActive } = useChatSettings();
  const list = useInfiniteQuery(conversationListQuery(chatApi, isShowingArchive, !websocketsActive));
  // Each row learns its successor from this array: of two rows a and b, a gets the id of b, and b
  // that of the archive button.
  const { data: conversations } = list;
  // Without a conversation in the route this is undefined, and no row is active.
  const active = useRouteConversation();

  // An empty list counts as loaded and gets the empty state; only undefined leads to the spinner
  // or the error.
  const hasLoaded = conversations !== undefined;
  // Stays while it is asked for again, or whoever is about to press the button would lose it.
  const isMissing = !hasLoaded && list.errorUpdateCount > 0;
  // Depends on whether there is data, not on the data itself, so that further pages and updates do
  // not move the focus again.
  useEffect(() => {
    if (hasLoaded) restoreInboxFocus(isShowingArchive, false);
  }, [hasLoaded, isShowingArchive]);

  // Keeps its identity as long as push does, which lets the memoised rows skip rendering when the
  // list changes around them.
  const open = useCallback((conversation: Conversation) => push(conversationPath(conversation)), [push]);
  return (
    <ConversationPreviewsStyled role="list" data-testid="conversation-previews">
      {/* What has failed is asked for again by itself. */}
      {!hasLoaded && !list.isPaused && !isMissing && <CenteredSpinner />}
      {isMissing && <FeedErrorDetail onReloadClick={() => list.refetch()} />}
      {conversations?.length === 0 && (
        <ChatEmptyState
          title={texts.get(isShowingArchive ? 'archive.empty.title' : 'inbox.empty.title')}
          description={texts.get(isShowingArchive ? 'archive.empty.description' : 'inbox.empty.description')}
        />
      )}
      <LongList entries={conversations ?? NONE} rowHeight={ROW_HEIGHT} role="listitem">
        {(conversation, index) => (
          <ConversationPreview
            conversation={conversation}
            isActive={conversation.id === active?.id}
            nextElementId={conversations?.[index + 1]?.id ?? ChatElementIds.archiveButton}
            onOpen={open}
          />
        )}
      </LongList>
      <EndOfList query={list} loader={<CenteredSpinner />} />
    </ConversationPreviewsStyled>
  );
}

/**
 * This element scrolls, not the column around it, so header and footer stay in place. The selector
 * below expects the active row, which carries aria-current, exactly two levels down.
 */
const ConversationPreviewsStyled = styled.div`
  position: relative;
  flex: 1;
  min-height: 0;
  overflow: hidden auto;
  overscroll-behavior: contain;

  /* An answer takes the conversation to the top: the browser shall not follow it there. */
  & > :has(> [aria-current]) {
    overflow-anchor: none;
  }
`;
