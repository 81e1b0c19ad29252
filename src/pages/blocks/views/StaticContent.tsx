import { useMemo } from 'react';
import { applyPersonalization } from '../../personalization';
import type { ViewProps } from '../kinds';
import { withLinkOrigins } from '../markup/content';
import { useLoadedImages } from './useLoadedImages';

const CLASS = 'ui-commons__static-content__content-wrapper';

/** A piece of free text, which may hold older widgets. */
export function StaticContent({ content, isInEditor, isLegacyWrapped }: ViewProps & { content: string }) {
  const html = useMemo(
    () => (isInEditor ? content : withLinkOrigins(isLegacyWrapped ? content : applyPersonalization(content))),
    [content, isInEditor, isLegacyWrapped],
  );
  const ref = useLoadedImages(html);
  return (
    <div
      ref={ref}
      className={CLASS}
      contentEditable={isInEditor || undefined}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: it stood on the page before
      dangerouslySetInnerHTML={{ __html: html }}
    />
  );
}
