/*
 * Checks in a real browser how everything that opens above the page behaves: modals, menus,
 * tooltips, popovers, selects and filters. Small stateful components play the caller, and the
 * tests drive them with pointer and keys, then look at focus, callbacks and what is left in the
 * document. Many layers appear, move or fade with a delay, so such checks retry through
 * `expect.element` or `expect.poll`. A plain `expect` looks once and fits only what must already
 * hold at that moment.
 */
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import {
  ActionMenu,
  ActionMenuContent,
  ActionMenuItem,
  ActionMenuTrigger,
  Filter,
  Flyout,
  Modal,
  ModalDialog,
  Popover,
  SingleSelect,
  Tooltip,
} from '.';

/**
 * The spelling matters to the search tests: a capital "P" occurs in Pear and Plum but not in
 * Apple, while a small "l" occurs in Apple and Plum.
 */
const FRUITS = ['Apple', 'Pear', 'Plum'].map((id) => ({ id }));
type Fruit = (typeof FRUITS)[number];

/**
 * Plays a caller that owns both the value and the typed text. The options are narrowed here with a
 * case-sensitive `includes`, so the select merely shows what it is handed. `onChange` reports the
 * id alone, which keeps the assertions short.
 */
function FruitSelect({ onChange, ...props }: { onChange?: (fruit: string) => void; searchable?: boolean }) {
  const [value, setValue] = useState<Fruit>();
  const [text, setText] = useState('');
  return (
    <SingleSelect
      {...props}
      label="Fruit"
      options={FRUITS.filter(({ id }) => id.includes(text))}
      optionLabel={({ id }) => id}
      value={value}
      inputValue={text}
      onInputChange={setText}
      onChange={(fruit) => {
        setValue(fruit);
        onChange?.(fruit.id);
      }}
    />
  );
}

/**
 * A locator searches anew at each use, so this one serves whichever dialog the running test has
 * opened.
 */
const dialog = page.getByRole('dialog');
/**
 * Gives `undefined` when no option is highlighted, which includes a closed list.
 */
const activeOption = () => document.querySelector('.ds-single-select__option--active')?.textContent;

/**
 * The buttons that open the dialog are the very things it deletes, so on confirming there is no
 * opener left to take the focus back.
 */
function RowsToDelete() {
  const [rows, setRows] = useState(['Apple', 'Pear']);
  const [chosen, setChosen] = useState<string>();
  return (
    <ul>
      {rows.map((row) => (
        <li key={row}>
          <button type="button" onClick={() => setChosen(row)}>
            {row}
          </button>
        </li>
      ))}
      <ModalDialog
        isOpen={chosen !== undefined}
        title="Delete?"
        confirmButtonText="Yes"
        cancelButtonText="No"
        onCancel={() => setChosen(undefined)}
        onConfirm={() => {
          // The row and the dialog go in the same update, so the dialog closes when its opener is
          // already leaving the document.
          setRows(rows.filter((row) => row !== chosen));
          setChosen(undefined);
        }}
      />
    </ul>
  );
}

