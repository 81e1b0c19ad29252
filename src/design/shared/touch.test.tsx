import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { setNavigationAdapter } from '@/core/adapters';
import { we } from '@/core/device';
import {
  ActionMenu,
  ActionMenuContent,
  ActionMenuItem,
  ActionMenuTrigger,
  Filter,
  ModalDialog,
  Popover,
  SingleSelect,
} from '@/design/system';
import { MobileModal } from './MobileModal';
import { PullToRefresh } from './PullToRefresh';

/**
 * A copy taken before any test writes to `we`; the shared object itself could not restore
 * anything.
 */
const facts = { ...we };

beforeEach(() => Object.assign(we, { mobile: true }));
afterEach(() => void Object.assign(we, facts));

function touch(target: Element, type: string, x: number, y: number): void {
  const point = new Touch({ identifier: 1, target, clientX: x, clientY: y, screenX: x, screenY: y });
  // When the finger lifts, no touch is left on the screen, and only `changedTouches` still tells
  // where it was.
  const touches = type === 'touchend' ? [] : [point];
  target.dispatchEvent(new TouchEvent(type, { bubbles: true, touches, changedTouches: [point] }));
}

/**
 * The first point starts the touch, the others move it, and the end repeats the last point. Three
 * points thus make one start, two moves and one end. The path must not be empty.
 */
const drag = (target: Element, path: Array<[x: number, y: number]>, end = 'touchend') => {
  for (const [index, [x, y]] of path.entries()) touch(target, index === 0 ? 'touchstart' : 'touchmove', x, y);
  touch(target, end, ...(path.at(-1) as [number, number]));
};

// The same 85 px refresh on iOS but not on Android, where 95 px are enough. A cancelled touch
// never refreshes, however long the pull was.
test.each<[string, 'ios' | 'android', number, string, number]>([
  ['far enough on iOS', 'ios', 85, 'touchend', 1],
  ['too short elsewhere', 'android', 85, 'touchend', 0],
  ['far enough elsewhere', 'android', 95, 'touchend', 1],
  ['taken over by the system', 'android', 95, 'touchcancel', 0],
])('a pull %s', async (_, platform, distance, end, refreshes) => {
  Object.assign(we, { platform });
  const parent = document.createElement('div');
  // A promise that stays pending keeps the component in its loading state for the rest of the
  // test.
  const onLoad = vi.fn(() => new Promise(() => {}));
  const { container } = await render(<PullToRefresh onLoad={onLoad} parent={parent} />);
  drag(
    parent,
    [
      [0, 100],
      [0, 108],
      [0, 100 + distance],
    ],
    end,
  );
  await vi.waitFor(() => expect(container.querySelectorAll('.ptr--state-loading')).toHaveLength(refreshes));
  // A second, longer pull while the first still loads must not load again; the count below stays
  // at one.
  if (refreshes)
    drag(parent, [
      [0, 100],
      [0, 300],
    ]);
  expect(onLoad).toHaveBeenCalledTimes(refreshes);
});

test('a pull whose page was scrolled on before letting go ends without a refresh', async () => {
  const parent = document.createElement('div');
  const onLoad = vi.fn(async () => {});
  const { container } = await render(<PullToRefresh onLoad={onLoad} parent={parent} />);
  touch(parent, 'touchstart', 0, 0);
  touch(parent, 'touchmove', 0, 200);
  // The pull has to be under way before the page scrolls, or the test would only show that a
  // scrolled page starts none.
  await vi.waitFor(() => expect(container.querySelector('.ptr--state-active')).not.toBeNull());
  // This element is not in the document and has nothing to scroll, so assigning a position would
  // leave it at 0.
  Object.defineProperty(parent, 'scrollTop', { value: 50 });
  touch(parent, 'touchend', 0, 200);
  await vi.waitFor(() => expect(container.querySelector('.ptr')).toBeNull());
  expect(onLoad).not.toHaveBeenCalled();
});

/** What the back button of a device would close, the top-most last. */
function keepHistory(): Array<{ _onClose(): void }> {
  const history: ReturnType<typeof keepHistory> = [];
  setNavigationAdapter({
    ...({} as Parameters<typeof setNavigationAdapter>[0]),
    // Only these two functions are real; the cast empty object satisfies the type for the others.
    pushToHistory: (entry) => history.push(entry as (typeof history)[number]),
    // For an unknown entry `indexOf` gives -1, which `splice` would take as the last entry. The
    // shift turns it into 4294967295, far past the end, so nothing is removed.
    removeFromHistory: (entry) => history.splice(history.indexOf(entry as never) >>> 0, 1),
  });
  return history;
}

