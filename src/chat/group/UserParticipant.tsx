/*
 * Renders one person's row in a group's participant list, together with the actions that may be
 * taken on them. useEntries works out those actions from the person's rights and the admin state
 * of the conversation, and the same entries then feed one of two surfaces: a menu at the end of
 * the row in browsers, or a sheet opened by tapping the row elsewhere. That is why a click on the
 * row leads to the profile only in browsers; the sheet offers the profile as a row of its own.
 * Removal is handed to the parent, while granting and revoking call the group administration
 * directly.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { styleMixins } from '@/design/shared/styleMixins';
import { ActionMenu, ActionMenuContent, ActionMenuItem, ActionMenuTrigger } from '@/design/system';
import { useGroupAdministration } from '../actions/groupAdministration';
import { useChatApi } from '../data/ChatApi';
import type { ChatParticipant, Conversation, UserParticipantRecord } from '../data/types';
import { getDisplayName, getWorkplace } from '../format/people';
import { ParticipantListItem } from '../parts/ParticipantListItem';
import { ProfileRow } from '../parts/ProfileRow';
import { themeColor } from '../theme';
import { getParticipantActions } from './participantActions';
import {
  optionsButtonId,
  type ParticipantEntry,
  ParticipantOptionsSheet,
  ToggleMenuButtonStyled,
} from './participantMenu';

interface UserParticipantProps {
  conversation: Conversation;
  user: UserParticipantRecord;
  /** It is the person signed in. */
  isCurrentUser?: boolean;
  /** Takes part as a member of a user group. */
  isAddedViaGroup?: boolean;
  /** Asks first. */
  onRemove: (user: ChatParticipant) => void;
}

/** A colleague in a group, with what admins can do about them. */
export function UserParticipant(props: UserParticipantProps) {
  const { conversation, user, isCurrentUser, isAddedViaGroup } = props;
  const texts = useTexts();
  const { onOpenProfile } = useChatApi();
  const { isParticipantAdmin } = useGroupAdministration(conversation);
  const entries = useEntries(props);
  // Concerns the sheet alone: in browsers it stays false, because the row's click opens the
  // profile there.
  const [isSheetOpen, setIsSheetOpen] = useState(false);
  const name = getDisplayName(user, texts);
  // Each label is also a React key and a part of the row's accessible name, so the texts have to
  // differ from one another. An admin who came through a user group gets both, in this order.
  const labels: string[] = [];
  if (isParticipantAdmin(user)) labels.push(`(${texts.get('user.admin-label')})`);
  if (isAddedViaGroup) labels.push(`(${texts.get('user.added-via-user-group')})`);
  const openProfile = () => onOpenProfile(user.id);
  return (
    <>
      <ParticipantListItem
        avatar={user}
        title={
          <TitleContainer>
            <EllipsisOverflow dir="auto">{name}</EllipsisOverflow>
            {labels.map((label) => (
              <AdminSpan key={label}>{label}</AdminSpan>
            ))}
          </TitleContainer>
        }
        ariaLabel={[name, ...labels].join(' ')}
        secondaryTitle={getWorkplace(user)}
        isCurrentUser={isCurrentUser}
        onClick={App.isWeb ? openProfile : () => setIsSheetOpen(true)}
        rightButton={App.isWeb && <OptionsMenu {...{ user, name, entries, openProfile }} />}
      />
      {!App.isWeb && (
        <ParticipantOptionsSheet
          isOpen={isSheetOpen}
          onClose={() => setIsSheetOpen(false)}
          profile={<ProfileRow name={name} avatar={user} onClick={openProfile} />}
          entries={entries}
        />
      )}
    </>
  );
}

/**
 * Turns the ids chosen by getParticipantActions into entries with a text and a handler. For an
 * admin looking at someone with DEMOTE and REMOVE, the result is revoke, then remove. A missing
 * isCurrentUser counts as someone else.
 */
function useEntries({ conversation, user, isCurrentUser = false, onRemove }: UserParticipantProps) {
  const texts = useTexts();
  const { isLoggedInUserAdmin, isUserLoneAdmin, ...group } = useGroupAdministration(conversation);
  // May be undefined, which counts as no rights: nothing can then be done to others. One's own row
  // does not depend on them.
  const { rights } = user;
  // Failures are reported where the requests are made.
  const ignore = () => {};
  // The keys have to match ParticipantAction, since the ids index this object below. The order
  // here has no effect on the menus.
  const entries = {
    grant: { text: texts.get('user.make-admin'), run: () => void group.grantAdminRights(user).catch(ignore) },
    revoke: {
      text: texts.get('user.remove-as-admin'),
      // Serves for stepping down as well: an admin finds it on their own row, unless they are the
      // only one.
      run: () => void group.revokeAdminRights(user).catch(ignore),
    },
    remove: { text: texts.get('remove'), run: () => onRemove(user) },
  };
  return getParticipantActions({ rights, isCurrentUser, isLoggedInUserAdmin, isUserLoneAdmin }).map((id) => ({
    id,
    ...entries[id],
  }));
}

interface OptionsMenuProps {
  user: UserParticipantRecord;
  name: string;
  entries: ParticipantEntry[];
  openProfile: () => void;
}

/**
 * The profile item does not depend on the entries, so the menu has something to offer even when
 * nothing may be changed. Spaces in the name become hyphens in the test id: "New Colleague" gives
 * "options-New-Colleague".
 */
function OptionsMenu({ user, name, entries, openProfile }: OptionsMenuProps) {
  const texts = useTexts();
  return (
    <ActionMenu placement="bottom-end">
      <ActionMenuTrigger>
        <ToggleMenuButtonStyled
          id={optionsButtonId(user)}
          data-testid={`options-${name.replaceAll(' ', '-')}`}
          aria-label={texts.get('conversation.options-menu-for', name)}
          aria-haspopup="true"
        >
          <IconGlyph name="more" />
        </ToggleMenuButtonStyled>
      </ActionMenuTrigger>
      <ActionMenuContent>
        <ActionMenuItem onClick={openProfile}>{texts.get('conversation.profile.view')}</ActionMenuItem>
        {entries.map(({ id, text, run }) => (
          <ActionMenuItem
            key={id}
            aria-label={text}
            variant={id === 'remove' ? 'critical' : 'default'}
            onClick={run}
          >
            {text}
          </ActionMenuItem>
        ))}
      </ActionMenuContent>
    </ActionMenu>
  );
}

const TitleContainer = styled.span`
  display: flex;
  gap: 6px;
`;

/**
 * May shrink below the width of its text, so that a long name is cut off instead of pushing the
 * labels out of the row.
 */
const EllipsisOverflow = styled.span`
  min-width: 0;
  ${styleMixins.ellipsis}
`;

/**
 * Gives way in a narrow row too, but keeps 40px, so that a label does not vanish beside a long
 * name.
 */
const AdminSpan = styled.span`
  flex: 0 1 auto;
  min-width: 40px;
  color: ${themeColor('textTertiary')};
  font-weight: 400;
  ${styleMixins.ellipsis}
`;
