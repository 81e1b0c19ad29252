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
import { browserHistory, createMemoryHistory, type MemoryHistory } from '@/navigation/history';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { stripDialogAndPhoto } from '@/navigation/navigationUrlUtil';
import { usePageContext } from '@/navigation/pages/PageContext';
import type { ChatContract } from './contract';
import type { Conversation } from './data/types';
import { type ChatRoute, directPath, INBOX_PATH, readChatRoute } from './routes';

interface ChatHistory {
  listen: MemoryHistory['listen'];
  getPath(): string;
  push(path: string): void;
  /** From the choice of whom to write to. On phones that has an entry of its own, to which nobody goes back. */
  goOn(path: string): void;
  /** Where one came from inside the chat; whoever came from elsewhere gets to the given path. */
  back(fallback?: string): void;
  /** Leads to the inbox when this conversation is the open one. */
  close(conversation: Conversation): void;
}

/** What the chat keeps with its entries in the history. */
interface EntryState {
  prevIsChat?: boolean;
  /** How many entries lie between this one and the inbox that one came from. */
  stepsFromInbox?: number;
}

const RouterContext = createContext<ChatHistory>(createChatHistory(createMemoryHistory(INBOX_PATH), ''));

type ChatRouterProps = Pick<ChatContract, 'basePath' | 'defaultConversation'> & { children: ReactNode };

/**
 * The paths inside the chat. On the desktop they are the address. On phones its screens stand among what Back closes, and
 * the address names them for a reload alone; native apps have none.
 */
export function ChatRouter({ basePath, defaultConversation, children }: ChatRouterProps) {
  const [{ history, enter }] = useState(() => {
    if (!App.isMobile) return { history: createChatHistory(addressBar, basePath) };
    const own = createMemoryHistory(startPath(defaultConversation));
    const enter = App.isNative ? undefined : () => nameInAddress(own, basePath);
    return { history: createChatHistory(own, ''), enter };
  });
  useLayoutEffect(() => enter?.(), [enter]);
  useLayoutEffect(() => passOverForgotten(basePath), [basePath]);
  const { identify } = usePageContext();
  useLayoutEffect(() => identify({ properties: { showInside: history.push } }), [identify, history]);
  return <RouterContext value={history}>{children}</RouterContext>;
}

const addressBar: MemoryHistory = {
  get location() {
    return browserHistory.location;
  },
  push: (path, state) => NavigationMgr.showAddress(path, { state }),
  replace: (path, state) => NavigationMgr.showAddress(path, { state, replace: true }),
  go: browserHistory.press,
  listen: browserHistory.listen,
};

/** The screens have their entries before they are named. */
function nameInAddress(own: MemoryHistory, basePath: string): () => void {
  const show = () => NavigationMgr.showAddress(basePath + own.location.pathname, { replace: true });
  show();
  return own.listen(() => setTimeout(show));
}

/** Conversations that one has left or deleted. */
const forgotten = new Set<string>();

/** Back no longer leads into it. */
export const forgetConversation = ({ id }: Conversation): void => void forgotten.add(id);

/** The chats whose entries are watched from their first visit on: Back may lead there from any page. */
const watched = new Set<string>();

function passOverForgotten(basePath: string): void {
  // On phones the entry of a screen goes along with it.
  if (watched.has(basePath) || App.isMobile) return;
  watched.add(basePath);
  let { index } = browserHistory.location;
  browserHistory.listen((location, action) => {
    const isBack = location.index < index;
    index = location.index;
    const { id = '' } = readChatRoute(readInnerPath(location.pathname, basePath) ?? INBOX_PATH);
    // Whoever opens it anew takes part again, or learns that it is gone.
    if (action !== 'pop') forgotten.delete(id);
    if (!forgotten.has(id)) return;
    browserHistory.replace(basePath + INBOX_PATH, location.state);
    if (isBack) browserHistory.press(-1);
  });
}

/** Nothing for the address of another page. */
function readInnerPath(pathname: string, basePath: string): string | undefined {
  const address = stripDialogAndPhoto(pathname);
  if (address === basePath) return INBOX_PATH;
  return address.startsWith(`${basePath}/`) ? address.slice(basePath.length) : undefined;
}

interface ChatNavigation extends Pick<ChatHistory, 'push' | 'goOn' | 'back' | 'close'> {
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

function createChatHistory(history: MemoryHistory, basePath: string): ChatHistory {
  let path = INBOX_PATH;
  const getPath = () => {
    // The chat is on its way out when the address names another page: it keeps its last path.
    path = readInnerPath(history.location.pathname, basePath) ?? path;
    return path;
  };
  const getState = (): EntryState => history.location.state ?? {};
  const push = (next: string) => {
    const path = getPath();
    // Back would seem to do nothing.
    if (next === path) return;
    const steps = path === INBOX_PATH ? 0 : getState().stepsFromInbox;
    const stepsFromInbox = steps === undefined ? undefined : steps + 1;
    history.push(basePath + next, { prevIsChat: true, stepsFromInbox });
  };
  /** A reply may come when people have gone on: the entry is that of another page then. */
  const isHere = () => readInnerPath(history.location.pathname, basePath) !== undefined;
  const replace = (next: string) => {
    if (isHere()) history.replace(basePath + next, history.location.state);
  };
  return {
    listen: history.listen,
    getPath,
    push,
    goOn: App.isMobile ? replace : push,
    back(fallback = INBOX_PATH) {
      if (getState().prevIsChat) history.go(-1);
      else push(fallback);
    },
    close(conversation) {
      const { kind, id } = readChatRoute(getPath());
      const openId = kind === 'direct' ? conversation.partner?.id : conversation.id;
      if (!id || id !== openId || !isHere()) return;
      const { stepsFromInbox } = getState();
      // On phones Back would lead from the inbox into what is gone.
      if (App.isMobile && stepsFromInbox) history.go(-stepsFromInbox);
      else replace(INBOX_PATH);
    },
  };
}
