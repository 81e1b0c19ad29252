/*
 * Drives one SwitchToggle in a real browser by clicks, keys, its row's label and its handle. The
 * spy, the handle and the switch's own state last for the whole run, so each step starts from what
 * the former one left.
 */
import { createRef } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type SwitchHandle, SwitchToggle } from './SwitchToggle';

test('a switch answers clicks, also on its label, keys and its handle, and nothing while it is disabled', async () => {
  const onToggle = vi.fn();
  const handle = createRef<SwitchHandle>();
  const draw = (disabled: boolean) => (
    <div className="with-switch">
      <span>On the phone</span>
      <SwitchToggle ref={handle} label="Push" {...{ disabled, onToggle }} />
    </div>
  );
  const screen = await render(draw(false));
  const toggle = screen.getByRole('switch', { name: 'Push' });
  await toggle.click();
  await userEvent.keyboard('{Enter}');
  await userEvent.keyboard(' ');
  await screen.getByText('On the phone').click();
  await screen.getByText('On the phone').click();
  // The switch starts off and each press flips it, so five presses alternate from true; the last
  // leaves it on.
  expect(onToggle.mock.calls).toEqual([[true], [false], [true], [false], [true]]);
  // Silent, so it turns off without a sixth report.
  handle.current?.toggle(false, true);
  await expect.element(toggle).toHaveAttribute('aria-checked', 'false');
  await screen.rerender(draw(true));
  await screen.getByText('On the phone').click();
  toggle.element().focus();
  await userEvent.keyboard('{Enter}');
  handle.current?.toggle();
  await expect.element(toggle).toHaveAttribute('aria-checked', 'false');
  expect(onToggle).toHaveBeenCalledTimes(5);
});
