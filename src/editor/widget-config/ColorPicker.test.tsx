/*
 * Drives the colour picker in a browser through its swatch, a preset and the typed fields, and
 * checks the text handed to onChange for each.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ColorPicker } from './ColorPicker';

test('a colour is hexadecimal, unless it was typed in parts or lets something through', async () => {
  const onChange = vi.fn();
  // The spy does not feed a new value back, so each change starts from red again: after 7 for
  // green, the alpha of 0,5 still gives green 0.
  await render(<ColorPicker value="#ff0000" presetColors={['#00ff00']} onChange={onChange} />);
  await page.getByTestId('color-picker-swatch').click();
  await page.getByTitle('#00ff00').click();
  expect(onChange).toHaveBeenLastCalledWith('#00ff00');
  await userEvent.fill(page.getByLabelText('color.g'), '7');
  expect(onChange).toHaveBeenLastCalledWith('rgba(255, 7, 0, 1)');
  await userEvent.fill(page.getByLabelText('color.a'), '0,5');
  expect(onChange).toHaveBeenLastCalledWith('rgba(255, 0, 0, 0.5)');
  // Three digits are doubled one by one: 0af becomes 00aaff.
  await userEvent.fill(page.getByLabelText('color.hex'), '0af');
  expect(onChange).toHaveBeenLastCalledWith('#00aaff');
  onChange.mockClear();
  // Half a number, or one too large, is no colour.
  await userEvent.fill(page.getByLabelText('color.r'), '300');
  expect(onChange).not.toHaveBeenCalled();
});
