import {
  type FocusEvent,
  type KeyboardEvent,
  type RefObject,
  useCallback,
  useEffect,
  useMemo,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { isDesktopMenuAccessibility } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { MenuNode } from '@/auth/session/types';
import { moveByArrows } from '@/core/ui/moveByArrows';
import { bridge } from '@/native/bridge';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';
import { type MenuItem, withoutDividers } from '../menu/MenuItem';
import { MENU_EVENTS, MenuStore } from '../menu/MenuStore';

const followMenu = (changed: () => void) => MenuStore.on(MENU_EVENTS.MENU_CHANGED, changed);

/** The top of the menu; nothing while it is loaded for the first time. */
export function useRootMenuItems(): MenuItem[] | undefined {
  const items = useSyncExternalStore(followMenu, () => MenuStore.getRootMenuItems());
  const [hasAnswer, setHasAnswer] = useState(false);
  useEffect(() => {
    // After a failure the session's next refresh brings the menu.
    MenuStore.getOrFetchRootMenuItems().then(
      () => setHasAnswer(true),
      () => {},
    );
  }, []);
  const entries = useMemo(() => items && withoutDividers(items), [items]);
  return entries ?? (hasAnswer ? [] : undefined);
}

interface Shown {
  page?: NavigablePage | null;
  parentID?: string | null;
}

/** The entry of the bar that the shown page belongs to, however one has come to it. */
export function useActiveMenuItem(initial = ''): string {
  const [{ page, parentID }, setShown] = useState<Shown>(() => ({
    page: NavigationMgr.getPage(),
    parentID: initial,
  }));
  useEffect(() => NavigationMgr.on('onNavigate', setShown), []);
  // A post learns its channel from the platform.
  useEffect(() => NavigationMgr.on('onPagePostChanged', () => setShown((shown) => ({ ...shown }))), []);
  const activeId = parentID || page?.menuItemID || newsPageOf(page) || '';
  let item = AuthMgr.getMenuItem(activeId);
  while (item?.parent) item = item.parent;
  return item?.id ?? activeId;
}

/** The entry below which the channel of a page stands. */
function newsPageOf(page?: NavigablePage | null): string | undefined {
  const id = page?.installationID || page?.channelID || page?.post?.channelID;
  const holdsIt = ({ children }: MenuNode) => children?.data?.some((node) => node.installationID === id);
  return id ? AuthMgr.getMenu().find(holdsIt)?.id : undefined;
}

/** Dropdowns of folders in the right half open their flyouts to the left. */
export function isInRightHalf(element?: Element | null): boolean {
  return element ? element.getBoundingClientRect().x > Math.floor(window.innerWidth / 2) : false;
}

interface RootFolder<Item extends HTMLElement> {
  ref: RefObject<Item | null>;
  /** Whether the dropdown is to be shown: nothing could be loaded without a connection. */
  isOpen: boolean;
  mirrored: boolean;
  close: () => void;
  toggle: () => void;
  /** Handlers for the item that holds both the link and the dropdown. */
  handlers: Pick<
    React.DOMAttributes<Item>,
    'onMouseEnter' | 'onMouseLeave' | 'onFocus' | 'onBlur' | 'onKeyDown'
  >;
}

interface RootFolderOptions {
  /** How long (ms) the pointer has to rest on the folder. */
  hoverDelay: number;
  /** The folder opens nothing. */
  isDisabled?: boolean;
}

/** A folder of the menu bar, which opens by pointer, focus or its toggle. */
export function useRootFolder<Item extends HTMLElement>({
  hoverDelay,
  isDisabled = false,
}: RootFolderOptions): RootFolder<Item> {
  const ref = useRef<Item>(null);
  const timer = useRef<number>(undefined);
  const [isOpen, setIsOpen] = useState(false);
  const [mirrored, setMirrored] = useState(false);

  const close = useCallback(() => {
    clearTimeout(timer.current);
    setIsOpen(false);
  }, []);
  useEffect(() => () => clearTimeout(timer.current), []);

  const open = () => {
    if (isDisabled || !bridge.getNetworkStatus().connected) return;
    setMirrored(isInRightHalf(ref.current));
    setIsOpen(true);
  };
  const opensByFocus = !isDesktopMenuAccessibility();

  return {
    ref,
    isOpen,
    mirrored,
    close,
    toggle: isOpen ? close : open,
    handlers: {
      onMouseEnter: () => {
        clearTimeout(timer.current);
        timer.current = window.setTimeout(open, hoverDelay);
      },
      onMouseLeave: close,
      onFocus: opensByFocus ? open : undefined,
      onBlur: ({ currentTarget, relatedTarget }: FocusEvent) => {
        if (!currentTarget.contains(relatedTarget)) close();
      },
      onKeyDown: (event: KeyboardEvent) => {
        const { key, currentTarget } = event;
        if (isOpen) moveByArrows(event, '[role="menu"] [role="menuitem"]');
        if (key !== 'Escape' || !isOpen) return;
        (currentTarget.querySelector('button') ?? currentTarget.querySelector('a'))?.focus();
        close();
      },
    },
  };
}
