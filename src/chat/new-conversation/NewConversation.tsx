/*
 * Shows one screen in two modes: a list where pressing a colleague opens the direct conversation,
 * or a title field and a picker for a group. The mode, the title and the chosen people live in the
 * shared store, so switching to a group is a mere write to it. `CreateGroupButton` reads the same
 * store, which is why it is handed only `onClose` and its variant.
 */
import { useEffect, useRef } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { AppHeader } from '@/frame/header/AppHeader';
import { useChatNavigation } from '../ChatRouter';
import { GroupTitleInput } from '../group/GroupName';
import { CenteredTitle, ChatBackButton, DesktopHeader } from '../parts/headers';
import { ButtonItem, ChatListItem, UserListItem } from '../parts/listItems';
import { directPath } from '../routes';
import {
  chooseRecipients,
  chooseTitle,
  resetState,
  setConversationType,
  useNewConversationState,
} from '../store';
import { themeColor } from '../theme';
import { ContactSearch } from './ContactSearch';
import { CreateGroupButton } from './CreateGroupButton';
import { byLastName, RecipientList } from './RecipientList';
import { RecipientPicker } from './RecipientPicker';
import { useUsers } from './useRecipients';

interface NewConversationProps {
  className?: string;
  /** `created` is false when one went back. */
  onClose: (created: boolean) => void;
}

/** On iOS a focus that moves while the screen comes in would stop it. */
const IOS_DELAY = 400;

/** Begins a conversation with a colleague, or a group. */
export function NewConversation({ className, onClose }: NewConversationProps) {
  const texts = useTexts();
  const isGroup = useNewConversationState().conversationType === 'group';
  const backButton = useRef<HTMLButtonElement>(null);
  // Also serves as the key of the header's `CreateGroupButton`. As the two texts differ, a change
  // of mode mounts a new button, and the old one, on its way out, stops waiting for a group it was
  // creating.
  const title = texts.get(isGroup ? 'conversation.new.group' : 'conversation.new.message');

  // In a group this clears the state but leaves the screen open; otherwise it closes it too.
  // `isGroup` is the value from this render, so clearing the store first does not change the test.
  const back = () => {
    resetState();
    if (!isGroup) onClose(false);
  };
  // Gets the same function as the back button, so both ways clear the state alike.
  useHistoryBackClose(isGroup, back, 'screen');
  // biome-ignore lint/correctness/useExhaustiveDependencies: the other mode is another screen for those who listen
  useEffect(() => {
    // Moves the focus to the back button when the screen appears and again at each change of mode.
    const timer = setTimeout(() => backButton.current?.focus(), App.isIOS ? IOS_DELAY : 0);
    // If the mode changes or the screen goes before the time is up, the old timer must not move
    // the focus any more.
    return () => clearTimeout(timer);
  }, [isGroup]);

  // Made once for both headers, of which only one is drawn, so the ref has a single button. The
  // key is there because the mobile header takes its elements in an array.
  const backElement = <ChatBackButton key="back" ref={backButton} onClick={back} />;
  return (
    <ScreenStyled
      className={className}
      id="new-conversation"
      aria-label={`${texts.get('conversation.new.message')}, ${texts.get('conversation.new.users')}`}
    >
      {App.isMobile ? (
        <AppHeader
          title={title}
          left={[backElement]}
          // Going back gives up the group that is being created.
          right={[<CreateGroupButton key={title} variant="header" onClose={onClose} />]}
        />
      ) : (
        <DesktopHeader>
          {backElement}
          <CenteredTitle>{title}</CenteredTitle>
        </DesktopHeader>
      )}
      {isGroup ? <GroupRecipients onClose={onClose} /> : <DirectRecipient onClose={onClose} />}
    </ScreenStyled>
  );
}

function DirectRecipient({ onClose }: Pick<NewConversationProps, 'onClose'>) {
  const texts = useTexts();
  const { goOn } = useChatNavigation();
  // The search field and the list share this one object, so the list belongs to the query that the
  // field shows.
  const users = useUsers();
  // The path is made from the colleague's id, and no conversation is created here. On mobile the
  // change of route is enough; elsewhere the screen is closed as well, with `created` set to true.
  const open = (id: string) => {
    goOn(directPath(id));
    if (!App.isMobile) onClose(true);
  };
  return (
    <>
      <ContactSearch value={users.query} onChange={users.search} />
      <NewGroupButton
        aria-label={texts.get('conversation.new.group.button.text')}
        onClick={() => setConversationType('group')}
      >
        <ChatListItem avatar="inviteGroup" title={texts.get('conversation.new.group')} />
      </NewGroupButton>
      <RecipientList
        recipients={users}
        sectionHeaderValue={byLastName}
        recipientRender={(user) => (
          <ButtonItem data-testid={`user-${user.id}`} onClick={() => open(user.id)}>
            <UserListItem user={user} />
          </ButtonItem>
        )}
      />
    </>
  );
}

/**
 * Title and choice are read from the store and written straight back to it, so nothing is lost if
 * this part mounts again. On the web the button passed to the picker is the visible one; in the
 * native apps it is there for screen readers, beside the one in the header.
 */
function GroupRecipients({ onClose }: Pick<NewConversationProps, 'onClose'>) {
  const { title, chosen } = useNewConversationState();
  return (
    <>
      <TitleStyled>
        <GroupTitleInput text={title} setText={chooseTitle} />
      </TitleStyled>
      <RecipientPicker chosen={chosen} onChoose={chooseRecipients}>
        <CreateGroupButton variant="footer-sr-only" onClose={onClose} />
      </RecipientPicker>
    </>
  );
}

/**
 * Without `min-height: 0` a long list could stretch the screen beyond its parent, as flex items do
 * not shrink below their content by default.
 */
const ScreenStyled = styled.section`
  display: flex;
  flex-direction: column;
  height: 100%;
  min-height: 0;
  background: ${themeColor('backgroundPrimary')};
`;

const TitleStyled = styled.div`
  display: flex;
  flex: none;
  padding: 16px 16px 0;
`;

/**
 * The sign at the end of the row comes from the icon font, with another one for right-to-left
 * pages. The backslashes are doubled because the template literal uses one up, and CSS needs the
 * other for its escape.
 */
const NewGroupButton = styled(ButtonItem)`
  &::after {
    color: #888;
    font-size: 16px;
    font-family: corvantel-icons, sans-serif;
    content: '\\e804';
  }

  &:dir(rtl)::after {
    content: '\\e809';
  }
`;
