import { useEffect } from 'react';
import styled from 'styled-components';
import { useFeatureFlags } from '@/core/adapters';
import { App } from '@/core/app';
import { useLatest } from '@/design/shared/hooks';
import { ConversationRoute } from './ConversationRoute';
import type { ChatContract } from './contract';
import { useChatApi } from './data/ChatApi';
import { useChatSocket } from './data/useChatSocket';
import { useInterfaceRtl } from './direction';
import { Inbox } from './inbox/Inbox';
import type { ChatPageExits } from './parts/ChatPageHeader';
import { ChatPortalHost } from './parts/ChatPortal';
import { resetChatStore, setChatSettings } from './store';

type ChatContainerProps = ChatPageExits & Pick<ChatContract, 'onChatChange'>;

/** The screens of the chat: the inbox and the open conversation, side by side or, on phones, one over the other. */
export function ChatContainer({ onChatChange, ...exits }: ChatContainerProps) {
  const chatApi = useChatApi();
  const isLive = useChatSocket(chatApi);
  const isRtl = useInterfaceRtl();
  useChatSession();
  return (
    <ContainerStyled data-testid="chat-container" dir={isRtl ? 'rtl' : undefined}>
      <Inbox {...exits} />
      <ConversationRoute onChatChange={onChatChange} shouldUsePolling={!isLive} />
      <ChatPortalHost />
    </ContainerStyled>
  );
}

/** Learns what one may do here, and leaves nothing behind. */
function useChatSession(): void {
  const chatApi = useChatApi();
  const flags = useLatest(useFeatureFlags());
  useEffect(() => {
    const { toolbarManager } = chatApi;
    let isOpen = true;
    toolbarManager.disableRendering();
    chatApi.getInstallation().then(
      ({ rights, canEditMessages, canDeleteMessages }) => {
        if (!isOpen) return;
        const has = (flag: string) => flags.current.has(flag);
        const canContribute = rights?.includes('CONTRIBUTE') ?? false;
        setChatSettings({
          canShareMedia: canContribute && has('chat_share_media'),
          canEditMessages: canEditMessages === true && has('chat_edit_message'),
          canDeleteMessages: canDeleteMessages === true && has('chat_delete_message'),
          canCreateNewConversations: canContribute,
        });
      },
      // The chat works without: what needs a right stays as it is at the start.
      () => {},
    );
    return () => {
      isOpen = false;
      resetChatStore();
      toolbarManager.enableRendering();
    };
  }, [chatApi, flags]);
}

const ContainerStyled = styled.div`
  position: relative;
  display: ${() => (App.isMobile ? 'block' : 'flex')};
  width: 100%;
  height: 100%;
  overflow: hidden;

  /* A window of the desktop that was zoomed or made narrow has them one below the other. */
  .desktop & {
    @media (max-width: 639px) {
      display: block;
      overflow-y: auto;
    }
  }
`;
