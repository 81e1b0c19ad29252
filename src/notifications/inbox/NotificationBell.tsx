/*
 * Draws a link to the inbox with a bubble for unseen entries, both for React headers and for menus
 * that are built by hand. The link has no click handler of its own: a listener on the document
 * catches the click and passes it to `open`, which marks the inbox as seen and then opens the
 * dropdown or goes to the page. The count comes from `useUnseenCount`, while the state of the
 * dropdown belongs to the parent.
 */
import { createRef, type RefObject, useEffect } from 'react';
import styled from 'styled-components';
import { type Platform, useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { renderInto } from '@/core/react/render';
import { tryReach } from '@/core/registry';
import { useLatest } from '@/design/shared/hooks';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system/classes';
import { headerSign } from '@/frame/header/headerSign';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { useUnseenCount } from '../inboxSignals';

interface NotificationBellProps {
  platform: Platform;
  isMobile: boolean;
  /** Phones have a page in place of the dropdown. */
  openDropdown?: (event: MouseEvent) => void;
  /** The dropdown is open. */
  isActive?: boolean;
  ref: RefObject<HTMLAnchorElement | null>;
}

/** The classes that the menus of native apps give their entries. */
const PLATFORM_CLASSES = { android: 'item menu-list', ios: 'item', web: undefined };

/** Leads to the inbox, and says how much in it is new. */
export function NotificationBell(props: NotificationBellProps) {
  const { platform, isMobile, openDropdown, isActive = false, ref } = props;
  const texts = useTexts();
  const { unseenCount, unseenLabel } = useUnseenCount();
  // At 0 this is undefined, which leaves out both the bubble and the `aria-description`.
  const badge = unseenCount > 0 ? unseenLabel : undefined;
  const open = useLatest((event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    // Nothing waits for this, and it is skipped where `tryReach` finds no store, so the inbox
    // opens either way.
    void tryReach('we.notificationsMgr')?.markAsSeen();
    if (openDropdown && !isMobile) openDropdown(event);
    else NavigationMgr.goTo('/notifications');
  });
  useEffect(() => {
    // Menus that are built by hand would follow the link themselves, before React hears of the click.
    const listen = (event: MouseEvent) => {
      if (ref.current?.contains(event.target as Node)) open.current(event);
    };
    // With `true` the listener runs in the capture phase, before the click gets down to the menu,
    // and `stopPropagation` in `open` ends its way there. The removal has to pass the same flag,
    // or the listener would stay.
    document.addEventListener('click', listen, true);
    return () => document.removeEventListener('click', listen, true);
  }, [ref, open]);
  return (
    <StyledBell
      ref={ref}
      className={cx('clickable notification-bell', PLATFORM_CLASSES[platform])}
      href="/notifications"
      role={isMobile ? 'link' : 'button'}
      tabIndex={0}
      aria-label={texts.get('settings.notifications.title')}
      aria-description={badge}
      aria-haspopup={isMobile ? 'false' : 'grid'}
      aria-expanded={isMobile ? undefined : isActive}
      data-menu-item-id="notifications"
      data-page-id="notifications"
    >
      <IconGlyph char="r" />
      {badge && (
        <span className="notifications__unseen-count" data-testid="notification-bubble">
          {badge}
        </span>
      )}
    </StyledBell>
  );
}

/** The bell for menus that are built by hand. */
export function renderNotificationBell(openDropdown?: () => void): HTMLElement {
  const place = document.createElement('span');
  const { platform, isMobile } = App;
  void renderInto(place, <NotificationBell ref={createRef()} {...{ platform, isMobile, openDropdown }} />);
  return place;
}

/**
 * One digit gets a round bubble: at 10px and a line height of 1.6, `1lh` is 16px, so 8px of
 * minimum width and twice 4px of padding make 16px, where padding adds to the width. Longer labels
 * stretch it.
 */
const StyledBell = styled.a`
  ${headerSign}
  color: inherit;

  .notifications__unseen-count {
    position: absolute;
    top: 3px;
    inset-inline-start: 21px;
    min-width: calc(1lh - 8px);
    padding: 0 4px;
    border-radius: 1lh;
    background: #d9380a;
    color: #fff;
    font-weight: 600;
    font-size: 10px;
    line-height: 1.6;
    text-align: center;
    unicode-bidi: plaintext;
  }
`;
