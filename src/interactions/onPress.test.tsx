/*
 * Checks in a browser that a component made by `onPress` calls `leave` and shows a message when
 * its code fails to load, and that mounting it again brings it up.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { onPress } from './onPress';

test('a menu whose code does not come with a second try says so and is taken away: the next press opens it', async () => {
  const fetchCode = vi.fn(async () => () => <b>Menu</b>);
  const lost = new TypeError('Failed to fetch dynamically imported module');
  // Both tries of the first mount are used up here, so the third call is the first to give the
  // component.
  fetchCode.mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  const leave = vi.fn();
  const Menu = onPress(fetchCode, leave);

  const first = await render(<Menu />);
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  await vi.waitFor(() => expect(document.querySelector('.growl')?.textContent).toBeTruthy());
  await first.unmount();
  await expect.element((await render(<Menu />)).getByText('Menu')).toBeVisible();
  document.querySelector('.growl')?.remove();
});
