import { nanoid } from 'nanoid';
import {
  createContext,
  type ReactNode,
  useContext,
  useLayoutEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';
import { App } from '@/core/app';
import { type AppHistory, browserHistory, createMemoryHistory } from '@/navigation/history';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { stripDialogAndPhoto } from '@/navigation/navigationUrlUtil';
import type { ChatContract } from './contract';
import type { Conversation } from './data/types';
import { type ChatMark, takePhoneAddress } from './phoneAddress';
import { type ChatRoute, directPath, INBOX_PATH, readChatRoute } from './routes';

interface ChatHistory {
  listen: AppHistory['listen'];
  getPath(): string;
  push(path: string): void;
  replace(path: string): void;
  /** Where one came from inside the chat; whoever came from elsewhere gets to the given path. */
  back(fallback?: string): void;
  /** Leads to the inbox when this conversation is the open one. */
  close(conversation: Conversation): void;
}

const RouterContext = createContext<ChatHistory>(createChatHistory(createMemoryHistory(INBOX_PATH), ''));

type ChatRouterProps = Pick<ChatContract, 'basePath' | 'defaultConversation'> & { children: ReactNode };

/** The paths inside the chat. In browsers they are part of the address; native apps have none. */
export function ChatRouter({ basePath, defaultConversation, children }: ChatRouterProps) {
  const [{ history, enter }] = useState(() => {
    const start = startPath(defaultConversation);
    if (App.isNative) return { history: createChatHistory(createMemoryHistory(start), '') };
    if (NavigationMgr.useHistory) return { history: createChatHistory(browserHistory, basePath) };
    const mark = { chat: nanoid() };
    return {
      history: createChatHistory(browserHistory, basePath, { start, mark }),
      enter: () => takePhoneAddress(basePath, start, mark),
    };
  });
  useLayoutEffect(() => enter?.(), [enter]);
  return <RouterContext value={history}>{children}</RouterContext>;
}

interface ChatNavigation extends Pick<ChatHistory, 'push' | 'replace' | 'back' | 'close'> {
  path: string;
  route: ChatRoute;
}

/** Where one stands inside the chat, and the ways from there; `routes` has the paths. */
export function useChatNavigation(): ChatNavigation {
  const history = useContext(RouterContext);
  const path = useSyncExternalStore(history.listen, history.getPath);
  return useMemo(() => ({ ...history, path, route: readChatRoute(path) }), [history, path]);
}

function startPath(conversation: ChatContract['defaultConversation']): string {
  if (!conversation) return INBOX_PATH;
  const { id, kind } = conversation;
  return kind === 'direct' ? directPath(id) : `/conversation/${id}`;
}

interface PhoneChat {
  start: string;
  mark: ChatMark;
}

function createChatHistory(history: AppHistory, basePath: string, phone?: PhoneChat): ChatHistory {
  let path = phone?.start ?? INBOX_PATH;
  const getPath = () => {
    const { pathname, state } = history.location;
    if (phone && state?.chat !== phone.mark.chat) return path;
    const address = stripDialogAndPhoto(pathname);
    // The chat is on its way out when the address names another page: it keeps its last path.
    if (address === basePath) path = INBOX_PATH;
    else if (address.startsWith(`${basePath}/`)) path = address.slice(basePath.length);
    return path;
  };
  const push = (next: string) => {
    // Back would seem to do nothing.
    if (next !== getPath()) history.push(basePath + next, { prevIsChat: true, ...phone?.mark });
  };
  const replace = (next: string) => history.replace(basePath + next, history.location.state);
  return {
    listen: history.listen,
    getPath,
    push,
    replace,
    back(fallback = INBOX_PATH) {
      if (history.location.state?.prevIsChat) history.go(-1);
      // On a phone Back would lead into the conversation again.
      else if (phone) replace(fallback);
      else push(fallback);
    },
    close(conversation) {
      const { kind, id } = readChatRoute(getPath());
      const openId = kind === 'direct' ? conversation.partner?.id : conversation.id;
      if (id && id === openId) replace(INBOX_PATH);
    },
  };
}
