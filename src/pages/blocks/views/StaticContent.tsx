import { useMemo } from 'react';
import { PostReferrerMgr } from '@/core/referrer';
import { parseInert } from '@/core/util/dom';
import { applyPersonalization } from '../../personalization';
import type { ViewProps } from '../kinds';
import { useLoadedImages } from './useLoadedImages';

const CLASS = 'ui-commons__static-content__content-wrapper';

/** A piece of free text, which may hold older widgets. */
export function StaticContent({ content, isInEditor, isLegacyWrapped }: ViewProps & { content: string }) {
  const html = useMemo(
    () => (isInEditor ? content : prepare(content, isLegacyWrapped)),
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

function prepare(content: string, isLegacyWrapped: boolean): string {
  const html = isLegacyWrapped ? content : applyPersonalization(content);
  // The links of an older widget say themselves where they stand.
  const isWidget = parseInert(content).querySelector('div')?.getAttribute('data-widget-type');
  return isWidget ? html : PostReferrerMgr.addUTMToInternalURLForHTMLContent(html, { utm_medium: 'link' });
}
