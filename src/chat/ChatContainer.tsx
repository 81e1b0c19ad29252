/*
 * Lays out the inbox and the open conversation, and hands the components below them two contexts:
 * the settings of the session and the element for sheets. The settings start from the surrounding
 * context, and the answer about the installation and the state of the socket are merged into them.
 * While a chat is mounted, the rendering of the toolbar is off. The module-wide count `openChats`
 * decides whether an unmounting chat also resets the shared store and turns the toolbar on again.
 */
import { useEffect, useMemo, useState } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { ConversationRoute } from './ConversationRoute';
import type { ChatContract } from './contract';
import { useChatApi } from './data/ChatApi';
import { useChatSocket } from './data/useChatSocket';
import { useInterfaceRtl } from './direction';
import { Inbox } from './inbox/Inbox';
import type { ChatPageExits } from './parts/ChatPageHeader';
import { SheetLayerContext } from './parts/MobileMenu';
import { type ChatSettings, ChatSettingsContext, resetChatStore, useChatSettings } from './store';
import { followUnsent } from './unsent';

type ChatContainerProps = ChatPageExits & Pick<ChatContract, 'onChatChange'>;

/** The screens of the chat: the inbox and the open conversation, side by side or, on phones, one over the other. */
export function ChatContainer({ onChatChange, ...exits }: ChatContainerProps) {
  const websocketsActive = useChatSocket(useChatApi());
  const isRtl = useInterfaceRtl();
  const session = useChatSession();
  // Kept between renders, since a new object each time would render every reader of the context
  // again.
  const settings = useMemo(() => ({ ...session, websocketsActive }), [session, websocketsActive]);
  // State rather than a plain ref: the element exists only after the first commit, and setting it
  // renders again, so readers get null first and then the element.
  const [sheetLayer, setSheetLayer] = useState<Element | null>(null);
  return (
    <ChatSettingsContext value={settings}>
      <SheetLayerContext value={sheetLayer}>
        <ContainerStyled data-testid="chat-container" dir={isRtl ? 'rtl' : undefined}>
          <Inbox {...exits} />
          <ConversationRoute onChatChange={onChatChange} />
          <div ref={setSheetLayer} data-portal="chat-portal" data-testid="chat-portal" />
        </ContainerStyled>
      </SheetLayerContext>
    </ChatSettingsContext>
  );
}

/** On phones, one may lie above another. */
let openChats = 0;

/** Learns what one may do here. The last chat that closes leaves nothing behind but what was not sent. */
function useChatSession(): ChatSettings {
  const chatApi = useChatApi();
  // Reads the context around the container, not the one it provides itself. Only the value of the
  // first render counts.
  const [settings, setSettings] = useState(useChatSettings());
  useEffect(() => {
    const { toolbarManager } = chatApi;
    let isOpen = true;
    openChats++;
    toolbarManager.disableRendering();
    const stopFollowing = followUnsent();
    chatApi.getInstallation().then(
      ({ rights, canEditMessages, canDeleteMessages }) => {
        // The request is not cancelled on unmount, so an answer that comes after the cleanup is
        // dropped here.
        if (!isOpen) return;
        // Missing rights count as no right, which leaves sharing media and creating conversations
        // off.
        const canContribute = rights?.includes('CONTRIBUTE') ?? false;
        setSettings((known) => ({
          ...known,
          canShareMedia: canContribute && FlagMgr.has('chat_share_media'),
          canEditMessages: canEditMessages === true && FlagMgr.has('chat_edit_message'),
          canDeleteMessages: canDeleteMessages === true && FlagMgr.has('chat_delete_message'),
          canCreateNewConversations: canContribute,
        }));
      },
      // The chat works without: what needs a right stays as it is at the start.
      () => {},
    );
    return () => {
      isOpen = false;
      stopFollowing();
      openChats--;
      // With two chats open, closing one takes the count from 2 to 1 and stops here, so the other
      // keeps its store and the toolbar stays off. Only the step from 1 to 0 goes on.
      if (openChats > 0) return;
      resetChatStore();
      toolbarManager.enableRendering();
    };
  }, [chatApi]);
  return settings;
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
