/*
 * Shows the user's menu on the desktop: profile, administration, a list of personal pages and
 * signing out. useUserMenuInfo reads the session and keeps that data current; DesktopUserMenu
 * receives it as a prop and decides from it which entries appear. The entries, apart from the
 * administration link, run through UserMenuEntry, which treats mouse and keyboard alike and hands
 * the event to the entry's own action. Actions that navigate or sign out close the menu first.
 */
import { type ReactNode, type SyntheticEvent, useEffect, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { LOGOUT_REASON } from '@/auth/session/types';
import { signOut } from '@/auth/signOut';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { FocusMgr } from '@/core/focus';
import { isInterfaceRtl } from '@/core/i18n';
import { defaultOnError } from '@/core/ui/forms';
import { parseInternalLink } from '@/core/ui/links';
import { name } from '@/core/ui/people';
import { decodeHTML, plainText } from '@/core/util/html';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { type GlyphName, IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system';
import { useTeamsAppKind } from '@/integrations/embedding/useTeamsAppKind';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { TolvaneLinkHelper } from './TolvaneLinkHelper';

interface UserMenuInfo {
  id: string;
  name: string;
  credentialsText: string;
  accessAdmin: boolean;
  hasGroups: boolean;
}

/**
 * A snapshot of the session. User name and mail address stand on a line each, and a missing one
 * leaves no empty line.
 */
function getUserMenuInfo(): UserMenuInfo {
  return {
    id: AuthMgr.getUserId() ?? '',
    name: decodeHTML(name(AuthMgr.getUser())),
    credentialsText: [AuthMgr.getUserName(), AuthMgr.getPrimaryEmailAddress()].filter(Boolean).join('\n'),
    accessAdmin: AuthMgr.hasRight('ACCESS_ADMIN'),
    hasGroups: AuthMgr.hasGroups(),
  };
}

/** Follows the session. */
export function useUserMenuInfo(): UserMenuInfo {
  // The function itself is passed, so React calls it for the first render only.
  const [info, setInfo] = useState(getUserMenuInfo);
  useEffect(() => {
    const refresh = () => setInfo(getUserMenuInfo());
    const events = ['rightsChanged', 'menuChanged', 'userInfoChanged'] as const;
    // Each subscription returns the function that ends it, and the cleanup has to call all of
    // them, or the session would go on updating a menu that is gone.
    const ends = events.map((event) => AuthMgr.on(event, refresh));
    return () => {
      for (const end of ends) end();
    };
  }, []);
  return info;
}

interface MenuEntryProps {
  id: string;
  text?: string;
  glyph?: GlyphName;
  className?: string;
  href?: string;
  title?: string;
  onAction: (event: SyntheticEvent) => void;
  children?: ReactNode;
}

interface DesktopUserMenuProps {
  info: UserMenuInfo;
  menuOpen: boolean;
  close: () => void;
}

export function DesktopUserMenu({ info, menuOpen, close }: DesktopUserMenuProps) {
  const texts = useTexts();
  const text = (key: string) => plainText(texts.get(key));
  const openTeamsSettings = useTeamsAppKind().getSettingsHandler();
  // Gives an entry both its address and its action, to be spread into it. The action navigates
  // within the app; a path that parseInternalLink cannot turn into a target is passed on as it is.
  const goTo = (path: string) => ({
    href: path,
    onAction: () => {
      close();
      NavigationMgr.goTo(parseInternalLink(null, path) ?? path);
    },
  });
  const groups = FlagMgr.has('MODERN_MY_GROUPS') ? '/mygroups' : '/settings/groups';
  // Entries keep this order. The flag isShown is taken off before the rest is spread into
  // UserMenuEntry, which would otherwise pass it on to the link element.
  const items: Array<Omit<MenuEntryProps, 'className'> & { isShown: boolean }> = [
    { id: 'bookmarks', glyph: 'star', text: text('menu.bookmarks'), ...goTo('/bookmarks'), isShown: true },
    {
      id: 'groups',
      glyph: 'group',
      text: text('settings.groups.manage'),
      ...goTo(groups),
      isShown: info.hasGroups,
    },
    {
      id: 'corvantel-connect-app-settings',
      glyph: 'settings2',
      text: text('menu.settings-teams'),
      // The entry shows only if there is a handler, so the optional call merely satisfies the
      // type. Unlike the entries made by goTo, it does not close the menu here.
      onAction: () => openTeamsSettings?.(),
      isShown: openTeamsSettings !== undefined,
    },
    { id: 'settings', glyph: 'settings2', text: text('menu.settings'), ...goTo('/settings'), isShown: true },
  ];
  // Serves both as the address of the administration and as the last part of its text key, so
  // every prefix needs a text of its own.
  const prefix = TolvaneLinkHelper.getPrefix();
  return (
    <div
      className={cx('menu-list', menuOpen && 'open', isInterfaceRtl() && 'interface-direction-rtl')}
      role="menu"
      aria-label={text('menu.dropdown')}
    >
      <div className="user-profile">
        <UserMenuEntry
          id="profile"
          className="item-profile"
          title={text('menu.profile')}
          {...goTo(`/profile/${info.id}`)}
        >
          <strong className="name">{info.name}</strong>
          <small className="credentials">{info.credentialsText}</small>
        </UserMenuEntry>
      </div>
      <ul className="list" role="none">
        {info.accessAdmin && (
          <li role="none">
            <a
              className="item"
              role="menuitem"
              tabIndex={0}
              data-menu-item-id="admin"
              data-page-id="admin"
              href={`/${prefix}`}
              target="_blank"
              rel="noreferrer"
              onClick={close}
            >
              <IconGlyph name="desktop" /> {text(`menu.${prefix}`)}
            </a>
          </li>
        )}
        {items
          .filter(({ isShown }) => isShown)
          .map(({ isShown, ...item }) => (
            <li key={item.id} role="none">
              <UserMenuEntry {...item} />
            </li>
          ))}
      </ul>
      <SignOut text={text('menu.logout')} close={close} />
    </div>
  );
}

function SignOut({ text, close }: { text: string; close: () => void }) {
  const [isSigningOut, setIsSigningOut] = useState(false);
  const leave = (event: SyntheticEvent) => {
    // Handlers further up do not get to see the event that signs out.
    event.stopPropagation();
    close();
    // Reset only after a failure. When signing out succeeds, the loader stays until the menu
    // disappears.
    setIsSigningOut(true);
    signOut(LOGOUT_REASON.LOGOUT_PAGE_CLICKED).catch((error) => {
      setIsSigningOut(false);
      // On a shared computer nobody may leave in the belief to be signed out.
      defaultOnError(error);
    });
  };
  return (
    <div className="logout-link">
      <UserMenuEntry id="logout" glyph="logout" text={text} onAction={leave}>
        {isSigningOut && <LoaderComponent />}
      </UserMenuEntry>
    </div>
  );
}

/**
 * The remaining attributes are the address and the title. Entries without an address, such as the
 * one for signing out, are not reachable by keyboard on their own, hence the tabIndex and the key
 * handler.
 */
function UserMenuEntry({ id, text, glyph, className, onAction, children, ...attributes }: MenuEntryProps) {
  const act = (event: SyntheticEvent) => {
    // What FocusMgr does not take for a trigger passes untouched, with its default action intact.
    // For a trigger the browser must not follow the link as well, since the action does the
    // navigating.
    if (!FocusMgr.isTriggerEvent(event)) return;
    event.preventDefault();
    onAction(event);
  };
  return (
    <a
      className={cx('item', className)}
      role="menuitem"
      tabIndex={0}
      data-menu-item-id={id}
      data-page-id={id}
      aria-label={text}
      {...attributes}
      // biome-ignore lint/a11y/useValidAnchor: most of them are links
      onClick={act}
      // The header keeps "keydown" to itself.
      onKeyPress={act}
    >
      {glyph && <IconGlyph name={glyph} />} {text}
      {children}
    </a>
  );
}
