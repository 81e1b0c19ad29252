/*
 * Lets the user pick people and groups and adds them to an existing conversation. One hook holds
 * the choice and the request and hands a ready-made picker to either of two views, a page on
 * mobile and a modal elsewhere. Both views await the same add function and close only when it
 * answers true, so a failed request leaves the choice in place for another try.
 */
import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { SharedModal } from '@/design/shared/controls/SharedModal';
import { AppHeader } from '@/frame/header/AppHeader';
import { useChatApi } from '../data/ChatApi';
import { refreshParticipants } from '../data/cache';
import { participantsQuery } from '../data/queries';
import type { Conversation } from '../data/types';
import { useInterfaceRtl } from '../direction';
import { RecipientPicker } from '../new-conversation/RecipientPicker';
import { ChatElementIds, focusElementById } from '../parts/focus';
import { ChatBackButton, MobileHeaderButton, MobileTitle } from '../parts/headers';
import { OverlayPage } from '../parts/OverlayPage';
import { NOBODY } from '../store';
import { themeColor } from '../theme';

interface AddParticipantsProps {
  conversation: Conversation;
  onClose: () => void;
}

/** Chooses people and user groups that shall take part, too. */
export function AddParticipants({ conversation, onClose }: AddParticipantsProps) {
  // The choice lives here, above the views, which only lay out what they are given.
  const { picker, isReady, add } = useSelection(conversation);
  const View = App.isMobile ? AddParticipantsPage : AddParticipantsModal;
  return <View {...{ picker, isReady, add, onClose }} />;
}

interface ViewProps {
  picker: ReactNode;
  /**
   * False while nobody is chosen and while a request is running.
   */
  isReady: boolean;
  /** Answers whether they take part now; otherwise the choice stays. */
  add: () => Promise<boolean>;
  onClose: () => void;
}

/**
 * The current participants go to the picker as members; they are undefined until their query has
 * answered.
 */
function useSelection({ id }: Conversation): Pick<ViewProps, 'picker' | 'isReady' | 'add'> {
  const chatApi = useChatApi();
  const { data: participants } = useQuery(participantsQuery(chatApi, id));
  const [chosen, setChosen] = useState(NOBODY);
  const [isAdding, setIsAdding] = useState(false);
  // Users and groups travel in one list of ids, so a choice of groups alone is enough to add.
  const ids = [...chosen.users, ...chosen.groups];
  return {
    picker: <RecipientPicker chosen={chosen} onChoose={setChosen} members={participants} />,
    isReady: !isAdding && ids.length > 0,
    async add() {
      // Disables the button at once, so that a second press does not send the same ids again.
      setIsAdding(true);
      try {
        await chatApi.addParticipants(id, ids);
        // Awaited before the answer, so the view stays open until the refresh is through. If it
        // rejects, that counts as a failure like the request itself.
        await refreshParticipants(id);
        // The adding state stays on after success, which keeps the button disabled while the view
        // closes.
        return true;
      } catch {
        // Makes the button usable again; the chosen ids were not touched.
        setIsAdding(false);
        return false;
      }
    },
  };
}

function AddParticipantsModal({ picker, isReady, add, onClose }: ViewProps) {
  const texts = useTexts();
  const isRtl = useInterfaceRtl();
  const title = texts.get('conversation.group.add.participants');
  // Every way out of the modal goes through here: cancelling, adding and the modal's own closing.
  const close = () => {
    onClose();
    // Focus returns to the button for adding participants in a later task, after the current one
    // has run the closing.
    setTimeout(() => focusElementById(ChatElementIds.addParticipantsButton));
  };
  return (
    <SharedModal
      isShown
      onClose={close}
      aria-label={title}
      content={() => (
        <Modal data-testid="add-participants-modal" dir={isRtl ? 'rtl' : undefined}>
          <Header>{title}</Header>
          <BodyContainer>{picker}</BodyContainer>
          <ButtonContainer>
            <CancelButton text={texts.get('cancel')} onClick={close} />
            <FlavorButton
              text={texts.get('add')}
              disabled={!isReady}
              onClick={async () => (await add()) && close()}
            />
          </ButtonContainer>
        </Modal>
      )}
    />
  );
}

/**
 * The buttons use the close function that the overlay page passes in, not onClose itself, so the
 * page controls how it leaves.
 */
function AddParticipantsPage({ picker, isReady, add, onClose }: ViewProps) {
  const texts = useTexts();
  return (
    <PageStyled kind="page" onClose={onClose}>
      {(close) => (
        <>
          <AppHeader
            title={<MobileTitle>{texts.get('conversation.group.add.participants')}</MobileTitle>}
            left={[<ChatBackButton key="back" onClick={close} />]}
            right={[
              <MobileHeaderButton
                key="add"
                disabled={!isReady}
                onClick={async () => (await add()) && close()}
              >
                {texts.get('add')}
              </MobileHeaderButton>,
            ]}
          />
          {picker}
        </>
      )}
    </PageStyled>
  );
}

/** Also covers the header of the settings. */
const PageStyled = styled(OverlayPage)`
  z-index: ${({ theme }) => theme.zIndex.header + 1};
`;

/**
 * Takes 80% of the window's height but at least 450px, or the full height where the window is
 * lower. At 500px, 80% would be 400px, so 450px applies; at 400px it fills all 400px.
 */
const Modal = styled.div`
  display: flex;
  flex-direction: column;
  box-sizing: border-box;
  width: 80vw;
  max-width: 550px;
  height: 80vh;
  min-height: min(450px, 100vh);
  padding: 40px;
  border-radius: 4px;
  background: white;
  color: ${themeColor('textPrimary')};
`;

const Header = styled.h2`
  flex: none;
  margin: 0 0 24px;
  font-weight: 600;
  font-size: 20px;
  line-height: 30px;
  text-align: center;
`;

/**
 * Without the zero minimum height this flex item could not shrink below its content, and a long
 * picker would push the buttons out of the modal.
 */
const BodyContainer = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  min-height: 0;
  margin-bottom: 33px;
  overflow: hidden;
  border: 1px solid #eee;
`;

const ButtonContainer = styled.div`
  display: flex;
  flex: none;
  gap: 24px;
  min-height: 40px;

  button {
    flex: 1;
  }
`;

/**
 * The doubled selector outweighs the single-class styles of the button it extends, whatever their
 * order in the style sheet.
 */
const CancelButton = styled(FlavorButton)`
  && {
    background: ${themeColor('backgroundSecondary')};
    color: ${themeColor('textPrimary')};
  }
`;