// Apple's button had the focus before the dialog opened and vanishes with its row. The focus must
// then land on Pear, the nearest button left, and not fall back to the body.
test('a dialog that removes the button behind it leaves the keyboard beside that', async () => {
  await render(<RowsToDelete />);
  await page.getByRole('button', { name: 'Apple' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect.element(page.getByRole('button', { name: 'Pear' })).toHaveFocus();
});

test('a modal asks to close by Escape and by a press beside it, and fades before it goes', async () => {
  // The mock does not change `isOpen`, so the modal stays open after each request and the requests
  // can be counted one after another.
  const onCancel = vi.fn();
  const modal = (isOpen: boolean, keepOnBackdropClick = false) => (
    <Modal
      isOpen={isOpen}
      title="Edit"
      onCancel={onCancel}
      keepOnBackdropClick={keepOnBackdropClick}
      footerButtonText="Save"
      onFooterButtonClick={() => {}}
    >
      <FruitSelect />
    </Modal>
  );
  const screen = await render(modal(true));
  await expect.element(dialog).toHaveAttribute('data-status', 'open');
  await expect.element(page.getByRole('combobox')).toHaveFocus();

  // Picking Pear and opening the list again puts a second layer above the modal. The first Escape
  // may close that list only, and the next one reaches the modal.
  await userEvent.click(page.getByRole('combobox'));
  await userEvent.click(page.getByRole('option', { name: 'Pear' }));
  await userEvent.click(page.getByRole('combobox'));
  await userEvent.keyboard('{Escape}');
  expect(onCancel).not.toHaveBeenCalled();
  await userEvent.keyboard('{Escape}');
  expect(onCancel).toHaveBeenCalledOnce();

  const overlay = document.querySelector('.ds-modal__overlay') as HTMLElement;
  // A point five pixels from the overlay's corner meets the overlay itself; a click without a
  // position would aim at its middle, where the dialog is.
  const pressBeside = () => userEvent.click(overlay, { position: { x: 5, y: 5 } });
  await pressBeside();
  expect(onCancel).toHaveBeenCalledTimes(2);
  // With `keepOnBackdropClick` the same press must add no call, so the count stays at two.
  await screen.rerender(modal(true, true));
  await pressBeside();
  expect(onCancel).toHaveBeenCalledTimes(2);

  // The element is held in a variable because it has to be followed out of the document: right
  // after closing it is still there with the status `close`, and only later is it disconnected.
  await screen.rerender(modal(false));
  expect(overlay.dataset.status).toBe('close');
  await expect.poll(() => overlay.isConnected).toBe(false);
});

// The header button needs both its flag and a text to be named by. The footer needs a handler
// besides its texts: the fourth case has two texts and shows nothing, while the fifth adds the
// handler and shows both buttons.
test.each([
  [{}, 0, 0],
  [{ showHeaderCancelButton: true }, 0, 0],
  [{ showHeaderCancelButton: true, cancelButtonText: 'No' }, 1, 0],
  [{ cancelButtonText: 'No', footerButtonText: 'Yes' }, 0, 0],
  [
    {
      showHeaderCancelButton: true,
      cancelButtonText: 'No',
      footerButtonText: 'Yes',
      onFooterButtonClick() {},
    },
    1,
    2,
  ],
])('a modal with %o has %i header and %i footer buttons', async (props, header, footer) => {
  await render(<Modal isOpen title="Edit" {...props} />);
  await expect.element(dialog).toBeVisible();
  expect(document.querySelectorAll('.ds-modal__header button')).toHaveLength(header);
  expect(document.querySelectorAll('.ds-modal__footer button')).toHaveLength(footer);
  // The number of rules stays at one in each case, with or without a footer.
  expect(document.querySelectorAll('.ds-modal hr')).toHaveLength(1);
});

function Question() {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setIsOpen(true)}>
        Ask
      </button>
      <ModalDialog
        isOpen={isOpen}
        title="Delete?"
        text="For good."
        confirmButtonText="Delete"
        confirmButtonVariant="critical"
        cancelButtonText="Keep"
        onCancel={() => setIsOpen(false)}
      />
    </>
  );
}

// The text under the title has to reach assistive technology as the dialog's description. The
// focus starts on the confirming button, even a critical one, and goes back to the opener after
// "Keep".
test('a question starts on its confirming button and gives the focus back', async () => {
  await render(<Question />);
  await userEvent.click(page.getByText('Ask'));
  await expect
    .element(page.getByRole('dialog', { name: 'Delete?' }))
    .toHaveAccessibleDescription('For good.');
  await expect.element(page.getByRole('button', { name: 'Delete' })).toHaveFocus();
  await userEvent.click(page.getByText('Keep'));
  await expect.element(page.getByText('Ask')).toHaveFocus();
});

/**
 * Leaving out `open` lets the menu keep its own state, and passing it hands control to the test.
 * The button after the menu gives Tab somewhere to go.
 */
function Menu({
  open,
  onOpenChange,
  onEdit,
}: {
  open?: boolean;
  onOpenChange?: (open: boolean) => void;
  onEdit?: () => void;
}) {
  return (
    <>
      <ActionMenu open={open} onOpenChange={onOpenChange}>
        <ActionMenuTrigger>
          <button type="button">More</button>
        </ActionMenuTrigger>
        <ActionMenuContent>
          <ActionMenuItem onClick={onEdit}>Edit</ActionMenuItem>
          <ActionMenuItem>Share</ActionMenuItem>
          <ActionMenuItem>Delete</ActionMenuItem>
        </ActionMenuContent>
      </ActionMenu>
      <button type="button">Next</button>
    </>
  );
}
const item = (name: string) => page.getByRole('menuitem', { name });

