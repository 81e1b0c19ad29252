/*
 * Checks in a real browser, where layout and focus can be measured, that PopoverMenu lines up with
 * its button in both writing directions and that a changed closesOn shuts it.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { RtlContext } from '../direction';
import { ChatThemeProvider } from '../theme';
import { PopoverMenu, PopoverMenuItem } from './PopoverMenu';

// The menu is placed at the button's end, which is the right edge from left to right and the left
// edge from right to left.
test.each([
  ['from left to right', false, 'right'],
  ['from right to left', true, 'left'],
] as const)('%s, a menu ends where its button does', async (_, isRtl, edge) => {
  await render(
    <ChatThemeProvider>
      <RtlContext value={isRtl}>
        <div dir={isRtl ? 'rtl' : undefined} style={{ width: 60, margin: '0 auto' }}>
          <PopoverMenu content={<PopoverMenuItem text="Archive" onClick={() => {}} />}>
            <button type="button">Options</button>
          </PopoverMenu>
        </div>
      </RtlContext>
    </ChatThemeProvider>,
  );
  const button = page.getByRole('button', { name: 'Options' }).element() as HTMLElement;
  button.click();
  const edgeOf = (element: Element) => Math.round(element.getBoundingClientRect()[edge]);
  // Polls because the position is set only after the menu has opened. The menu is at least 160px
  // wide and the button's box 60px, so aligning the wrong edges would show.
  await expect.poll(() => edgeOf(page.getByRole('menu').element())).toBe(edgeOf(button));
});

// Opening stores the value 1; after the rerender with 2 the stored value no longer matches, so the
// menu is closed. The second click stores 2 and opens it again.
test('an open menu closes when what it is about has changed, and opens again', async () => {
  const menu = (change: number) => (
    <ChatThemeProvider>
      <PopoverMenu content={<PopoverMenuItem text="Archive" onClick={() => {}} />} closesOn={change}>
        <button type="button">Options</button>
      </PopoverMenu>
    </ChatThemeProvider>
  );
  const { rerender } = await render(menu(1));
  const button = page.getByRole('button', { name: 'Options' });
  await button.click();
  await expect.element(page.getByRole('menu')).toBeVisible();
  await rerender(menu(2));
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
  await expect.element(button).toHaveFocus();
  await button.click();
  await expect.element(page.getByRole('menu')).toBeVisible();
});
