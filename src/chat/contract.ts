import type { SyntheticEvent } from 'react';

/** What a chat tells of a failure. A lost connection has no message: nothing shows. */
export interface ChatErrorInfo {
  type: string;
  message?: string;
}

/** The bar at the bottom of phones, which is in the way of a conversation. */
interface ChatToolbarManager {
  hide(): void;
  show(): void;
  disableRendering(): void;
  enableRendering(): void;
}

/** What the page gives to the chat inside it, whichever front end that is. */
export interface ChatContract {
  authContext: { userId: string; installationId: string };
  /** The page's own address; the chat's inner paths follow it. */
  basePath: string;
  locale: string;
  contentLocale?: string;
  useInformalLocale: boolean;
  /** The conversation that the address names. */
  defaultConversation?: { id: string; kind: string };
  sidebarHasUnreads: boolean;
  onOpenSidebar?: () => void;
  onOpenMenu?: () => void;
  /** With the id in the chat's path, or null for the inbox. */
  onChatChange: (conversationId: string | null) => void;
  isInterfaceRtl: boolean;
  onError: (error: unknown, info: ChatErrorInfo) => void;
  /** Answers whether the app has followed the link. */
  openLinkFromEvent: (event: Event | SyntheticEvent) => boolean;
  onOpenProfile: (userId: string) => void;
  onOpenImage: (image: { src: string; w: number; h: number }) => unknown;
  onReadConversation: (conversation: { ref: string }) => void;
  toolbarManager: ChatToolbarManager;
  canCreateNewConversations: boolean;
  /** The page lies over another one. */
  asOverlay: boolean;
}
