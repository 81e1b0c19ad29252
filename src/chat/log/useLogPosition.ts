import { type RefObject, useLayoutEffect, useReducer, useRef, useState } from 'react';
import { getJumpButtonType, type JumpButtonType } from './jump';
import type { ScrollManager } from './ScrollManager';

interface LogPositionOptions {
  log: RefObject<ScrollManager | null>;
  /** Where the unread messages begin. */
  marker: RefObject<HTMLElement | null>;
  oldestUnreadId?: string;
  newestLoadedId?: string;
  isNewestLoaded: boolean;
  /** No further messages will come by themselves. */
  isSettled: boolean;
}

/** Where the log goes as soon as what it needs has been loaded. */
interface Destination {
  to: 'unread' | 'end';
  takesFocus?: boolean;
}

/** Nearer (px) to the end, one counts as being there. */
const AT_BOTTOM = 35;

/** Opens the log at the first unread message or at its end, and follows new messages there. */
export function useLogPosition(options: LogPositionOptions) {
  const { log, marker, oldestUnreadId, newestLoadedId, isNewestLoaded, isSettled } = options;
  const hasUnreads = oldestUnreadId !== undefined;
  const destination = useRef<Destination | undefined>({ to: hasUnreads ? 'unread' : 'end' });
  const isAtBottom = useRef(true);
  const lastLoaded = useRef({ id: newestLoadedId, isNewest: isNewestLoaded });
  const [, update] = useReducer((count: number) => count + 1, 0);
  const [jumpType, setJumpType] = useState<JumpButtonType>('none');

  const approach = (view: ScrollManager, { to, takesFocus }: Destination) => {
    const target = to === 'unread' ? marker.current : null;
    const isThere = target && view.scrollToChild(target);
    if (!target) view.scrollToBottom();
    if (!isThere && !isSettled) return;
    destination.current = undefined;
    if (takesFocus) target?.focus({ preventScroll: true });
  };
  const measure = (view: ScrollManager) => {
    const { scrollBottom, element } = view;
    isAtBottom.current = scrollBottom < AT_BOTTOM;
    const markerTop =
      marker.current && marker.current.getBoundingClientRect().top - element.getBoundingClientRect().top;
    setJumpType(
      newestLoadedId === undefined || destination.current
        ? 'none'
        : getJumpButtonType({
            scrollBottom,
            viewHeight: element.clientHeight,
            isNewestLoaded,
            hasUnreads,
            markerTop: markerTop ?? undefined,
          }),
    );
  };
  // After each update: what was loaded or has changed meanwhile decides how far the log gets.
  useLayoutEffect(() => {
    const view = log.current;
    if (!view) return;
    const { id, isNewest } = lastLoaded.current;
    // Otherwise it is only the next page of what one is reading.
    const hasNewMessage = id !== newestLoadedId && isNewest;
    lastLoaded.current = {
      id: newestLoadedId,
      isNewest: isNewestLoaded || (id === newestLoadedId && isNewest),
    };
    if (destination.current) approach(view, destination.current);
    else if (hasNewMessage && isAtBottom.current) view.scrollToBottom();
    measure(view);
  });

  // What comes into sight by itself needs no line above it, which would be gone after a moment.
  const [marked, setMarked] = useState({ oldestUnreadId, firstUnreadId: oldestUnreadId });
  if (marked.oldestUnreadId !== oldestUnreadId) {
    const isWatched = isAtBottom.current && !destination.current && !document.hidden;
    setMarked({ oldestUnreadId, firstUnreadId: isWatched ? undefined : oldestUnreadId });
  }

  return {
    jumpType,
    /** The message below the unread marker. */
    firstUnreadId: marked.firstUnreadId,
    isAtBottom: () => isAtBottom.current,
    isOnItsWay: () => destination.current !== undefined,
    onScroll: () => log.current && measure(log.current),
    /** With the next update, which may bring a message just sent. */
    goTo(next: Destination): void {
      destination.current = next;
      update();
    },
    /** The user has taken over. */
    stay(): void {
      destination.current = undefined;
    },
  };
}
