export type JumpButtonType = 'none' | 'bottom' | 'unread';

interface LogPosition {
  /** Distance (px) from the end of the log. */
  scrollBottom: number;
  viewHeight: number;
  isNewestLoaded: boolean;
  hasUnreads: boolean;
  /** How far (px) the unread marker lies below the upper edge of the log; nothing while it is not loaded. */
  markerTop?: number;
}

/** Where the jump button leads. */
export function getJumpButtonType(position: LogPosition): JumpButtonType {
  const { scrollBottom, viewHeight, isNewestLoaded, hasUnreads, markerTop } = position;
  const isUnreadBelow = hasUnreads && (markerTop === undefined ? !isNewestLoaded : markerTop >= viewHeight);
  if (isUnreadBelow) return 'unread';
  return isNewestLoaded && scrollBottom <= viewHeight ? 'none' : 'bottom';
}
