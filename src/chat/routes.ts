import { segment } from '@/api/path';
import { createMatcher } from '@/navigation/pages/PageHostRouter';
import type { Conversation } from './data/types';

/** Where one stands inside the chat. The paths below begin at the chat's own address. */
export interface ChatRoute {
  kind?: 'direct' | 'conversation';
  /** Of the partner in a direct conversation ("new" while one is being chosen), else of the conversation. */
  id?: string;
  view?: 'settings';
}

export const INBOX_PATH = '/';
export const NEW_CONVERSATION_PATH = '/direct/new';

const matchPath = createMatcher(['/:kind/:id/:view(settings)', '/:kind/:id']);

export function readChatRoute(path: string): ChatRoute {
  const { kind, id, view } = matchPath(path) ?? {};
  // Older links have other words for a conversation.
  return id
    ? { kind: kind === 'direct' ? 'direct' : 'conversation', id, view: view ? 'settings' : undefined }
    : {};
}

export const directPath = (userId: string): string => `/direct/${segment(userId)}`;
export const settingsPath = (conversationId: string): string =>
  `/conversation/${segment(conversationId)}/settings`;

export const conversationPath = ({ id, type, partner }: Pick<Conversation, 'id' | 'type' | 'partner'>) =>
  type === 'direct' && partner ? directPath(partner.id) : `/conversation/${segment(id)}`;
