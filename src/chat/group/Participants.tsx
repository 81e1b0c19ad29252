/*
 * Lists who takes part in a group, with the current user first, and asks before somebody is
 * removed. Participants loads the list and remembers whom a row wants removed; that alone opens
 * the dialog, which does the removal. The rows therefore never remove anybody themselves, they
 * only call onRemove. When the dialog closes, keyboard focus is put back on an element that can be
 * expected to exist.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import styled from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { LongList } from '@/design/shared/LongList';
import { useGroupAdministration } from '../actions/groupAdministration';
import { useChatApi } from '../data/ChatApi';
import { participantsQuery } from '../data/queries';
import type { ChatParticipant, ChatUser, Conversation, UserParticipantRecord } from '../data/types';
import { getFirstName, getUserGroupName, isUserEntity } from '../format/people';
import { ChatConfirmDialog } from '../parts/ChatConfirmDialog';
import { ChatElementIds, focusElementById } from '../parts/focus';
import { ParticipantListItem } from '../parts/ParticipantListItem';
import { CenteredSpinner } from '../parts/states';
import { themeColor } from '../theme';
import { optionsButtonId } from './participantMenu';
import { SectionTitle } from './SectionTitle';
import { UserGroupParticipant } from './UserGroupParticipant';
import { UserParticipant } from './UserParticipant';

interface ParticipantsProps {
  conversation: Conversation;
  onShowAddParticipantMenu: () => void;
}

/** Everybody in a group; its admins add and remove them and share their rights with them. */
export function Participants({ conversation, onShowAddParticipantMenu }: ParticipantsProps) {
  const texts = useTexts();
  const chatApi = useChatApi();
  // Until the first answer arrives participants is undefined, so the heading counts 0 and the
  // spinner stands in for the list. Later refetches leave isPending false and keep the list on
  // screen.
  const { data: participants, isPending } = useQuery(participantsQuery(chatApi, conversation.id));
  // Holds whom the question is about; undefined means that none is being asked.
  const [removed, setRemoved] = useState<ChatParticipant>();
  return (
    <>
      <SectionTitle>
        {texts.get('conversation.group.participants')} ({participants?.length ?? 0})
      </SectionTitle>
      {isPending && <CenteredSpinner />}
      {participants && (
        <ParticipantsList
          {...{ conversation, participants, onShowAddParticipantMenu }}
          onRemove={setRemoved}
        />
      )}
      {removed && (
        <RemovalDialog
          conversation={conversation}
          participant={removed}
          onClose={(isDone) => {
            // Only the next render sees this change. In this function removed is still the
            // participant, which the id below relies on.
            setRemoved(undefined);
            // After a removal the row and its options button are going away, so focus moves to the
            // button for adding. When the question is cancelled on the web, it returns to the
            // options button that led there. Outside the web the button for adding is used in both
            // cases. The timer lets the dialog disappear before focus moves.
            const next =
              isDone || !App.isWeb ? ChatElementIds.addParticipantsButton : optionsButtonId(removed);
            // Whoever removes several of a long list goes on where they are.
            setTimeout(() => focusElementById(next, { preventScroll: true }));
          }}
        />
      )}
    </>
  );
}

/**
 * LongList gets this as the height of a row, so it has to be changed together with the real height
 * of the rows.
 */
const ROW_HEIGHT = 56;

interface ParticipantsListProps extends ParticipantsProps {
  participants: ChatParticipant[];
  onRemove: (participant: ChatParticipant) => void;
}

