/*
 * Shows an open conversation: its messages with separators, a button to jump, spinners and the
 * composer. useMessageList supplies the loaded part of the messages, layoutMessages turns it and
 * the pending ones into rows, and useLogPosition decides where the log stands. Each scroll goes to
 * the position first, then may load more and may start marking as read. Jumps set the goal first
 * and load what is missing afterwards.
 */
import { useQuery } from '@tanstack/react-query';
import { Fragment, useEffect, useMemo, useRef } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { EntryBoundary } from '@/design/shared/EntryBoundary';
import { useLatest } from '@/design/shared/hooks';
import { watchMark } from '../actions/unseen';
import { PlayerIdProvider } from '../audio/SingleAudioPlayer';
import { MessageComposer } from '../composer/MessageComposer';
import { useChatApi } from '../data/ChatApi';
import { readReceiptsQuery } from '../data/queries';
import type { Conversation } from '../data/types';
import { getOldestUnreadMessageId } from '../format/conversations';
import { MessageBalloon } from '../message/MessageBalloon';
import { CenteredSpinner, ChatEmptyState } from '../parts/states';
import { useChatSettings } from '../store';
import { messageKey } from '../unsent';
import { JumpButton } from './JumpButton';
import { layoutMessages } from './layout';
import { useReadMarking } from './readMarking';
import { ScrollManager } from './ScrollManager';
import { DaySeparator, UnreadMessagesMarker } from './separators';
import { useArrivals } from './useArrivals';
import { useLogAnnouncements } from './useLogAnnouncements';
import { useLogPosition } from './useLogPosition';
import { useMessageList } from './useMessageList';

