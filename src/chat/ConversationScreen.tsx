/*
 * Chooses what fills the conversation pane: the choice of a new partner, the group settings, or
 * the conversation with its header and log. The route says which is meant, and
 * `useRouteConversation` supplies the data. A conversation that is gone gets a notice, followed by
 * the messages that were not sent.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { watchMark } from './actions/unseen';
import { useChatNavigation } from './ChatRouter';
import { ConversationHeader } from './conversation/ConversationHeader';
import { MobileConversationHeader } from './conversation/MobileConversationHeader';
import { type Conversation, NEW_CONVERSATION_ID } from './data/types';
import { getFullName } from './format/people';
import { GroupSettings } from './group/GroupSettings';
import { MessagesLog } from './log/MessagesLog';
import { MessageBalloon } from './message/MessageBalloon';
import { NewConversation } from './new-conversation/NewConversation';
import { OverlayStyled } from './parts/OverlayPage';
import { CenteredSpinner, ChatEmptyState } from './parts/states';
import { conversationKey } from './store';
import { usePendingMessages } from './unsent';
import { useRouteConversation } from './useRouteConversation';

/** The conversation of the path, or the choice of whom to write to. */
export function ConversationScreen({ onClose }: { onClose: () => void }) {
  const texts = useTexts();
  const { kind, id, view } = useChatNavigation().route;
  const conversation = useRouteConversation();
  // Decided by the path alone, before the loaded conversation matters. The pane closes only when
  // the choice ends without a conversation having been created.
  if (kind === 'direct' && id === NEW_CONVERSATION_ID) {
    return (
      <PaneStyled as="div">
        <NewConversation onClose={(isCreated) => !isCreated && onClose()} />
      </PaneStyled>
    );
  }
  // On phones the settings lie over the conversation.
  if (view === 'settings' && conversation?.type === 'group' && !App.isMobile) {
    // On phones `ConversationRoute` draws these settings itself. Here they need a loaded group:
    // until the type is known, the code goes on to the spinner below.
    return (
      <PaneStyled as="div">
        <GroupSettings />
      </PaneStyled>
    );
  }
  const partner = conversation?.partner;
  // Without a partner, as in a conversation that is still loading, the label is undefined and
  // React leaves the attribute out.
  const label =
    partner && texts.get('conversation.new.aria-label', getFullName(partner, texts.get('user.unnamed')));
  // The conversation has three states: undefined means still loading, null means there is none,
  // and an object brings the log. The header is drawn in all three, so it has to accept each of
  // them. For null the notice appears only on paths of the kind "conversation".
  return (
    <PaneStyled aria-label={label}>
      {App.isMobile ? (
        <MobileConversationHeader conversation={conversation} onClose={onClose} />
      ) : (
        <ConversationHeader conversation={conversation} />
      )}
      {conversation === undefined && <CenteredSpinner />}
      {conversation === null && kind === 'conversation' && <GoneConversation id={id ?? ''} />}
      {conversation && (
        <MessagesLog
          // A draft and the conversation that it becomes are one.
          key={conversationKey(conversation)}
          conversation={conversation}
        />
      )}
    </PaneStyled>
  );
}

/** Whoever learns of it by writing keeps what they wrote. */
function GoneConversation({ id }: { id: string }) {
  const texts = useTexts();
  // The loaded value is null here, so a minimal conversation is made from the id in the path. The
  // lookup of unsent messages, the mark and the balloons all get this same object.
  const conversation: Conversation = { id, type: 'group', participantIDs: [], lastChangeAt: 0 };
  const messages = usePendingMessages(conversation);
  return (
    <>
      <ChatEmptyState
        title={texts.get('conversation.gone.title')}
        description={texts.get('conversation.gone.description')}
      />
      {messages.length > 0 && (
        <UnsentStyled role="list" {...watchMark(conversation)}>
          {messages.map((message) => (
            <MessageBalloon
              key={message.key}
              {...{ message, conversation }}
              ownMessage
              withUserImage={false}
              isStartOfBlock={false}
            />
          ))}
        </UnsentStyled>
      )}
    </>
  );
}

const UnsentStyled = styled.div`
  padding: 8px;
  overflow-y: auto;
`;

/**
 * A flex item does not shrink below its content by default. In a column, `min-height: 0` lets the
 * pane do so, and the content can scroll inside it.
 */
const PaneStyled = styled(OverlayStyled)`
  flex: 1;
  min-height: 0;
`;
