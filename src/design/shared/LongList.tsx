import { type FocusEvent, type ReactNode, startTransition, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { EntryBoundary } from './EntryBoundary';
import { scrollerOf } from './scrollerOf';

interface LongListProps<Entry> {
  entries: readonly Entry[];
  /** What a row is likely to measure (px) before it was drawn for the first time. */
  rowHeight: number;
  /** What stands for an entry that is not drawn. */
  role?: 'listitem';
  /** The id of an entry that is always drawn. */
  keptId?: string;
  /** How many there are altogether, when these are a part of them. */
  total?: number;
  children: (entry: Entry, index: number) => ReactNode;
}

/** So many rows are drawn wherever they stand. */
const SHORT = 40;

/** Draws the rows near what is seen. All others only keep their room, and their place in the order of the keyboard. */
export function LongList<Entry extends { id: string }>(props: LongListProps<Entry>) {
  const { entries, rowHeight, role, keptId, total = entries.length, children } = props;
  const isPrinted = usePrinting();
  const isLong = total > SHORT && !isPrinted;
  const hasBegun = useRef(false);
  useEffect(() => {
    hasBegun.current = true;
  }, []);
  return entries.map((entry, index) => (
    <EntryBoundary key={entry.id} role={role}>
      <Row
        entry={entry}
        // A page that arrives later is what one has asked for.
        isDrawnAtOnce={!isLong || hasBegun.current}
        {...{ isLong, rowHeight, role }}
        isKept={entry.id === keptId}
      >
        {() => children(entry, index)}
      </Row>
    </EntryBoundary>
  ));
}

/** On paper nobody scrolls. */
function usePrinting(): boolean {
  const [isPrinted, setIsPrinted] = useState(false);
  useEffect(() => {
    const end = new AbortController();
    const tell = ({ type }: Event) => flushSync(() => setIsPrinted(type === 'beforeprint'));
    for (const type of ['beforeprint', 'afterprint'])
      window.addEventListener(type, tell, { signal: end.signal });
    return () => end.abort();
  }, []);
  return isPrinted;
}

interface RowProps extends Pick<LongListProps<unknown>, 'rowHeight' | 'role'> {
  entry: object;
  isLong: boolean;
  isDrawnAtOnce: boolean;
  isKept: boolean;
  children: () => ReactNode;
}

/** What rows measured when they were last seen. */
const heights = new WeakMap<object, number>();

function Row({ entry, isLong, isDrawnAtOnce, isKept, rowHeight, role, children }: RowProps) {
  const row = useRef<HTMLDivElement>(null);
  const [isNear, setIsNear] = useState(isDrawnAtOnce);
  const isWrittenIn = useRef(false);
  useEffect(() => {
    if (!isLong || !row.current) return;
    return watch(row.current, ({ isIntersecting, boundingClientRect: { width, height }, target }) => {
      const isInUse = isWrittenIn.current || target.contains(document.activeElement);
      // Without a width the whole page is hidden.
      if (!isIntersecting && (width === 0 || isInUse)) return;
      if (!isIntersecting) heights.set(entry, height);
      startTransition(() => setIsNear(isIntersecting));
    });
  }, [isLong, entry]);
  if (isNear || isKept || !isLong) {
    return (
      <div
        ref={row}
        // Margins count as well when it is measured.
        style={DRAWN}
        onInput={() => {
          isWrittenIn.current = true;
        }}
      >
        {children()}
      </div>
    );
  }

  const enter = ({ currentTarget, relatedTarget }: FocusEvent<HTMLElement>) => {
    const isBackwards =
      relatedTarget &&
      currentTarget.compareDocumentPosition(relatedTarget) & Node.DOCUMENT_POSITION_FOLLOWING;
    flushSync(() => setIsNear(true));
    const stops = [...currentTarget.querySelectorAll<HTMLElement>(STOPS)].filter(
      ({ tabIndex }) => tabIndex >= 0,
    );
    // A row in which there is nothing to press is read all the same.
    if (stops.length === 0) currentTarget.tabIndex = -1;
    (stops.at(isBackwards ? -1 : 0) ?? currentTarget).focus();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hands the focus on to what it stands for
    <div
      ref={row}
      role={role}
      tabIndex={0}
      style={{ height: heights.get(entry) ?? rowHeight }}
      onFocus={enter}
    />
  );
}

const DRAWN = { display: 'flow-root' };
const STOPS = 'a[href], button, input, textarea, [tabindex]';
/** How far (px) from what is seen rows are drawn. */
const DISTANCE = 800;
/** To look (ms) for a thousand rows at each frame would be felt. Some browsers do so all the same. */
const PAUSE = 100;

type Listener = (change: IntersectionObserverEntry) => void;

const listeners = new WeakMap<Element, Listener>();
const observers = new WeakMap<Element, IntersectionObserver>();

/** Tells whenever an element comes near the visible part of its list, or leaves it. */
function watch(element: HTMLElement, listener: Listener): () => void {
  const list = element.parentElement ?? element;
  let observer = observers.get(list);
  if (!observer) {
    const tell = (changes: IntersectionObserverEntry[]) => {
      for (const change of changes) listeners.get(change.target)?.(change);
    };
    const options = { root: scrollerOf(list), rootMargin: `${DISTANCE}px 0px`, delay: PAUSE };
    observer = new IntersectionObserver(tell, options);
    observers.set(list, observer);
  }
  listeners.set(element, listener);
  observer.observe(element);
  return () => observer.unobserve(element);
}