function ParticipantsList(props: ParticipantsListProps) {
  const { conversation, participants, onShowAddParticipantMenu, onRemove } = props;
  const { userId } = useChatApi();
  const { isLoggedInUserAdmin } = useGroupAdministration(conversation);
  // The current user is taken out of the list and shown on top, not twice. With entries A, B and C
  // and B signed in, own is B and others are A and C. If B is missing from the entries, own is
  // undefined and others are all of them.
  const own = participants.find(({ id }) => id === userId);
  const others = participants.filter(({ id }) => id !== userId);
  // Without an entry of their own, the current user is shown from the session's data, and
  // isAddedViaGroup tells the row so. If there is no session user either, the row is left out.
  const user = own && isUserEntity(own) ? own : sessionUser();
  return (
    <ListStyled>
      {isLoggedInUserAdmin && <AddParticipantsButton onShowAddParticipantMenu={onShowAddParticipantMenu} />}
      {user && (
        <div role="presentation">
          <UserParticipant {...{ conversation, user, onRemove }} isCurrentUser isAddedViaGroup={!own} />
        </div>
      )}
      <PeopleStyled role="presentation">
        <LongList entries={others} rowHeight={ROW_HEIGHT} role="listitem">
          {(participant) =>
            isUserEntity(participant) ? (
              <UserParticipant {...{ conversation, onRemove }} user={participant} />
            ) : (
              <UserGroupParticipant group={participant} onRemove={onRemove} />
            )
          }
        </LongList>
      </PeopleStyled>
    </ListStyled>
  );
}

/** Whoever takes part through a user group is no entry of the list. */
function sessionUser(): UserParticipantRecord | undefined {
  // The entityType is written after the spread, so it wins over a field of that name in the
  // session's user. The cast means that the compiler does not check whether the other fields fit a
  // participant.
  const user = AuthMgr.getUser();
  return user ? ({ ...user, entityType: 'user' } as ChatUser) : undefined;
}

/**
 * Its id is the target of focus after a removal, so the two have to stay in step.
 */
function AddParticipantsButton({
  onShowAddParticipantMenu,
}: Pick<ParticipantsProps, 'onShowAddParticipantMenu'>) {
  const text = useTexts().get('conversation.group.add.participants');
  return (
    <div role="presentation">
      <ParticipantListItem
        id={ChatElementIds.addParticipantsButton}
        avatar="add"
        title={text}
        ariaLabel={text}
        onClick={onShowAddParticipantMenu}
        rightButton={<ArrowStyled name="rightArrow" onClick={onShowAddParticipantMenu} />}
      />
    </div>
  );
}

interface RemovalDialogProps {
  conversation: Conversation;
  participant: ChatParticipant;
  /**
   * True when the removal was carried out, false when the question was dismissed; the caller
   * chooses the next focus by it.
   */
  onClose: (isDone: boolean) => void;
}

function RemovalDialog({ conversation, participant, onClose }: RemovalDialogProps) {
  const texts = useTexts();
  const { removeParticipant } = useGroupAdministration(conversation);
  // TypeScript narrows participant through this constant, so each branch below gets the right
  // type. That works only as long as participant is not reassigned.
  const isUser = isUserEntity(participant);
  const name = isUser ? getFirstName(participant, texts) : getUserGroupName(participant, texts);
  return (
    <ChatConfirmDialog
      isShown
      title={texts.get('config-dialog.user.remove.title', name)}
      description={
        isUser
          ? texts.get('config-dialog.user.remove.description', name)
          : texts.get('config-dialog.user-group.remove.description', name)
      }
      confirmButtonLabel={texts.get('remove')}
      onConfirm={() => removeParticipant(participant)}
      onClose={onClose}
    />
  );
}

/**
 * The wrappers inside have the role presentation, so that the rows still count as items of this
 * one list for screen readers.
 */
const ListStyled = styled.div.attrs({ role: 'list' })`
  display: flex;
  flex-direction: column;
  gap: 8px;
  padding-bottom: 8px;
`;

/** Its corners are round, and not those of each row. */
const PeopleStyled = styled.div`
  overflow: clip;
  border-radius: ${() => (App.isMobile ? 0 : 4)}px;

  && [role="listitem"] {
    border-radius: 0;
  }
`;

const ArrowStyled = styled(IconGlyph)`
  color: ${themeColor('textTertiary')};
  cursor: pointer;
`;
