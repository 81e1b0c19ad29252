import { createRef } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type SwitchHandle, SwitchToggle } from './SwitchToggle';

test('a switch answers clicks, keys and its handle, and nothing while it is disabled', async () => {
  const onToggle = vi.fn();
  const handle = createRef<SwitchHandle>();
  const draw = (disabled: boolean) => <SwitchToggle ref={handle} label="Push" {...{ disabled, onToggle }} />;
  const screen = await render(draw(false));
  const toggle = screen.getByRole('switch', { name: 'Push' });
  await toggle.click();
  await userEvent.keyboard('{Enter}');
  await userEvent.keyboard(' ');
  expect(onToggle.mock.calls).toEqual([[true], [false], [true]]);
  handle.current?.toggle(false, true);
  await expect.element(toggle).toHaveAttribute('aria-checked', 'false');
  await screen.rerender(draw(true));
  await userEvent.keyboard('{Enter}');
  handle.current?.toggle();
  await expect.element(toggle).toHaveAttribute('aria-checked', 'false');
  expect(onToggle).toHaveBeenCalledTimes(3);
});
