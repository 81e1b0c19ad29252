/*
 * Draws a block's link as a button whose colours and address come from the block's attributes and
 * whose label is the HTML handed in as content. The editor gets a span that leads nowhere and
 * keeps the label's placeholders, while readers get a link with them filled in.
 */
import { useMemo } from 'react';
import { PostReferrerMgr } from '@/core/referrer';
import { sanitizeURL } from '@/core/ui/links';
import { cx } from '@/design/system/classes';
import { applyPersonalization, fillText } from '../../personalization';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';

export function Button({ block, content, isInEditor }: ViewProps & { content: string }) {
  const settings = parseAttributes(block, blockAttributes['button-block']);
  const { link, openInMobileBrowser, backgroundColor, textColor } = settings;
  const label = useMemo(() => (isInEditor ? content : applyPersonalization(content)), [content, isInEditor]);
  const shared = {
    className: cx(
      'ui-commons__button-widget button-block-link',
      openInMobileBrowser && 'default-link-handling',
    ),
    style: { backgroundColor, color: textColor },
    dangerouslySetInnerHTML: { __html: label },
  };
  if (isInEditor) return <span {...shared} />;
  // Placeholders are filled before the parameter is added, and sanitizeURL comes last, so it
  // judges the address as the link will carry it.
  const address = PostReferrerMgr.addUTMToInternalURL(fillText(link), { utm_medium: 'link' });
  return <a {...shared} href={sanitizeURL(address)} target="_blank" rel="noopener noreferrer" />;
}
