/*
 * Loads the texts of the chat, builds its `ChatApi` from them and nests the providers that the
 * screens rely on. Until the dictionary has arrived only the loading screen shows, so everything
 * below can read texts synchronously. Without an installation neither the router nor the container
 * is mounted.
 */
import { useEffect, useMemo, useState } from 'react';
import { I18nContext, useTexts } from '@/core/adapters';
import { useLatest } from '@/design/shared/hooks';
import { ChatContainer } from './ChatContainer';
import { type ChatI18n, loadChatI18n } from './ChatI18n';
import { ChatRouter } from './ChatRouter';
import type { ChatContract } from './contract';
import { ChatApi, ChatApiContext } from './data/ChatApi';
import { RtlContext } from './direction';
import { ChatDisabledScreen, ChatLoading, ChatOptOutGate } from './screens';
import { ChatThemeProvider } from './theme';

/** The chat that the client brings along, with everything that its screens find around them. */
export function ChatRoot(contract: ChatContract) {
  const texts = useChatTexts();
  const host = useLatest(contract);
  const { userId, installationId } = contract.authContext;
  // Takes the holder from `useLatest` instead of the contract, which `ChatPage` builds anew on
  // each render. A new `ChatApi` is thus due only for another user, installation or dictionary,
  // and code that depends on it, such as the effect of the chat session, does not start over.
  const chatApi = useMemo(
    () => texts && new ChatApi({ userId, installationId, texts, host }),
    [userId, installationId, texts, host],
  );
  const { sidebarHasUnreads, onOpenSidebar, onOpenMenu, asOverlay } = contract;
  const exits = { sidebarHasUnreads, onOpenSidebar, onOpenMenu, asOverlay };
  if (!texts || !chatApi) return <ChatLoading {...exits} />;
  return (
    <ChatThemeProvider>
      <I18nContext value={texts}>
        <ChatApiContext value={chatApi}>
          {installationId ? (
            <ChatRouter basePath={contract.basePath} defaultConversation={contract.defaultConversation}>
              <RtlContext value={contract.isInterfaceRtl}>
                <ChatOptOutGate exits={exits}>
                  <ChatContainer onChatChange={contract.onChatChange} {...exits} />
                </ChatOptOutGate>
              </RtlContext>
            </ChatRouter>
          ) : (
            <ChatDisabledScreen exits={exits} />
          )}
        </ChatApiContext>
      </I18nContext>
    </ChatThemeProvider>
  );
}

/** Nothing until the dictionary is there. */
function useChatTexts(): ChatI18n | undefined {
  // Called above the chat's own `I18nContext`, so this is the adapter of the client, which the
  // chat's texts consult for overrides and missing keys.
  const app = useTexts();
  const [texts, setTexts] = useState<ChatI18n>();
  useEffect(() => {
    const end = new AbortController();
    // The signal is checked again here, so a dictionary that arrives late cannot replace that of a
    // newer adapter. Until the new one is there, the previous texts stay.
    loadChatI18n(app, end.signal).then((loaded) => end.signal.aborted || setTexts(loaded));
    return () => end.abort();
  }, [app]);
  return texts;
}