/** The messages of an open conversation, and the field for the next one. */
export function MessagesLog({ conversation }: { conversation: Conversation }) {
  const chatApi = useChatApi();
  const { userId } = chatApi;
  const { websocketsActive } = useChatSettings();
  const { data: readIds } = useQuery(readReceiptsQuery(chatApi, conversation, !websocketsActive));
  const list = useMessageList(conversation);
  const { messages, pendingMessages, isNewestLoaded, isBusy, isError } = list;
  useArrivals(conversation, messages, pendingMessages);
  const [announcement, announce] = useLogAnnouncements(messages, pendingMessages, isNewestLoaded);
  const oldestUnreadId = getOldestUnreadMessageId(conversation);
  // Undefined while nothing is loaded. Pending messages do not count.
  const newestLoadedId = messages.at(-1)?.id;
  const log = useRef<ScrollManager>(null);
  const marker = useRef<HTMLHeadingElement>(null);
  const position = useLogPosition({
    log,
    marker,
    oldestUnreadId,
    newestLoadedId,
    isNewestLoaded,
    isSettled: list.isSettled,
  });
  const { firstUnreadId } = position;
  // Pending messages come after all stored ones.
  const rows = useMemo(
    () => layoutMessages([...messages, ...pendingMessages], userId, firstUnreadId),
    [messages, pendingMessages, userId, firstUnreadId],
  );

  // Being at the bottom is not enough: while newer messages are still to be loaded, the bottom of
  // the log is not the end of the conversation, and marking there would cover messages nobody saw.
  const checkRead = useReadMarking(
    conversation,
    () => oldestUnreadId !== undefined && isNewestLoaded && position.isAtBottom(),
  );
  // One screen ahead, so that scrolling goes on without a stop.
  const loadAhead = useLatest(() => {
    const view = log.current;
    // During a jump the log passes places where nobody stops; loading for them would be wasted.
    if (!view || position.isOnItsWay()) return;
    const { scrollTop, clientHeight } = view.element;
    // With a log 600 px high, a scrollTop of 599 asks for older messages and 600 does not. In a
    // short log both conditions can hold, and both sides load.
    if (scrollTop < clientHeight) list.loadOlder();
    if (view.scrollBottom < clientHeight) list.loadNewer();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these may have brought the end into sight
  useEffect(checkRead, [checkRead, isBusy, newestLoadedId, oldestUnreadId]);
  // Runs again whenever a request ends, so pages keep coming until there is a screen in reserve.
  // Without the check for errors, a failing request would start the next one at once. Scrolling
  // calls loadAhead directly and so tries again.
  useEffect(() => {
    // A short page does not fill a tall screen. What has failed waits until the log is scrolled.
    if (!isBusy && !isError) loadAhead.current();
  }, [isBusy, isError, loadAhead]);

  // Also runs after sending, so one's own message comes into sight even from far up. The goal is
  // set before loading, so that it is known when the messages arrive.
  const goToEnd = () => {
    position.goTo({ to: 'end' });
    if (!isNewestLoaded) void list.skipTo();
  };
  const goToUnread = () => {
    position.goTo({ to: 'unread', takesFocus: true });
    // The marker exists only while its row is rendered. Without it the first unread message is not
    // loaded, and the list has to skip there.
    if (!marker.current) void list.skipTo(oldestUnreadId);
  };
  const [first] = rows;
  // A conversation with a last message but no rows is still loading, not empty. A pending message
  // makes a row, so the empty state goes as soon as the first message is sent.
  const isEmpty = !first && !conversation.lastMessage;
  return (
    <>
      <LogPane {...watchMark(conversation)}>
        <PlayerIdProvider>
          <ScrollManager
            ref={log}
            role="list"
            aria-busy={list.isLoading}
            onWheel={position.stay}
            onTouchMove={position.stay}
            onScroll={() => {
              // Comes first because loadAhead and checkRead both ask the position, whether it is
              // on its way and whether it is at the bottom.
              position.onScroll();
              loadAhead.current();
              checkRead();
            }}
          >
            {first && <DaySeparator message={first.message} />}
            {rows.map(({ message, isNewDay, isFirstUnread, ...row }) => (
              <Fragment key={messageKey(message)}>
                {isNewDay && <DaySeparator message={message} />}
                {isFirstUnread && <UnreadMessagesMarker ref={marker} />}
                <EntryBoundary role="listitem">
                  <MessageBalloon
                    {...{ message, conversation }}
                    {...row}
                    isRead={row.ownMessage && readIds?.includes(message.id)}
                  />
                </EntryBoundary>
              </Fragment>
            ))}
          </ScrollManager>
        </PlayerIdProvider>
        {list.isLoading && !isEmpty && <CenteredSpinner />}
        {list.isFetchingOlder && <TopSpinner />}
        {isEmpty && <EmptyLog isDirect={conversation.type === 'direct'} />}
        <JumpButton type={position.jumpType} onJumpToBottom={goToEnd} onJumpToUnread={goToUnread} />
      </LogPane>
      <output className="sr-only" aria-live="polite">
        {announcement}
      </output>
      <MessageComposer conversation={conversation} onSend={goToEnd} announce={announce} />
    </>
  );
}

function EmptyLog({ isDirect }: { isDirect: boolean }) {
  const texts = useTexts();
  return isDirect ? (
    <ChatEmptyState
      title={texts.get('conversation.fallback.title.direct')}
      description={texts.get('conversation.fallback.description.direct')}
    />
  ) : (
    <ChatEmptyState
      title={texts.get('conversation.fallback.title.group')}
      description={texts.get('conversation.fallback.description.group')}
    />
  );
}

/**
 * The jump button and the upper spinner are placed relative to this pane. Without min-height: 0 a
 * flex item would not shrink below its content, and the log would push the composer out instead of
 * scrolling.
 */
const LogPane = styled.div`
  position: relative;
  flex: 1;
  min-height: 0;
  overflow: hidden;
`;

/**
 * Lies over the messages, so that its coming and going moves none of them, and lets touches
 * through to the log.
 */
const TopSpinner = styled(CenteredSpinner)`
  position: absolute;
  inset: 0 0 auto;
  margin: 8px auto;
  pointer-events: none;
`;
