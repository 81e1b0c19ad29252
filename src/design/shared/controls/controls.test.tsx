/*
 * Tests modals, the search field, the entity select and portals in a real browser, because they
 * depend on real focus, typing and timers. Question and Step hold the open state and pass it to
 * SharedModal as isShown; onClose sets it to false, which takes the dialog away. The other tests
 * render a control directly and watch spies or the document.
 */
import { type ReactNode, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { UIPortal } from '../UIPortal';
import { EntitySelect } from './EntitySelect';
import { SharedModal } from './SharedModal';
import { StyledSearch } from './StyledSearch';

/**
 * The field focuses itself through its ref once it is mounted, so the opener has lost the keyboard
 * before the modal closes.
 */
function Question() {
  const [isShown, setIsShown] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setIsShown(true)}>
        Ask
      </button>
      <SharedModal
        isShown={isShown}
        onClose={() => setIsShown(false)}
        ground={{ 'data-testid': 'ground' }}
        content={() => <input aria-label="Answer" ref={(field) => field?.focus()} />}
      />
    </>
  );
}

test('a press beside a modal gives the keyboard back to what opened it', async () => {
  await render(<Question />);
  const opener = page.getByRole('button', { name: 'Ask' });
  await opener.click();
  await expect.element(page.getByRole('textbox', { name: 'Answer' })).toHaveFocus();
  // A point near the corner, since a click at the middle of the ground could land on the dialog
  // instead.
  await page.getByTestId('ground').click({ position: { x: 5, y: 5 } });
  await expect.element(page.getByTestId('ground')).not.toBeInTheDocument();
  await expect.element(opener).toHaveFocus();
});

/** Its button goes a moment after it was pressed, and may open a further modal. */
function Step({ name, children }: { name: string; children?: ReactNode }) {
  const [isShown, setIsShown] = useState(true);
  // Once this is set, the pressed button is unmounted while it has the focus, and the children,
  // here a further modal, are drawn.
  const [isDone, setIsDone] = useState(false);
  return (
    <>
      <SharedModal
        isShown={isShown}
        aria-label={name}
        onClose={() => setIsShown(false)}
        content={() =>
          !isDone && (
            <button type="button" onClick={() => setTimeout(() => setIsDone(true), 50)}>
              Go on
            </button>
          )
        }
      />
      {isDone && children}
    </>
  );
}

test('Escape closes the upper of two modals, also when what had the focus has gone', async () => {
  await render(
    <Step name="First">
      <Step name="Second" />
    </Step>,
  );
  // The locator is looked up anew at each use: first it finds the button of First, and after that
  // one has gone, the button of Second.
  const button = page.getByRole('button', { name: 'Go on' });
  await button.click();
  const second = page.getByRole('dialog', { name: 'Second' });
  await expect.element(second).toBeVisible();
  await button.click();
  // The focused button must be gone before Escape is pressed; otherwise the key would still start
  // inside the dialog, and the harder case would go untested.
  await expect.element(button).not.toBeInTheDocument();
  await userEvent.keyboard('{Escape}');
  await expect.element(second).not.toBeInTheDocument();
  await expect.element(page.getByRole('dialog', { name: 'First' })).toBeInTheDocument();
});

test('a search field reports the last text of a burst, and nothing that was cleared meanwhile', async () => {
  const onQuery = vi.fn();
  const onClear = vi.fn();
  const onEnter = vi.fn();
  const search = (externalValue?: string) => (
    <StyledSearch enableDebounce {...{ onQuery, onClear, onEnter, externalValue }} />
  );
  const screen = await render(search());
  const input = screen.getByRole('searchbox');
  await input.click();
  // Within the delay, however busy the machine is.
  for (const letter of 'ada') document.execCommand('insertText', false, letter);
  // Three insertions change the text to a, ad and ada, but each restarts the timer, so a single
  // report with the last text arrives.
  await vi.waitFor(() => expect(onQuery).toHaveBeenCalledExactlyOnceWith('ada'));
  await userEvent.type(input, 'm{Enter}');
  expect(onEnter).toHaveBeenCalledOnce();
  await screen.getByRole('button', { name: 'search-clear-button' }).click();
  await expect.element(input).toHaveValue('');
  // The button prevents the default of its mousedown and the form's click handler focuses the
  // input, so typing can go on after clearing.
  await expect.element(input).toHaveFocus();
  // Counted after clearing, because the text with the added m may or may not have been reported by
  // then; only later calls would be wrong.
  const reported = onQuery.mock.calls.length;
  // Longer than the default delay of 200 ms, so a timer that had survived the clearing would have
  // fired.
  await new Promise((done) => setTimeout(done, 250));
  expect(onQuery).toHaveBeenCalledTimes(reported);
  expect(onClear).toHaveBeenCalledOnce();
  // The external value goes from undefined to a defined one, and this change replaces the text.
  await screen.rerender(search('bo'));
  await expect.element(input).toHaveValue('bo');
  await screen.rerender(search(''));
  await expect.element(input).toHaveValue('');
});

test('sources answer in their order, typed words are marked as they are written', async () => {
  const selections: unknown[] = [];
  // Each source answers with one option after its own delay and records the selection it was
  // given.
  const source = (label: string, delay: number) => ({
    label,
    loadOptions: async (_text: string, selection: unknown) => {
      selections.push(selection);
      await new Promise((done) => setTimeout(done, delay));
      return { options: [{ value: label, label: `a.b ab ${label}` }], moreOptionsAvailable: false };
    },
  });
  // The source listed first answers last, so an order by arrival would put Quick on top.
  const groups = [source('Slow', 30), source('Quick', 0)];
  const onChange = vi.fn();
  const screen = await render(
    <EntitySelect
      aria-label="Audience"
      groups={groups}
      highlightInputValue
      isSingleSelect
      onChange={onChange}
    />,
  );
  const input = screen.getByRole('combobox', { name: 'Audience' });
  await userEvent.type(input, 'A.B slow');
  await expect.element(screen.getByRole('option').first()).toHaveTextContent('a.b ab Slow');
  const marked = [...document.querySelectorAll('strong')].map(({ textContent }) => textContent);
  // Slow's label matches both typed words and Quick's only the first. Case is ignored in matching
  // but kept in the label, and the bare ab stays unmarked.
  expect(marked).toEqual(['a.b', 'Slow', 'a.b']);
  await screen.getByRole('option').nth(1).click();
  expect(onChange.mock.calls[0]?.[0]).toMatchObject({ value: 'Quick' });
  expect(document.querySelector('strong')).toBeNull();
  await userEvent.type(input, 'x');
  // The next request gets the chosen option in an array, even with a single choice.
  await vi.waitFor(() => expect(selections.at(-1)).toMatchObject([{ value: 'Quick' }]));
});

test('portals share one container, which stays and is none of a text', async () => {
  const screen = await render(
    <>
      <p id="corvantel-ui-portal-container" />
      <UIPortal>one</UIPortal>
      <UIPortal>two</UIPortal>
    </>,
  );
  // Only a direct child of body counts, which leaves out the paragraph that has the same id inside
  // the rendered content.
  const containers = () => [...document.querySelectorAll('body > #corvantel-ui-portal-container')];
  await vi.waitFor(() => expect(containers().map(({ textContent }) => textContent)).toEqual(['onetwo']));
  await screen.unmount();
  expect(containers()).toHaveLength(1);
});
