import { type ReactNode, type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import { useNavigationAdapter } from '@/core/adapters';

/** Tells each time its content stands in the document, for callers that hand a rendered element on. */
export function RenderCallback({ children, onRender }: { children?: ReactNode; onRender: () => void }) {
  useEffect(() => void onRender());
  return children;
}

/** A copy of a value that follows it once it has stayed unchanged for a delay (ms). */
export function useDebounce<Value>(value: Value, delay: number, start = value): Value {
  const [settled, setSettled] = useState(start);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(() => value), delay);
    return () => clearTimeout(timer);
  }, [value, delay]);
  return settled;
}

/** Where the user last scrolled the window to; moves of a single pixel do not count. */
export function useScrollDirection(): 'up' | 'down' | undefined {
  const [direction, setDirection] = useState<'up' | 'down'>();
  useEffect(() => {
    let last = window.scrollY;
    const onScroll = () => {
      const offset = window.scrollY;
      if (Math.abs(offset - last) > 1) setDirection(offset > last ? 'down' : 'up');
      last = Math.max(offset, 0);
    };
    window.addEventListener('scroll', onScroll, { passive: true });
    return () => window.removeEventListener('scroll', onScroll);
  }, []);
  return direction;
}

interface ComponentVisibleOptions {
  initialIsVisible?: boolean;
  eventName?: string;
  /** Keeps the part open when it answers false. */
  shouldClose?: (event: Event) => boolean;
}

/** The open state of a floating part (`ref`) that a press outside it and its trigger (`anchor`) closes. */
export function useComponentVisible<
  Anchor extends Element = HTMLDivElement,
  Part extends Element = HTMLDivElement,
>({ initialIsVisible = false, eventName = 'click', shouldClose }: ComponentVisibleOptions = {}) {
  const anchor = useRef<Anchor>(null);
  const ref = useRef<Part>(null);
  const [isComponentVisible, setIsComponentVisible] = useState(initialIsVisible);
  const atMount = useRef({ eventName, shouldClose });

  useEffect(() => {
    const { eventName: name, shouldClose: mayClose } = atMount.current;
    const onEvent = (event: Event) => {
      const target = event.target as Node;
      if (anchor.current?.contains(target) || ref.current?.contains(target)) return;
      if (!mayClose || mayClose(event)) setIsComponentVisible(false);
    };
    document.addEventListener(name, onEvent, true);
    return () => document.removeEventListener(name, onEvent, true);
  }, []);

  return { anchor, ref, isComponentVisible, setIsComponentVisible };
}

/**
 * Lets Back close what is open. On phones it becomes the top-most entry of the navigation. A screen, such as a
 * conversation, stays there when another page has to be seen; what lies above the pages gives way. On the desktop Back
 * closes windows alone: menus go with their page, and screens are parts of it.
 */
export function useHistoryBackClose(
  isOpen: boolean,
  onClose: () => void,
  kind: 'menu' | 'window' | 'screen' = 'menu',
): void {
  const navigation = useNavigationAdapter();
  const latest = useLatest(onClose);
  const entry = useMemo(() => ({ _onClose: () => latest.current(), kind }), [latest, kind]);
  useEffect(() => {
    if (isOpen) navigation.pushToHistory(entry);
    else navigation.removeFromHistory(entry);
  }, [isOpen, navigation, entry]);
  useEffect(() => () => navigation.removeFromHistory(entry), [navigation, entry]);
}

/** Always holds the value of the latest rendering, for callbacks that outlive it. */
export function useLatest<Value>(value: Value): RefObject<Value> {
  const latest = useRef(value);
  useEffect(() => {
    latest.current = value;
  });
  return latest;
}
