import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import type { PostSocialFooterProps } from './PostSocialFooter';

/** In pixels: a row of numbers, the line below it, and the space around the buttons. */
const COUNTS = 24;
const LINE = 9;
const MARGINS = 8;

/** Where four buttons do not fit beside each other on a phone. */
export const NARROW = '(width < 600px)';

/** Under a thumb it needs more. */
const buttonHeight = (): number => (App.isTouchDevice ? 44 : 36);

/** How high the footer of a post is, also before its numbers and its last button are there. */
export function socialFooterHeight({ post, showLabel, isDetail }: PostSocialFooterProps): number {
  const { likesActive, commentsActive, isShareable } = post;
  if (App.isPublic) return isShareable ? MARGINS + buttonHeight() : 0;
  const hasBookmark = isDetail || FlagMgr.has('BOOKMARK_IN_NEWSFEED');
  const buttons = [likesActive, commentsActive, isShareable, hasBookmark].filter(Boolean).length;
  if (buttons === 0) return 0;
  // Slides have neither labels nor numbers.
  if (showLabel === false) return MARGINS + buttonHeight();
  const rows = App.isCompact && buttons === 4 && matchMedia(NARROW).matches ? 2 : 1;
  // Without numbers the space above the line is that of the footer itself.
  const top = likesActive || commentsActive ? COUNTS + LINE : 1;
  return top + MARGINS + rows * buttonHeight();
}