test('a menu goes round its items, runs one and closes; Tab leads on from the trigger', async () => {
  // The handler itself looks for the menu, which pins down the order: an item's action runs while
  // the menu is still in the document, and closing comes after.
  const onEdit = vi.fn(() => expect(document.querySelector('[role=menu]')).not.toBeNull());
  await render(<Menu onEdit={onEdit} />);
  const trigger = page.getByText('More');
  await userEvent.click(trigger);
  await expect.element(page.getByRole('menu', { name: 'More' })).toBeVisible();
  await expect.element(item('Edit')).toHaveFocus();
  // Edit is first and Delete last, so one step up from Edit wraps to Delete and one step down
  // wraps back.
  await userEvent.keyboard('{ArrowUp}');
  await expect.element(item('Delete')).toHaveFocus();
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(item('Edit')).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  expect(onEdit).toHaveBeenCalledOnce();
  await expect.element(trigger).toHaveFocus();
  await expect.element(trigger).toHaveAttribute('data-state', 'closed');

  // The arrow key opens the menu from the focused trigger. Tab then leaves it altogether: the
  // focus goes to the button behind the trigger, not to Share, and the menu is gone.
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(item('Edit')).toHaveFocus();
  await userEvent.keyboard('{Tab}');
  await expect.element(page.getByText('Next')).toHaveFocus();
  expect(document.querySelector('[role=menu]')).toBeNull();
});

test('a menu that its caller controls only reports the wish to close', async () => {
  const onOpenChange = vi.fn();
  // With `open` fixed to false, pressing the trigger neither opens the menu nor reports anything.
  const screen = await render(<Menu open={false} onOpenChange={onOpenChange} />);
  await userEvent.click(page.getByText('More'));
  expect(onOpenChange).not.toHaveBeenCalled();
  await screen.rerender(<Menu open onOpenChange={onOpenChange} />);
  // Share has no handler of its own, yet choosing it still reports `false` once. The menu stays
  // visible because the test never passes the new state back.
  await userEvent.click(item('Share'));
  expect(onOpenChange).toHaveBeenCalledExactlyOnceWith(false);
  await expect.element(item('Share')).toBeVisible();
});

test('parts of a menu fail outside it', async () => {
  // React logs errors thrown while rendering, so the console is muted for this expected failure
  // and restored afterwards.
  const silenced = vi.spyOn(console, 'error').mockReturnValue();
  await expect(render(<ActionMenuItem>Edit</ActionMenuItem>)).rejects.toThrow(
    'ActionMenu components must be wrapped in <ActionMenu />',
  );
  silenced.mockRestore();
});

test('a tooltip shows for pointer and keyboard, a pressed flyout for neither', async () => {
  await render(
    <>
      <Tooltip content="Seen by all">
        <button type="button">Help</button>
      </Tooltip>
      <Flyout content="Details" onClicking>
        <button type="button">Info</button>
      </Flyout>
    </>,
  );
  const help = page.getByText('Help');
  const info = page.getByText('Info');
  const hasPanel = () => document.querySelector('[role=tooltip]') !== null;
  // The pointer goes from the tooltip's button to the flyout's. The first panel must go and no
  // second one may come, since `onClicking` makes the flyout wait for a press.
  await userEvent.hover(help);
  await expect.element(help).toHaveAccessibleDescription('Seen by all');
  await userEvent.hover(info);
  await expect.poll(hasPanel).toBe(false);
  // Tab visits the two buttons in turn: focus shows the tooltip on Help, and moving on to Info
  // hides it without opening the flyout.
  await userEvent.keyboard('{Tab}');
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('Seen by all');
  await userEvent.keyboard('{Tab}');
  await expect.poll(hasPanel).toBe(false);
  await userEvent.click(info);
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('Details');
  await userEvent.keyboard('{Escape}');
  await expect.poll(hasPanel).toBe(false);
});

