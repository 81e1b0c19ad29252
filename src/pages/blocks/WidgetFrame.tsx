/*
 * Draws what surrounds a widget: its title, the editor's menu and the card that holds the content.
 * The settings are read from the block element at each render, while the widget's kind says
 * whether a card is the default, whether the title is hidden and whether the card takes a colour.
 * The title stands above the card, or inside it in the reskinned look.
 */
import { type ReactNode, useMemo } from 'react';
import { isKivGlobalReskin } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { sanitizeURL } from '@/core/ui/links';
import { sanitize } from '@/core/util/html';
import { cx } from '@/design/system/classes';
import { applyPersonalization, fillText } from '../personalization';
import { BlockMenu } from './BlockMenu';
import type { BlockKind, ViewProps } from './kinds';
import { readWidgetSettings } from './widgetRules';

interface WidgetFrameProps extends ViewProps {
  kind: BlockKind;
  children: ReactNode;
}

/** The title and the card around a widget; an older widget around it has both already. */
export function WidgetFrame({ block, kind, isInEditor, isLegacyWrapped, children }: WidgetFrameProps) {
  const { titleLink, isOnCard, ...settings } = readWidgetSettings(block, kind.isOnCard ?? false);
  const widgetTitle = kind.hidesTitle?.(block) ? '' : settings.widgetTitle;
  const hasCard = isOnCard && !isLegacyWrapped;
  // The attribute counts only on a card whose kind takes a colour; otherwise the empty text leaves
  // the background unset.
  const colour = (hasCard && kind.coloursCard && block.getAttribute('background-color')) || '';
  const heading = widgetTitle && !isLegacyWrapped && (
    <Title title={widgetTitle} link={titleLink} isInEditor={isInEditor} />
  );
  const isReskinned = isKivGlobalReskin();
  return (
    <>
      {!isReskinned && heading}
      {isInEditor && !isLegacyWrapped && !App.isMobile && (
        <BlockMenu block={block} defaultOnCard={kind.isOnCard ?? false} />
      )}
      <div
        className={cx(
          'widget-card',
          hasCard && 'on-card',
          isReskinned && colour && colour !== '#ffffff' && 'no-shadow-border',
        )}
        style={{ backgroundColor: colour }}
      >
        {isReskinned && heading}
        {children}
      </div>
    </>
  );
}

function Title({ title, link, isInEditor }: { title: string; link: string; isInEditor: boolean }) {
  // It comes from an attribute, where nobody has looked for markup.
  const html = useMemo(() => {
    // The markup is cleaned before the placeholders are filled. In an editor they stay as they are
    // written.
    const text = sanitize(title, 'flat');
    return { __html: isInEditor ? text : applyPersonalization(text) };
  }, [title, isInEditor]);
  // In an editor the title is never a link. Elsewhere the link's placeholders are filled first, so
  // that sanitizeURL judges the finished address and not a text that filling still changes.
  return (
    <h2 className="content-widget-title">
      {link && !isInEditor ? (
        <a
          href={sanitizeURL(fillText(link))}
          target="_blank"
          rel="noreferrer noopener"
          // biome-ignore lint/security/noDangerouslySetInnerHtml: plain text in which the placeholders are filled
          dangerouslySetInnerHTML={html}
        />
      ) : (
        // biome-ignore lint/security/noDangerouslySetInnerHtml: plain text in which the placeholders are filled
        <span dangerouslySetInnerHTML={html} />
      )}
    </h2>
  );
}
