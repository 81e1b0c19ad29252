/*
 * Turns the address and the installation of a menu entry into the contract that a chat component
 * needs, and draws that component. `ChatRoot` and `OutsideChat` take the same contract, and a flag
 * chooses between them. Until the installation is loaded a loading page shows, and an outage
 * without a known installation gives an error with a reload button. In other cases the chat is
 * drawn, even without an installation.
 */
import { useEffect, useImperativeHandle, useLayoutEffect, useState } from 'react';
import { isOutage } from '@/api/errors';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { getI18nAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { PageHeader, useHasUnreads } from '@/frame/header/PageHeader';
import { useMenuItemInstallation } from '@/frame/menu/useMenuItemInstallation';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PageLoading } from '@/navigation/pages/PageLoadingContent';
import { ChatRoot } from './ChatRoot';
import type { ChatContract } from './contract';
import { refreshChatPage } from './data/cache';
import { createHost } from './host';
import './page.css';

/** Few companies have it. */
const OutsideChat = onDemand<ChatContract>(async () => (await import('./outside/OutsideChat')).OutsideChat);

/** The chat of the menu entry that the address names. */
export function ChatPage() {
  const route = useRouteParameters<'id' | 'conversationKind' | 'conversationId'>();
  const { id = '', conversationKind: kind = '', conversationId } = route;
  const { isOverlay, identify, refreshRef } = usePageContext();
  const { installation, isLoading, isError, error, refresh } = useMenuItemInstallation(id);
  const sidebarHasUnreads = useHasUnreads();
  const basePath = `/content/chat/${id}`;
  // The initializer runs once per mount, so each render and the cleanup below use the same host
  // and the same toolbar manager.
  const [host] = useState(() => createHost(id));

  // A layout effect, so the page is identified before the browser paints.
  useLayoutEffect(() => {
    identify({ classes: ['chat', 'new-chat'], properties: { innerPaths: basePath } });
  }, [identify, basePath]);
  // The app has come back to the foreground, or the settings over the chat have closed.
  useImperativeHandle(refreshRef, () => ({ refresh: refreshChatPage }), []);
  // A conversation may have hidden the bar, and the page can be left from there.
  useEffect(() => () => host.toolbarManager.show(), [host]);

  const { locale, contentLocale, useInformalTranslations } = getI18nAdapter();
  // This object is new on each render, so whoever receives it must not use its identity as a
  // dependency. Without an installation `installationId` is empty, and `ChatRoot` then shows its
  // disabled screen instead of the conversations.
  const contract: ChatContract = {
    ...host,
    authContext: { userId: AuthMgr.getUserId() ?? '', installationId: installation?.id ?? '' },
    basePath,
    locale,
    contentLocale,
    useInformalLocale: useInformalTranslations,
    defaultConversation: conversationId ? { id: conversationId, kind } : undefined,
    sidebarHasUnreads,
    isInterfaceRtl: isInterfaceRtl(),
    canCreateNewConversations: AuthMgr.hasRight('CONTRIBUTE', installation?.rights),
    asOverlay: isOverlay,
  };
  const Chat = FlagMgr.has('DISABLE_CHAT_MIGRATION') ? OutsideChat : ChatRoot;
  // Undefined while the installation loads or when it has no localization, so the header must cope
  // without a title.
  const title = i18n.getContent(installation?.config?.localization)?.title;
  // The early returns stand below all hooks, because React needs the same hooks in the same order
  // on each render.
  if (isLoading) return <PageLoading />;
  // A chat that has been taken away says so itself.
  if (isError && !installation && isOutage(error))
    return (
      <>
        <PageHeader title={title} />
        <PageContent>
          <FeedErrorDetail onReloadClick={() => refresh()} />
        </PageContent>
      </>
    );
  // Also reached when a refresh fails but an installation is already known: the outage then does
  // not take a running chat off the screen. An error that is no outage gets here as well.
  const chat = <Chat {...contract} />;
  if (App.isMobile)
    return (
      <div className="h-full" data-testid="chat-component">
        {chat}
      </div>
    );
  return (
    <div className="page-content">
      <PageHeader title={title} />
      <div className="scroller" data-testid="chat-component">
        {chat}
      </div>
    </div>
  );
}