test('a tap on a help sign shows its tooltip until the next tap elsewhere', async () => {
  await render(
    <Tooltip content="Seen by all">
      <button type="button">Help</button>
    </Tooltip>,
  );
  const help = page.getByText('Help').element();
  const finger = { bubbles: true, pointerType: 'touch' };
  // The order in which a browser reports a finger's tap: the pointer already leaves when the
  // finger lifts, before the click arrives. A tooltip that treated this like a mouse would close
  // at once.
  for (const type of ['pointerover', 'pointerdown', 'pointerup', 'pointerout', 'click'])
    help.dispatchEvent(new PointerEvent(type, finger));
  // The pause gives a delayed closing time to happen; checked straight away, the tooltip might be
  // seen just before it vanished.
  await new Promise((done) => setTimeout(done, 250));
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('Seen by all');
  document.body.dispatchEvent(new PointerEvent('pointerdown', finger));
  await expect.poll(() => document.querySelector('[role=tooltip]')).toBeNull();
});

test('a popover stands at its anchor, takes the focus and gives it back', async () => {
  await render(
    <Popover.Root>
      <Popover.Anchor>
        <i style={{ position: 'absolute', left: 200, top: 100, width: 40, height: 20 }} />
      </Popover.Anchor>
      <Popover.Trigger>
        <button type="button">Open</button>
      </Popover.Trigger>
      <Popover.Content align="start" style={{ width: 100 }}>
        <Popover.Close aria-label="Close" />
      </Popover.Content>
    </Popover.Root>,
  );
  // The trigger is pressed, but the place comes from the anchor. With `align="start"` the left
  // edges meet at 200. The anchor ends at 100 + 20 = 120 and the popover begins four pixels lower,
  // at 124. The left edge is polled because the position may settle after the focus has moved.
  await userEvent.click(page.getByText('Open'));
  const close = page.getByRole('button', { name: 'Close' });
  await expect.element(close).toHaveFocus();
  await expect.poll(() => dialog.element().getBoundingClientRect().left).toBe(200);
  expect(dialog.element().getBoundingClientRect().top).toBe(124);
  await userEvent.click(close);
  await expect.element(page.getByText('Open')).toHaveFocus();
});

test('a tall popover leaves the page where it is, also when it begins beneath the header', async () => {
  // The scroll padding plays the part of a fixed header. Focusing something normally scrolls it
  // clear of that strip, and a popover of 95vh can hardly avoid reaching into it.
  document.documentElement.style.scrollPaddingTop = '100px';
  await render(
    <div style={{ height: 3000, paddingTop: 500 }}>
      <Popover.Root>
        <Popover.Trigger>
          <button type="button">Open</button>
        </Popover.Trigger>
        <Popover.Content style={{ width: 100, height: '95vh' }}>
          <Popover.Close aria-label="Close" />
        </Popover.Content>
      </Popover.Root>
    </div>,
  );
  window.scrollTo(0, 300);
  await userEvent.click(page.getByText('Open'));
  await expect.element(page.getByRole('button', { name: 'Close' })).toHaveFocus();
  // Put back before the last assertion, so that a failure there does not leave the padding to
  // later tests.
  document.documentElement.style.scrollPaddingTop = '';
  expect(window.scrollY).toBe(300);
});

test('the keys of a select start at its current value, whoever picked it', async () => {
  const onChange = vi.fn();
  await render(<FruitSelect onChange={onChange} />);
  const trigger = page.getByRole('combobox', { name: 'Fruit' });
  await userEvent.click(trigger);
  // Four steps over three options must still end on Plum: the highlight stops at the last option
  // and does not go round as in a menu.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}{ArrowDown}{Enter}');
  expect(onChange).toHaveBeenLastCalledWith('Plum');
  await userEvent.click(trigger);
  // The list opens again at Plum, the current value, so one step up gives Pear.
  await userEvent.keyboard('{ArrowUp}');
  expect(activeOption()).toBe('Pear');
  // This time the pointer picks. Enter then opens the list again, and the highlight must start at
  // Apple rather than where the keys last stood.
  await userEvent.click(page.getByRole('option', { name: 'Apple' }));
  await userEvent.keyboard('{Enter}');
  expect(activeOption()).toBe('Apple');
  await userEvent.keyboard('{Tab}');
  expect(onChange).toHaveBeenLastCalledWith('Apple');
  expect(activeOption()).toBeUndefined();
});

