import { useMemo } from 'react';
import { PostReferrerMgr } from '@/core/referrer';
import { encodeHTML, sanitize } from '@/core/util/html';
import { cx } from '@/design/system/classes';
import { applyPersonalization } from '../../personalization';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';
import type { InfoboxContent } from '../markup/infobox';
import { IdeaIcon, InfoIcon, WarningIcon } from '../widgetIcons';

const CLASS = 'ui-commons__infobox-widget';
const ICONS = { info: InfoIcon, idea: IdeaIcon, warning: WarningIcon };

/** A box that stands out: an information, an idea or a warning. */
export function Infobox({ block, content, isInEditor }: ViewProps & { content: InfoboxContent }) {
  const { type, title, text } = parseAttributes(block, blockAttributes['infobox-block']);
  const kind = Object.hasOwn(ICONS, type) ? (type as keyof typeof ICONS) : 'info';
  const Icon = ICONS[kind];
  // The heading of older boxes is a text.
  const titleHtml = useFilled(title || (encodeHTML(content.title) ?? ''), isInEditor);
  const textHtml = useFilled(withLines(text || (content.text ?? '')), isInEditor);
  const Heading = block.getAttribute('widget-title') ? 'h3' : 'h2';
  if (!titleHtml && !textHtml && !isInEditor) return null;
  return (
    // The block's own attribute would show as a tooltip, placeholders and all.
    <div className={cx(CLASS, `${CLASS}--${kind}`)} title="">
      <div className={`${CLASS}__icon-${kind}`} data-testid={`info-box_icon_${kind}`}>
        <Icon width={24} height={24} />
      </div>
      <div className={`${CLASS}__texts`}>
        {titleHtml && (
          <Heading
            className={`${CLASS}__title`}
            data-testid="info-box-title"
            data-infobox-title=""
            // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned after its placeholders were filled
            dangerouslySetInnerHTML={{ __html: titleHtml }}
          />
        )}
        {textHtml && (
          <div
            className={`${CLASS}__content`}
            data-testid="info-box-content"
            data-infobox-content=""
            // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned after its placeholders were filled
            dangerouslySetInnerHTML={{ __html: textHtml }}
          />
        )}
      </div>
    </div>
  );
}

function useFilled(html: string, isInEditor: boolean): string {
  return useMemo(() => {
    if (isInEditor) return sanitize(html);
    const filled = applyPersonalization(html);
    return PostReferrerMgr.addUTMToInternalURLForHTMLContent(filled, { utm_medium: 'link' });
  }, [html, isInEditor]);
}

/** What was typed into the older form has lines instead of paragraphs. */
const withLines = (text: string): string =>
  /<(?:p|ul|ol|div|br)\b/i.test(text) ? text : text.trim().replace(/\r?\n/g, '<br>');
