/*
 * Draws the row of a user group that takes part in a conversation, along with what can be done to
 * it. The single possible action, removal, is described once and offered in a popover on the web
 * or in a sheet on mobile. Choosing it only reports the group through onRemove; the question and
 * the removal itself happen in the parent.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { useChatApi } from '../data/ChatApi';
import type { ChatParticipant, GroupParticipantRecord } from '../data/types';
import { getGroupTitle } from '../format/people';
import { ParticipantListItem } from '../parts/ParticipantListItem';
import { PopoverMenu, PopoverMenuItem } from '../parts/PopoverMenu';
import { ProfileRow } from '../parts/ProfileRow';
import { themeColor } from '../theme';
import { optionsButtonId, ParticipantOptionsSheet, ToggleMenuButtonStyled } from './participantMenu';

interface UserGroupParticipantProps {
  group: GroupParticipantRecord;
  /** Asks first. */
  onRemove: (group: ChatParticipant) => void;
}

/** A user group whose members take part. */
export function UserGroupParticipant({ group, onRemove }: UserGroupParticipantProps) {
  const texts = useTexts();
  const { preferredLocale } = useChatApi();
  // Matters on mobile only: a click on the row sets it to App.isMobile, so elsewhere it stays
  // false and the click has no effect.
  const [isSheetOpen, setIsSheetOpen] = useState(false);
  // May be empty. The row then shows the substitute name with an icon, while name, which always
  // goes through the fallback, serves the labels and the sheet.
  const title = getGroupTitle(group, preferredLocale);
  const name = title || texts.get('conversation.group.no-name');
  // Shared by the popover and the sheet, so both do the same. The id is marked as const to keep it
  // the literal 'remove' and not any string.
  const remove = { id: 'remove' as const, text: texts.get('remove'), run: () => onRemove(group) };
  // Rights come with the group's record and may be absent, which counts as not being allowed. With
  // ['REMOVE'] there is one entry; with none, the web shows no options button, while the sheet on
  // mobile still opens with just the profile.
  const entries = group.rights?.includes('REMOVE') ? [remove] : [];
  return (
    <>
      <ParticipantListItem
        avatar={group}
        title={
          title || (
            <>
              {name} <AttentionIcon name="attention" />
            </>
          )
        }
        ariaLabel={name}
        secondaryTitle={
          group.users
            ? texts.get('conversation.group.group-user-count', group.users.total)
            : texts.get('user-group')
        }
        onClick={() => setIsSheetOpen(App.isMobile)}
        rightButton={
          App.isWeb &&
          entries.length > 0 && (
            <PopoverMenu content={<PopoverMenuItem text={remove.text} onClick={remove.run} isDestructive />}>
              <ToggleMenuButtonStyled
                id={optionsButtonId(group)}
                data-testid={`options-${name}`}
                aria-label={texts.get('conversation.group.options')}
              >
                <IconGlyph name="more" />
              </ToggleMenuButtonStyled>
            </PopoverMenu>
          )
        }
      />
      {App.isMobile && (
        <ParticipantOptionsSheet
          isOpen={isSheetOpen}
          onClose={() => setIsSheetOpen(false)}
          profile={
            <ProfileRow
              name={name}
              avatar={group}
              isGroup
              secondaryTitle={texts.get('user-group')}
              onClick={() => {}}
            />
          }
          entries={entries}
        />
      )}
    </>
  );
}

/**
 * Paler than the title, as it only marks that the real name is missing.
 */
const AttentionIcon = styled(IconGlyph)`
  color: ${themeColor('textPlaceholder')};
`;
