import { lazy, Suspense } from 'react';
import { load } from '@/core/on-demand';

const RichText = lazy(async () => ({ default: (await load('richText')).RichText }));
const FullscreenPreviewWrapper = lazy(async () => ({
  default: (await load('richText')).FullscreenPreviewWrapper,
}));

/** HTML that editors wrote, with its widgets; its pictures open in the full-screen gallery. */
export function RichContent({ content }: { content: string }) {
  return (
    <Suspense fallback={null}>
      <FullscreenPreviewWrapper>
        <RichText content={content} dir="auto" />
      </FullscreenPreviewWrapper>
    </Suspense>
  );
}
