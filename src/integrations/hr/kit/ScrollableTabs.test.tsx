/*
 * Renders `ScrollableTabs` with lazy panels and checks which panels are in the DOM after each
 * step, and what happens when the chosen tab vanishes before its panel is shown.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { ScrollableTabs } from './ScrollableTabs';

const entries = (...names: string[]) =>
  names.map((name) => ({ id: name, name, content: <p>About {name}</p> }));

test('a panel is drawn when it is first shown, and the first one stands in for a tab that goes', async () => {
  const changed = vi.fn();
  const tabs = (...names: string[]) => (
    <ScrollableTabs contents={entries(...names)} renderHiddenToDOM="lazy" onChangedTab={changed} />
  );
  const page = await render(tabs('A', 'B', 'C'));
  expect(page.container.textContent).not.toContain('About B');
  await page.getByRole('tab', { name: 'B' }).click();
  await expect.element(page.getByText('About B')).toBeVisible();
  // A is hidden by now but was seen before, so "lazy" keeps it in the DOM.
  expect(page.container.textContent).toContain('About A');
  expect(page.container.textContent).not.toContain('About C');
  expect(changed.mock.calls).toEqual([['B']]);

  // It goes while its panel is on the way.
  (page.getByRole('tab', { name: 'C' }).element() as HTMLElement).click();
  // The click has selected C, but its panel is due only after the fade of 150 ms; this render
  // drops C within that time.
  await page.rerender(tabs('A', 'B'));
  // Longer than the fade, so the timer of the click has run and found C gone.
  await new Promise((resolve) => setTimeout(resolve, 200));
  await expect.element(page.getByText('About A')).toBeVisible();
  // Still just the call for B: falling back to A is not reported.
  expect(changed).toHaveBeenCalledTimes(1);
  await expect.element(page.getByRole('tab', { selected: true })).toHaveTextContent('A');
});
