/*
 * Shows the introduction to the journeys inside the box that the layout passes in, or an empty
 * state when there is none.
 */
import type { ComponentType, ReactNode } from 'react';
import { i18n } from '@/core/i18n';
import { decodeHTML } from '@/core/util/html';
import { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
import { RichText } from '../richtext/RichText';
import { JourneyEmptyState } from './JourneyEmptyState';

interface NavigatorContentProps {
  title: string;
  /** Null until the branch has published it. */
  content: string | null;
  /** The box around the text, one of the layout's. */
  Place: ComponentType<{ $noBorder?: boolean; children?: ReactNode }>;
}

/** What introduces the journeys. */
export function NavigatorContent({ title, content, Place }: NavigatorContentProps) {
  // The empty state names the navigator by its decoded title, or by a general one if that is
  // empty.
  const key = 'journeys.navigator.error.navigator-not-available';
  // Only null means unpublished. An empty text passes this test and gets the box, but without its
  // border.
  if (content === null) {
    return (
      <JourneyEmptyState
        noBackground
        title={i18n.get(`${key}.title`, decodeHTML(title) || i18n.get('journeys.post.title'))}
        description={i18n.get(`${key}.description`)}
      />
    );
  }
  return (
    <Place $noBorder={!content}>
      <FullscreenPreviewWrapper>
        <RichText content={content} dir="auto" />
      </FullscreenPreviewWrapper>
    </Place>
  );
}
