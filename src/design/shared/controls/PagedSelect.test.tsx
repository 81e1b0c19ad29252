/*
 * Runs PagedSelect in a browser with mocked loaders and checks which requests go out, which
 * options remain and what the keys do. The loaders answer by offset or by typed text, and some
 * hold back or lose an answer, to test the order of answers and the repeated requests. The last
 * test puts the select into a ModalContainer, as both react to Escape.
 */
import type { FormEvent } from 'react';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { provideOnDemand } from '@/core/on-demand';
import { ModalContainer } from './ModalContainer';
import { PagedSelect } from './PagedSelect';

/**
 * `range(3, 2)` gives the values '3' and '4' with the labels "Page 3" and "Page 4".
 */
const range = (from: number, count: number) =>
  Array.from({ length: count }, (_, index) => ({
    value: String(from + index),
    label: `Page ${from + index}`,
  }));

test('pages follow while there is room, and when the arrow keys come to the end', async () => {
  // The loader leaves out most of what the platform sends.
  const loadOptions = vi.fn(async (_text: string, _loaded: unknown, from = 0) => ({
    options: range(from, 3),
    hasMore: from < 12,
    additional: from + 3,
  }));
  await render(<PagedSelect aria-label="Source" loadOptions={loadOptions} />);
  await userEvent.click(page.getByRole('combobox'));
  await expect.element(page.getByRole('option').nth(8)).toBeInTheDocument();
  // Three options a page give 3, 6 and 9; the loader is asked until there are at least 8, hence
  // three calls.
  expect(loadOptions).toHaveBeenCalledTimes(3);
  await userEvent.keyboard('{ArrowDown>8/}');
  // Reaching the end asks from 9 and, as 12 options are still too few, from 12. That page says
  // `hasMore: false`, so 15 options are the end.
  await expect.element(page.getByRole('option', { name: 'Page 14' })).toBeInTheDocument();
  expect(page.getByRole('option').elements()).toHaveLength(15);
});

test('an older answer does not replace a newer one, and Enter never sends the form', async () => {
  const onSubmit = vi.fn((event: FormEvent) => event.preventDefault());
  const late = Promise.withResolvers<void>();
  const loadOptions = vi.fn(async (text: string) => {
    // Only the answer to 'a' is held back; other texts are answered at once.
    if (text === 'a') await late.promise;
    return { options: [{ value: text, label: `Found ${text}` }], hasMore: false };
  });
  await render(
    <form onSubmit={onSubmit}>
      <PagedSelect aria-label="Source" loadOptions={loadOptions} />
    </form>,
  );
  const input = page.getByRole('combobox');
  await userEvent.fill(input, 'a');
  await userEvent.keyboard('{Enter}');
  // The request leaves after a typing pause. Without this wait 'ab' could replace 'a' before it
  // was ever asked for, and there would be no older answer to test.
  await vi.waitFor(() => expect(loadOptions).toHaveBeenLastCalledWith('a', [], undefined));
  await userEvent.fill(input, 'ab');
  const option = page.getByRole('option');
  await expect.element(option).toHaveTextContent('Found ab');
  // The answer to 'a' arrives now, when 'ab' is already shown, and has to be dropped.
  late.resolve();
  await late.promise;
  await userEvent.keyboard('{ArrowDown}');
  expect(option.element().textContent).toBe('Found ab');
  expect(onSubmit).not.toHaveBeenCalled();
});

test('options that were lost come when the menu opens again', async () => {
  const loadOptions = vi.fn(async () => ({ options: range(0, 2), hasMore: false }));
  // Holds for one call, the request made on mounting; later calls use the loader above.
  loadOptions.mockRejectedValueOnce(new Error('lost'));
  await render(<PagedSelect aria-label="Source" loadOptions={loadOptions} />);
  await vi.waitFor(() => expect(loadOptions).toHaveBeenCalled());
  await userEvent.click(page.getByRole('combobox'));
  await expect.element(page.getByRole('option', { name: 'Page 1' })).toBeVisible();
});

test('a page that was lost is told, and comes when somebody scrolls to the end again', async () => {
  const show = vi.fn();
  provideOnDemand({ growl: async () => ({ showGrowl: show }) } as never);
  const loadOptions = vi.fn(async (_text: string, _loaded: unknown, from = 0) => {
    // The mock has already recorded the running call, so this hits the second request, and a third
    // one succeeds.
    if (loadOptions.mock.calls.length === 2) throw new Error('lost');
    return { options: range(from, 10), hasMore: from < 10, additional: from + 10 };
  });
  await render(<PagedSelect aria-label="Source" loadOptions={loadOptions} />);
  await userEvent.click(page.getByRole('combobox'));
  // From the first option the focus wraps round to the last, which scrolls the menu to its end.
  await userEvent.keyboard('{ArrowUp}');
  await vi.waitFor(() => expect(show).toHaveBeenCalledOnce());
  expect(page.getByRole('option').elements()).toHaveLength(10);
  // Goes to the top and wraps to the end again, so that the list scrolls anew and asks for the
  // lost page.
  await userEvent.keyboard('{Home}{ArrowUp}');
  await expect.element(page.getByRole('option', { name: 'Page 19' })).toBeInTheDocument();
});

test('Escape closes the open menu first, then the modal around it', async () => {
  const onAfterClose = vi.fn();
  const loadOptions = async () => ({ options: range(0, 2), hasMore: false });
  await render(
    <ModalContainer
      aria-label="Form"
      onAfterClose={onAfterClose}
      render={() => <PagedSelect aria-label="Source" loadOptions={loadOptions} />}
    />,
  );
  await userEvent.click(page.getByRole('combobox'));
  await expect.element(page.getByRole('option').first()).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('option').first()).not.toBeInTheDocument();
  // The page is still locked against scrolling, so the first Escape has left the modal open.
  expect(document.documentElement.style.overflow).toBe('hidden');
  await userEvent.keyboard('{Escape}');
  // Comes only after the modal has faded, hence the wait.
  await vi.waitFor(() => expect(onAfterClose).toHaveBeenCalledOnce());
  expect(page.getByRole('dialog').elements()).toEqual([]);
  expect(document.documentElement.style.overflow).toBe('');
});
