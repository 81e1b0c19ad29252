import type { ReactElement } from 'react';
import { bubbleAttributes, countOf, UnreadBubble, type UnreadMarker, UnreadsMgr } from '@/auth/unreads';
import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import type { MenuLink } from './links';
import type { MenuItem } from './MenuItem';

/** What assistive technology reads for an entry with unread content. */
export function withUnreadText(title: string, marker: UnreadMarker): string {
  const form = marker.number === 1 ? 'singular' : 'plural';
  return `${title} ${i18n.get(`widget.chat.conversation.unread.${form}`, [countOf(marker)])}`;
}

/** The bubble of an item, if it has one. The link then names the count too: its attributes go on the anchor. */
export function renderUnreadMarker(item: MenuItem, link: MenuLink): ReactElement | null {
  const bubble = UnreadBubble(item.unreadMarker, { isBulletNode: !item.isTopLevelItem });
  if (bubble && item.unreadMarker) link.attrs['aria-label'] = withUnreadText(item.title, item.unreadMarker);
  return bubble;
}

/** The same bubble as an element, for menus that are built by hand. */
export function createUnreadBubble(
  marker?: UnreadMarker | null,
  options?: { isBulletNode?: boolean },
): HTMLElement | undefined {
  const attributes = bubbleAttributes(marker, options);
  if (!marker || !attributes) return undefined;
  UnreadsMgr.discoveredUnreadMarker(marker);
  const { className, ...others } = attributes;
  return DomUtil.createEl('span', className, null, others);
}

/** Marks what the bubble of an anchor counts as read. */
export function resetUnreadMarker(anchor: Element): void {
  const bubble = anchor.querySelector<HTMLElement>('.unread-count');
  if (bubble && UnreadsMgr.markRead(bubble.dataset.ref)) bubble.classList.add('marked');
}
