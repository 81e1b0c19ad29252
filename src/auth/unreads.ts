import { createElement, type ReactElement, useEffect } from 'react';
import { type LinkDescription, LinksStore } from '@/api/links';
import { RestApiBase } from '@/api/service/rest-api-base';
import { Emitter } from '@/core/emitter';
import { timeSince } from '@/core/util/common';
import { sessionEvents } from './session/events';
import { refreshMenu } from './session/menu';
import type { RootMenu } from './session/types';

/** What the platform says of unread content, on menu items, channels, feeds and conversations. */
export interface UnreadMarker {
  id?: string;
  ref?: string;
  number?: number;
  /** There is more than `number`. */
  hasMore?: boolean;
  /** A ready text in place of the number. */
  label?: string;
  present?: boolean;
  /** "delete" marks the content as read. */
  links?: Record<string, LinkDescription>;
}

export const ACTIONS = { HAS_UNREADS_CHANGED: 'hasUnreadsChanged' } as const;

interface UnreadEvents {
  hasUnreadsChanged: [change: { oldValue?: string; newValue?: string }];
}

const POLL_INTERVAL = 5000;

const receipts = new RestApiBase({ pathPrefix: '/api/unreads' });

/** Knows how much the user has not read yet, and marks it as read. */
class UnreadCounters extends Emitter<UnreadEvents> {
  readonly ACTIONS = ACTIONS;
  #label?: string;
  #hasUnseenNotifications = false;
  #lastPollTime = 0;
  #pendingPoll?: number;

  /** A ready text, such as "9+". */
  getGlobalUnreadCount(): string | undefined {
    return this.#label;
  }

  getGlobalUnreadCountNumber(): number | undefined {
    const count = Number.parseInt(this.#label ?? '', 10);
    return Number.isNaN(count) ? undefined : count;
  }

  refreshGlobalUnreadCount(root: RootMenu): void {
    const oldValue = this.#label;
    const newValue = root.unreadMarker?.label;
    if (newValue === oldValue) return;
    this.#label = newValue;
    this.emit('hasUnreadsChanged', { oldValue, newValue });
  }

  hasUnseenNotifications(): boolean {
    return this.#hasUnseenNotifications;
  }

  toggleUnseenNotifications(hasUnseen: boolean): void {
    if (hasUnseen === this.#hasUnseenNotifications) return;
    this.#hasUnseenNotifications = hasUnseen;
    this.emit('hasUnreadsChanged', { oldValue: this.#label, newValue: this.#label });
  }

  discoveredUnreadMarker(marker: Pick<UnreadMarker, 'ref' | 'links'>): void {
    this.pollUnreads();
    LinksStore.addLinksFromEntity(marker);
  }

  /** Marks what a discovered marker stands for as read; answers whether that can be done. */
  markRead(ref?: string | null): boolean {
    const link = ref ? LinksStore.getLink(ref, 'delete') : undefined;
    link?.perform().done(() => this.pollUnreads());
    return link !== undefined;
  }

  markAsRead(marker?: UnreadMarker | null): void {
    LinksStore.performAction(marker, 'delete')?.done(() => this.pollUnreads());
  }

  async markPostAsRead(unreadId: string, installationId: string): Promise<void> {
    const body = { installationId, unreadId, type: 'markAsRead' };
    const reply = await receipts.post<{ count?: number } | null>({ endpoint: '/receipts', body });
    if (reply?.count) this.pollUnreads();
  }

  handleUnread(marker?: UnreadMarker | null): void {
    if (marker?.label && marker.ref) this.markRead(marker.ref);
  }

  /** Asks for the counts again, which come with the menu: at most once in five seconds. */
  pollUnreads(): void {
    if (this.#pendingPoll !== undefined) return;
    const delay = Math.max(0, POLL_INTERVAL - timeSince(this.#lastPollTime));
    this.#pendingPoll = window.setTimeout(async () => {
      // What is discovered first came with the menu that has just been loaded.
      if (this.#lastPollTime > 0) await refreshMenu();
      this.#lastPollTime = Date.now();
      this.#pendingPoll = undefined;
    }, delay);
  }
}

export const UnreadsMgr = new UnreadCounters();

sessionEvents.on('menuRefreshed', (root) => UnreadsMgr.refreshGlobalUnreadCount(root));

interface BubbleOptions {
  /** For entries below the top of the menu. */
  isBulletNode?: boolean;
}

/** The bubble with the count of a marker; nothing when there is nothing to count. */
export function UnreadBubble(marker?: UnreadMarker | null, options?: BubbleOptions): ReactElement | null {
  const attributes = bubbleAttributes(marker, options);
  return marker && attributes ? createElement(Bubble, { marker, attributes }) : null;
}

/** The attributes of a bubble's element. Style sheets write its `label`. */
export function bubbleAttributes(
  marker: UnreadMarker | null | undefined,
  { isBulletNode }: BubbleOptions = {},
): Record<string, string | undefined> | null {
  if (!marker?.number || marker.number < 0 || !marker.ref || marker.present !== true) return null;
  const { id, ref, number } = marker;
  return {
    className: isBulletNode ? 'unread-count bullet-unread' : 'unread-count',
    'data-testid': 'unread-bubble',
    'data-ref': ref,
    'data-value': String(number),
    id,
    label: countOf(marker),
  };
}

/** The count as people read it, such as "9+". */
export const countOf = ({ number, hasMore, label }: UnreadMarker): string =>
  label || `${number}${hasMore ? '+' : ''}`;

function Bubble({ marker, attributes }: { marker: UnreadMarker; attributes: object }) {
  useEffect(() => UnreadsMgr.discoveredUnreadMarker(marker), [marker]);
  return createElement('span', attributes);
}
