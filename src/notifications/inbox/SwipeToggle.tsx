import { type ReactNode, useRef, useState } from 'react';
import { useSwipeable } from 'react-swipeable';
import { useTexts } from '@/core/adapters';
import { cx } from '@/design/system';
import { ReadPicture } from './ReadPicture';

interface SwipeToggleProps {
  isUnread: boolean;
  /** A change is under way: until it has ended the content stays where it is. */
  inProgress: boolean;
  /** The width (px) of the window, of which a swipe has to cross a part. */
  width: number;
  onToggle: () => void;
  children: ReactNode;
}

const LONGEST_MOVE = 1 / 2;
const TOGGLE_THRESHOLD = 3 / 8;

/** An entry that a finger pushes to the right, and with it between read and unread. */
export function SwipeToggle({ isUnread, inProgress, width, onToggle, children }: SwipeToggleProps) {
  const texts = useTexts();
  const [offset, setOffset] = useState(0);
  const direction = useRef<'none' | 'horizontal' | 'vertical'>('none');
  const handlers = useSwipeable({
    onSwiping({ dir, deltaX }) {
      if (inProgress) return;
      // The first movement decides; a finger that scrolls may stray.
      if (direction.current === 'none') {
        direction.current = dir === 'Left' || dir === 'Right' ? 'horizontal' : 'vertical';
      }
      if (direction.current === 'horizontal') {
        setOffset(Math.min(Math.max(deltaX, 0), width * LONGEST_MOVE));
      }
    },
    onSwiped({ deltaX }) {
      const isFar = direction.current === 'horizontal' && deltaX > width * TOGGLE_THRESHOLD;
      direction.current = 'none';
      setOffset(0);
      if (isFar && !inProgress) onToggle();
    },
  });
  const hint = isUnread
    ? texts.get('notifications.entry.mark-as-read.hint.mobile')
    : texts.get('notifications.entry.mark-as-unread.hint.mobile');
  return (
    // The menu beside the pages leaves these swipes alone.
    <span className="swipe-toggle" data-snap-ignore="true" {...handlers}>
      <span className="swipe-action">
        <ReadPicture isUnread={isUnread} label={hint} />
        <span aria-hidden="true">{hint}</span>
      </span>
      <span
        className={cx('swipe-content', offset > 0 && 'moving')}
        style={{ transform: offset > 0 ? `translateX(${offset}px)` : undefined }}
      >
        {children}
      </span>
    </span>
  );
}
