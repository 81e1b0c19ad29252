import { useEffect, useState } from 'react';
import { App } from '@/core/app';
import { useLatest } from '@/design/shared/hooks';
import { useChatNavigation } from './ChatRouter';
import { ConversationScreen } from './ConversationScreen';
import type { ChatContract } from './contract';
import { useChatApi } from './data/ChatApi';
import { GroupSettings } from './group/GroupSettings';
import { OverlayPage } from './parts/OverlayPage';

/** What the path names beside the inbox: a pane, on phones a page over it. */
export function ConversationRoute({ onChatChange }: Pick<ChatContract, 'onChatChange'>) {
  const { route, back } = useChatNavigation();
  const { id, view } = route;
  const tell = useLatest(onChatChange);
  useEffect(() => tell.current(id ?? null), [id, tell]);
  // What shows when the chat opens does not slide in.
  const [isFirstScreen, setIsFirstScreen] = useState(true);
  useEffect(() => setIsFirstScreen(false), []);

  // The conversation that led to this one comes anew.
  const [closed, setClosed] = useState(0);
  const close = () => {
    setClosed(closed + 1);
    back();
  };
  if (!App.isMobile) return <ConversationScreen onClose={close} />;
  if (!id) return null;
  return (
    <>
      <ConversationPage key={closed} isAnimated={!isFirstScreen} onClose={close} />
      {view === 'settings' && <GroupSettings />}
    </>
  );
}

interface ConversationPageProps {
  isAnimated: boolean;
  onClose: () => void;
}

function ConversationPage({ isAnimated, onClose }: ConversationPageProps) {
  const { toolbarManager } = useChatApi();
  // The page may also go because its conversation is gone.
  useEffect(() => {
    toolbarManager.hide();
    return () => void toolbarManager.show();
  }, [toolbarManager]);
  return (
    <OverlayPage kind="page" animate={isAnimated} onSyncClose={() => toolbarManager.show()} onClose={onClose}>
      {(close) => <ConversationScreen onClose={close} />}
    </OverlayPage>
  );
}
