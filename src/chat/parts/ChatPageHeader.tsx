import { useNavigationAdapter } from '@/core/adapters';
import { AppHeader, type AppHeaderProps } from '@/frame/header/AppHeader';
import type { ChatContract } from '../contract';

/** The ways out of the chat, as far as there are any. */
export type ChatPageExits = Pick<
  ChatContract,
  'sidebarHasUnreads' | 'onOpenSidebar' | 'onOpenMenu' | 'asOverlay'
>;

type ChatPageHeaderProps = ChatPageExits & Pick<AppHeaderProps, 'title' | 'left' | 'right' | 'withLogo'>;

/** Above the phone's first screen of the chat, or above what stands in its place. */
export function ChatPageHeader({ sidebarHasUnreads, asOverlay, ...header }: ChatPageHeaderProps) {
  const navigation = useNavigationAdapter();
  return (
    <AppHeader
      withButtons
      hasUnreads={sidebarHasUnreads}
      onBack={asOverlay ? () => navigation.hideTopMostOverlay() : undefined}
      {...header}
    />
  );
}
