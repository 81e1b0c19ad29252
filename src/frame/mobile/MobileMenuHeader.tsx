/*
 * Draws the top of the mobile menu: the profile link, a row of icon links and a button that opens
 * the search. The user is held in state and replaced when a profile field changes, so picture and
 * name follow without a reload. The icon links appear only with a user, while the profile link
 * depends on the app not being public; the two conditions are independent. Links share one click
 * handler that opens their target as an overlay.
 */
import { type MouseEvent, type ReactNode, useEffect, useState } from 'react';
import styled from 'styled-components';
import { isNotificationCenterAvailable } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { _getUserImageCharacters, name } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme/colors';
import { Avatar, BellIcon, PeopleIcon, SearchIcon, SettingsIcon } from '@/design/system';
import { useUnseenCount } from '@/notifications/inboxSignals';
import { routeMenuClick } from '../menu/clicks';
import { openMobileSearch } from './openMobileSearch';

/** Who is signed in, what is theirs, and the search. */
export function MobileMenuHeader() {
  const texts = useTexts();
  const [user, setUser] = useState(AuthMgr.getUser());
  // The setter itself is the listener, so what the event carries becomes the new user. AuthMgr.on
  // returns the function that unsubscribes, which serves as the cleanup.
  useEffect(() => AuthMgr.on('userSystemProfileFieldChanged', setUser), []);
  // The title of the app is passed as the value to fill into the placeholder text.
  const placeholder = texts.get('search.placeholder', texts.get('app.title'));
  return (
    <StyledHeader className="mobile-menu-header" aria-label={texts.get('menu.personal')}>
      <div className="personal">
        {!App.isPublic && (
          <a className="profile" href={`/profile/${user?.id ?? ''}`} onClick={openAsOverlay}>
            <Avatar size="32" src={user?.profile?.avatar?.thumb?.url} alt="">
              {_getUserImageCharacters(user)}
            </Avatar>
            <span>{decodeHTML(name(user, ''))}</span>
          </a>
        )}
        {user && <PersonalLinks />}
      </div>
      <button type="button" className="search" onClick={openMobileSearch}>
        <SearchIcon />
        {placeholder}
      </button>
    </StyledHeader>
  );
}

/**
 * A component of its own, so that the hook for the unseen count runs only while a user is there.
 * Groups and notifications depend on further checks. The settings link gets an empty badge when an
 * update is available, and the notifications link gets a badge only above zero.
 */
function PersonalLinks() {
  const texts = useTexts();
  const { unseenCount, unseenLabel } = useUnseenCount();
  return (
    <ul>
      <MobileMenuHeaderLink href="/bookmarks" ariaLabel={texts.get('menu.bookmarks')}>
        <IconGlyph name="star" />
      </MobileMenuHeaderLink>
      {AuthMgr.hasGroups() && (
        <MobileMenuHeaderLink
          href={FlagMgr.has('MODERN_MY_GROUPS') ? '/mygroups' : '/settings/groups'}
          ariaLabel={texts.get('settings.groups.manage')}
        >
          <PeopleIcon />
        </MobileMenuHeaderLink>
      )}
      <MobileMenuHeaderLink
        href="/settings"
        ariaLabel={texts.get('menu.settings')}
        badge={AuthMgr.isUpdateAvailable() ? '' : undefined}
      >
        <SettingsIcon />
      </MobileMenuHeaderLink>
      {isNotificationCenterAvailable() && (
        <MobileMenuHeaderLink
          href="/notifications"
          ariaLabel={texts.get('settings.notifications.title')}
          badge={unseenCount > 0 ? unseenLabel : undefined}
        >
          <BellIcon />
        </MobileMenuHeaderLink>
      )}
    </ul>
  );
}

interface MobileMenuHeaderLinkProps {
  href: string;
  ariaLabel: string;
  /** An empty one is a mere dot. */
  badge?: string;
  children: ReactNode;
}

/**
 * The badge has three states. Undefined draws nothing, an empty string draws a dot without
 * changing the spoken label, and a text appears in both: the label "Notifications" with the badge
 * "3" is read as "Notifications (3)". The count has to be in the label because aria-label replaces
 * the content of the link.
 */
function MobileMenuHeaderLink({ href, ariaLabel, badge, children }: MobileMenuHeaderLinkProps) {
  // Compared with undefined, since a test for truthiness would lose the empty badge and with it
  // the dot.
  const hasBadge = badge !== undefined;
  return (
    <li>
      <a
        href={href}
        className={hasBadge ? 'notification-bell' : undefined}
        aria-label={badge ? `${ariaLabel} (${badge})` : ariaLabel}
        onClick={openAsOverlay}
      >
        {children}
        {hasBadge && <span className="notifications__unseen-count">{badge}</span>}
      </a>
    </li>
  );
}

const openAsOverlay = (event: MouseEvent) => void routeMenuClick(event, { forceOverlay: true });

/**
 * The negative end margin lets the last link, 44px wide, reach 12px into the side padding of 16px.
 * In the badge 1lh is 10px × 1.6 = 16px, so a short count sits in a circle and a longer one widens
 * it to a pill. The :empty rule makes the dot of 10px and applies only while the span holds
 * nothing at all, not even a space.
 */
const StyledHeader = styled.nav`
  padding: calc(8px + var(--custom-safe-area-inset-top, 0px)) 16px 12px;
  background: ${colors.backgroundPrimary};

  .personal {
    display: flex;
    align-items: center;
    justify-content: space-between;
  }

  .profile {
    display: flex;
    gap: 12px;
    align-items: center;
    min-width: 0;
    min-height: 48px;
    color: ${colors.textPrimary};
    font-weight: 600;
    font-size: 16px;
    text-decoration: none;

    span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  }

  ul {
    display: flex;
    flex: none;
    margin: 0;
    margin-inline-end: -12px;
    padding: 0;
    list-style: none;
  }

  li a {
    position: relative;
    display: flex;
    align-items: center;
    justify-content: center;
    width: 44px;
    height: 48px;
    color: ${colors.textSecondary};
    font-size: 22px;
    text-decoration: none;
  }

  .notifications__unseen-count {
    position: absolute;
    top: 8px;
    inset-inline-start: calc(50% + 2px);
    box-sizing: border-box;
    min-width: 1lh;
    height: 1lh;
    padding: 0 4px;
    border-radius: 1lh;
    background: ${colors.red};
    color: ${colors.textLight};
    font-weight: 600;
    font-size: 10px;
    line-height: 1.6;
    text-align: center;

    &:empty {
      min-width: 10px;
      height: 10px;
      padding: 0;
    }
  }

  .search {
    display: flex;
    gap: 12px;
    align-items: center;
    width: 100%;
    height: 48px;
    margin-top: 8px;
    padding: 0 16px;
    border: 0;
    border-radius: 8px;
    background: ${colors.backgroundSecondary};
    color: ${colors.textSecondary};
    font-size: 16px;
    text-align: start;
    cursor: pointer;
  }
`;