test('the back button of a phone closes a dialog, not the page beneath it', async () => {
  const history = keepHistory();
  const onCancel = vi.fn();
  const question = { title: 'Delete?', confirmButtonText: 'Yes', cancelButtonText: 'No', onCancel };
  const screen = await render(<ModalDialog isOpen {...question} />);
  // Plays the back button: the entry on top is told to close.
  history.at(-1)?._onClose();
  expect(onCancel).toHaveBeenCalledOnce();
  // The caller decides whether the dialog is open, so its entry has to be gone only after it is
  // rendered closed.
  await screen.rerender(<ModalDialog isOpen={false} {...question} />);
  expect(history).toEqual([]);
});

const more = <button type="button">Fruit</button>;
const fruits = [{ id: 'Apple', label: 'Apple', selected: false }];

test.each([
  [
    'menu',
    <ActionMenu key="">
      <ActionMenuTrigger>{more}</ActionMenuTrigger>
      <ActionMenuContent>
        <ActionMenuItem>Apple</ActionMenuItem>
      </ActionMenuContent>
    </ActionMenu>,
  ],
  [
    'popover',
    <Popover.Root key="">
      <Popover.Trigger>{more}</Popover.Trigger>
      <Popover.Content>Apple</Popover.Content>
    </Popover.Root>,
  ],
  [
    'list',
    <SingleSelect key="" label="Fruit" options={fruits} optionLabel={({ id }) => id} onChange={() => {}} />,
  ],
  ['filter', <Filter key="" options={fruits} onApply={() => {}} triggerLabel="Fruit" />],
])('the back button of a phone closes an open %s first', async (_name, layer) => {
  const history = keepHistory();
  const screen = await render(layer);
  // A closed layer must not take a place in the history, or the first press of the back button
  // would seem to do nothing.
  expect(history).toEqual([]);
  // The select opens from a combobox, the other layers from a button.
  await screen.getByRole('button', { name: 'Fruit' }).or(screen.getByRole('combobox')).click();
  // Makes sure the layer was open, so that its absence below means it was closed.
  await screen.getByText('Apple').element();
  history.at(-1)?._onClose();
  await vi.waitFor(() => expect([screen.getByText('Apple').query(), history]).toEqual([null, []]));
});

/**
 * Distances are shares of the real window, so the limits hold at any size of the test browser.
 */
const width = window.innerWidth;

// The swipe must pass 40 % of the width: in a window of 400 px, 164 px close the page and 160 px
// do not. The first move settles the direction, so one that begins downwards fails even at 90 %.
// The end must also lie further right than down.
test.each<[string, Array<[number, number]>, boolean]>([
  [
    'over 41 % of the screen',
    [
      [0, 0],
      [10, 0],
      [width * 0.41, 5],
    ],
    true,
  ],
  [
    'over exactly 40 %',
    [
      [0, 0],
      [10, 0],
      [width * 0.4, 5],
    ],
    false,
  ],
  [
    'that began downwards',
    [
      [0, 0],
      [0, 10],
      [width * 0.9, 5],
    ],
    false,
  ],
  [
    'that ends further down than right',
    [
      [0, 0],
      [10, 0],
      [width * 0.5, width],
    ],
    false,
  ],
])('an iOS page closes by a swipe %s: %s', async (_, path, closes) => {
  we.platform = 'ios';
  const history = keepHistory();
  const onClose = vi.fn();
  const onSyncClose = vi.fn();
  // Stands for a page around the modal, which must not take part in the swipe.
  const outer = vi.fn();
  const screen = await render(
    <div onTouchMove={outer}>
      <MobileModal kind="page" disableAnimation onClose={onClose} onSyncClose={onSyncClose}>
        {() => 'Content'}
      </MobileModal>
    </div>,
  );
  expect(history).toHaveLength(1);
  drag(screen.getByTestId('mobile-modal-container').element(), path);
  // Events sent by `dispatchEvent` are handled before it returns, so this is checked without
  // waiting.
  expect(onSyncClose).toHaveBeenCalledTimes(closes ? 1 : 0);
  expect(outer).not.toHaveBeenCalled();
  if (!closes) return;
  await vi.waitFor(() => expect(history).toHaveLength(0));
  // The order counts: the history entry goes first, and `onClose` follows later. At this point
  // only `onSyncClose` may have been called.
  expect(onClose).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce());
  await vi.waitFor(() => expect(screen.container.textContent).toBe(''));
});