test('the list of a select stays in view on a phone that lies on its side', async () => {
  const cities = Array.from({ length: 20 }, (_, id) => ({ id }));
  // The trigger stands about halfway down a window only 390 pixels high, so twenty options fit
  // neither above nor below it. The list has to shrink, yet stay taller than 100 pixels to be of
  // use.
  await page.viewport(844, 390);
  await render(
    <div style={{ paddingTop: 180 }}>
      <SingleSelect options={cities} optionLabel={({ id }) => `City ${id}`} onChange={() => {}} />
    </div>,
  );
  await userEvent.click(page.getByRole('combobox'));
  // A function, because a rectangle is a snapshot and each poll needs a fresh one.
  const list = () => page.getByRole('listbox').element().getBoundingClientRect();
  await expect.poll(() => list().top >= 0 && list().bottom <= 390 && list().height > 100).toBe(true);
  // The window size outlives the test, so it is set back for those that follow.
  await page.viewport(1280, 800);
});

test('a searchable select opens by typing; Enter picks, Tab does not', async () => {
  const onChange = vi.fn();
  await render(<FruitSelect searchable onChange={onChange} />);
  const input = page.getByRole('combobox', { name: 'Fruit' });
  await userEvent.type(input, 'P');
  await expect.element(page.getByRole('option', { name: 'Pear' })).toBeVisible();
  await userEvent.keyboard('{Enter}');
  // Enter before any arrow key picks nothing, and Tab after one closes the list without picking
  // either.
  await userEvent.keyboard('{ArrowDown}{Tab}');
  expect(onChange).not.toHaveBeenCalled();
  expect(document.querySelector('[role=listbox]')).toBeNull();
  // The "P" is still in the field, so the text becomes "Pl" and leaves Plum alone. A mere "l"
  // would also match Apple, which comes first.
  await userEvent.type(input, 'l');
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(onChange).toHaveBeenCalledExactlyOnceWith('Plum');
});

test('a filter applies what is ticked and forgets what is not applied', async () => {
  const onApply = vi.fn();
  const options = FRUITS.map(({ id }) => ({ id, label: id, selected: id === 'Pear' }));
  await render(
    <Filter
      options={options}
      onApply={onApply}
      triggerLabel="Fruit"
      clearButtonText="Clear"
      applyButtonText="Apply"
    />,
  );
  const trigger = page.getByRole('button', { name: /^Fruit/ });
  const tick = (name: string) => userEvent.click(page.getByLabelText(name));
  await userEvent.click(trigger);
  // The ticked option moves to the top when the filter opens; the others keep their order.
  expect([...document.querySelectorAll('label')].map((label) => label.textContent)).toEqual([
    'Pear',
    'Apple',
    'Plum',
  ]);
  // The count on the trigger follows the ticks at once, from one to two. Closing by the trigger
  // drops the tick that was not applied, and the count falls back to one.
  await tick('Apple');
  await expect.element(trigger).toHaveTextContent('Fruit2');
  await userEvent.click(trigger);
  await expect.element(trigger).toHaveTextContent('Fruit1');

  await userEvent.click(trigger);
  // Clear is pressed with the keyboard because the point is where the focus goes next: to Apply,
  // not lost. Escape then discards the clearing.
  page.getByRole('button', { name: 'Clear' }).element().focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('button', { name: 'Apply' })).toHaveFocus();
  await userEvent.keyboard('{Escape}');

  await userEvent.click(trigger);
  // The search ignores case and surrounding spaces, so this finds Plum alone.
  await userEvent.fill(page.getByRole('searchbox'), '  PLU ');
  expect(document.querySelectorAll('label')).toHaveLength(1);
  await tick('Plum');
  await userEvent.click(page.getByText('Apply'));
  expect(onApply).toHaveBeenCalledOnce();
  // Apply hands over the complete list in its original order, Apple, Pear, Plum, and not just what
  // the search left visible. Pear is still ticked because the clearing was never applied.
  expect(onApply.mock.calls[0]?.[0].map(({ selected }: { selected: boolean }) => selected)).toEqual([
    false,
    true,
    true,
  ]);
  // The caller's own objects stay untouched, and the trigger shows two although the `options` prop
  // still marks one.
  expect(options.map(({ selected }) => selected)).toEqual([false, true, false]);
  await expect.element(trigger).toHaveTextContent('Fruit2');
});
