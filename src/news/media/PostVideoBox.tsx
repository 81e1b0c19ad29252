/*
 * Picks the styled box and the class names for a film from its media layout. The table decides
 * both, and the component only joins the names and passes ref, ratio and children on.
 */
import type { ComponentType, ReactNode, Ref } from 'react';
import { cx } from '@/design/system';
import {
  BigStyledMedia,
  DetailStyledMedia,
  NakedStyledMedia,
  type RatioBoxProps,
  SmallStyledMedia,
} from '../feed/boxes';
import type { PostMediaLayout } from '../model/records';

interface PostVideoBoxProps {
  mediaLayout: PostMediaLayout;
  /** Height over width of large boxes. */
  aspectRatio?: number;
  className?: string;
  ref?: Ref<HTMLDivElement>;
  children?: ReactNode;
}

interface BoxProps extends RatioBoxProps {
  ref?: Ref<HTMLDivElement>;
  className: string;
  children?: ReactNode;
}

const FEED_VIDEO = 'news-feed-post-video';

/**
 * The Record type demands an entry for every PostMediaLayout, so a new layout does not compile
 * until it has a box here.
 */
const BOXES: Record<PostMediaLayout, { Box: ComponentType<BoxProps>; name: string }> = {
  DETAIL: { Box: DetailStyledMedia, name: 'news-detail-post-video' },
  LARGE: { Box: BigStyledMedia, name: FEED_VIDEO },
  SMALL: { Box: SmallStyledMedia, name: FEED_VIDEO },
  MINIMAL: { Box: SmallStyledMedia, name: FEED_VIDEO },
  NAKED: { Box: NakedStyledMedia, name: '' },
};

/** The place of a film in its card or page. */
export function PostVideoBox({ mediaLayout, aspectRatio, className, ref, children }: PostVideoBoxProps) {
  const { Box, name } = BOXES[mediaLayout];
  // The modifier comes from the layout, not the box: MINIMAL shares the box of SMALL but still
  // gets news-feed-post-video--MINIMAL.
  const classes = cx(name, name && `${name}--${mediaLayout}`, className);
  return (
    <Box ref={ref} className={classes} $aspectRatio={aspectRatio}>
      {children}
    </Box>
  );
}
