/*
 * Draws one quick link as an anchor and leaves the choice of active link and the click to the
 * caller. The picture is the logo if there is one, then the icon, then the initial of the title.
 */
import type { MouseEventHandler, ReactNode } from 'react';
import { UnreadBubble } from '@/auth/unreads';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx, Tooltip } from '@/design/system';
import { IconLogo, StyledBadgedIcon, TitleInitial } from '../desktop/badgedIcon';
import { getQuicklinkLink } from '../menu/links';
import { logoAddress } from '../menu/MenuItem';
import { withUnreadText } from '../menu/unread';
import { getQuicklinkTitle, type QuicklinkRecord } from './quicklinks';

interface QuicklinkAnchorProps {
  quicklink: QuicklinkRecord;
  isActive: boolean;
  /** Marks the active link for the style sheets. */
  activeClassName: string;
  badgeTop?: number;
  onClick: MouseEventHandler;
  children?: ReactNode;
}

/** A quick link of the header or of the phone's bar: its icon with the unread bubble, and what the caller adds. */
export function QuicklinkAnchor(props: QuicklinkAnchorProps) {
  const { quicklink, isActive, activeClassName, badgeTop, onClick, children } = props;
  const { icon, unreadMarker } = quicklink;
  // The anchor spreads `attrs` first, so the properties written after it, such as `rel` and
  // `onClick`, win over equal names in it.
  const { type, attrs } = getQuicklinkLink(quicklink);
  // Called as a function, not drawn as an element, because its result also decides the class names
  // and the label.
  const bubble = UnreadBubble(unreadMarker);
  const title = getQuicklinkTitle(quicklink);
  const logo = logoAddress(quicklink.logo ?? undefined);
  // Children bring the glyph even without an icon character, so the initial appears only when
  // logo, icon and children are all absent.
  const glyph = icon || children ? <IconGlyph char={icon} style={{ fontSize: 16 }} /> : null;
  const anchor = (
    <a
      {...attrs}
      href={attrs.href}
      rel="noopener noreferrer"
      className={cx(...type, isActive && activeClassName, bubble && 'with-unread-count')}
      aria-label={bubble && unreadMarker ? withUnreadText(title, unreadMarker) : title}
      aria-current={isActive ? 'page' : undefined}
      onClick={onClick}
    >
      <StyledBadgedIcon className={cx(bubble && 'has-unread-marker')} data-testid="icon" $top={badgeTop}>
        {logo ? <IconLogo logo={logo} /> : (glyph ?? <TitleInitial title={title} />)}
        {bubble}
      </StyledBadgedIcon>
      {children}
    </a>
  );
  // With children the anchor goes out bare; otherwise the tooltip shows the title that the icon
  // alone does not.
  if (children) return anchor;
  return (
    <Tooltip content={title} placement="bottom">
      {anchor}
    </Tooltip>
  );
}
