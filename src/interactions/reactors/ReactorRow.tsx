/*
 * Draws one row of a list of people: a link with picture and name, or a plain row with a fixed
 * text when there is no user. A click on the link is taken over by the app's own navigation, which
 * gets the user into the cache first. The real `href` still makes it a link that the keyboard can
 * reach and the browser can copy or open elsewhere.
 */
import { type MouseEvent, memo } from 'react';
import styled, { css } from 'styled-components';
import type { User } from '@/auth/session/types';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { i18n } from '@/core/i18n';
import { name } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { UserRecordAvatar } from '@/design/shared/avatars';
import { colors } from '@/design/shared/theme';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { cacheMgr } from '@/news/model/cacheMgr';
import { ProfileHoverCard } from '@/people/profile/ProfileHoverCard';

/** The card of a person stands above the modal. */
const ABOVE_MODAL = 'z-[350]';

/** One person of a list, with the way to the profile. Nobody stands for a deleted account. */
export const ReactorRow = memo(function ReactorRow({ user }: { user?: User | null }) {
  const size = App.isMobile ? 32 : 28;
  if (!user) {
    return (
      <RowAsDiv data-testid="deleted-user-row">
        <span className="picture" aria-hidden="true">
          <UserRecordAvatar user={{}} size={size} />
        </span>
        <span className="name">{i18n.get('user.deleted')}</span>
      </RowAsDiv>
    );
  }
  const path = `/profile/${user.id}`;
  const openProfile = (event: MouseEvent) => {
    // Both calls come before the check below, so a click that is turned down there neither follows
    // the `href` nor reaches handlers further up.
    event.preventDefault();
    event.stopPropagation();
    if (!FocusMgr.isTriggerEvent(event)) return;
    // The page begins with the name.
    cacheMgr.saveUser(user);
    // Has to come after the save, or the page could open before the user is in the cache.
    NavigationMgr.goTo(path);
  };
  return (
    <RowAsLink href={path} data-testid={`user-row-${user.id}`} onClick={openProfile}>
      <ProfileHoverCard userId={user.id} className={ABOVE_MODAL}>
        <span className="picture" aria-hidden="true">
          <UserRecordAvatar user={user} size={size} />
        </span>
      </ProfileHoverCard>
      <ProfileHoverCard userId={user.id} className={ABOVE_MODAL}>
        <span className="name">{decodeHTML(name(user))}</span>
      </ProfileHoverCard>
    </RowAsLink>
  );
});

/**
 * Shared by the plain row and the link, so that deleted accounts line up with the others. The line
 * between rows relies on their being siblings: the first child of the parent goes without it.
 */
const row = css`
  display: flex;
  gap: 12px;
  align-items: center;
  padding: 8px 4px;
  color: ${colors.text};
  font-size: 14px;
  line-height: 28px;
  text-decoration: none;

  &:not(:first-child) {
    border-top: 1px solid ${colors.hairline};
  }

  .mobile & {
    padding-inline: 16px;
  }

  .picture {
    flex: none;
    line-height: 0;
  }

  .name {
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
`;

const RowAsDiv = styled.div`
  ${row}
`;

/**
 * Only the link answers to the mouse and shows a focus ring, since the plain row leads nowhere.
 */
const RowAsLink = styled.a`
  ${row}

  .mouse &:hover {
    background: ${colors.backgroundLevel1};
  }

  /* The list would cut the ring off. */
  &:focus-visible {
    outline-offset: -3px;
  }
`;
