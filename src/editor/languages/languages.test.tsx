/*
 * Renders the language chooser in a browser, drives the older switcher through its own methods and
 * checks the arithmetic of the tab strip. Both components get the handlers in heard, and the tests
 * read from the recorded calls which locales were added, removed or switched to. The branch offers
 * four locales throughout. Handlers and open dialogs are shared by the whole module, so both are
 * reset after each test; otherwise calls[0] or the first open dialog could belong to an earlier
 * one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { openDialogs } from '@/design/legacy/openDialogs';
import { MultiLanguageChooser } from './MultiLanguageChooser';
import { TranslationSwitcher } from './TranslationSwitcher';
import { edgesInView, offsetAfter, offsetToShow } from './tabScroll';
import './languages.css';

/**
 * Flags are off until a test changes this spy. clearAllMocks empties the recorded calls but keeps
 * implementations, so what the last test sets here also holds for its second row.
 */
const has = vi.spyOn(FlagMgr, 'has').mockReturnValue(false);
i18n.setBranchLocales({ availableLocales: ['de_CH', 'de_DE', 'en_US', 'fr_FR'], defaultLocale: 'en_US' });

const heard = { onAdd: vi.fn(), onSwitch: vi.fn(), onRemove: vi.fn(), onAutoTranslate: vi.fn() };
afterEach(() => {
  vi.clearAllMocks();
  for (const dialog of Object.values(openDialogs)) dialog.hide();
});

const show = (contentLocales: string[]) =>
  render(<MultiLanguageChooser selectedLocale="en_US" contentLocales={contentLocales} {...heard} />);

test('several languages are added at once, as the branch writes them, and the last is shown', async () => {
  const page = await show(['en_US']);
  await page.getByTitle('selects.locale-select.add-locale.label').click();
  await page.getByRole('combobox').first().click();
  await userEvent.keyboard('{ArrowDown}{Enter}');
  await page.getByText('MultiLanguage.select-all').click();
  // The list closes by itself, without the window around it.
  await userEvent.keyboard('{Escape}');
  await page.getByText('MultiLanguage.add.copy-content').click();
  await page.getByRole('button', { name: 'MultiLanguage.add.button.text' }).click();
  const [added, isCopy, source] = heard.onAdd.mock.calls[0] ?? [];
  // Sorted in a copy, since the order does not count here. added keeps its own order, so at(-1)
  // below is the last locale as the chooser reported it.
  expect([[...added].sort(), isCopy, source]).toEqual([['de_CH', 'de_DE', 'fr_FR'], true, 'en_US']);
  expect(heard.onSwitch).toHaveBeenLastCalledWith(added.at(-1), true);
});

test('one language stays', async () => {
  const page = await show(['en_US', 'fr_FR']);
  await page.getByTitle('selects.locale-select.remove-locale.label').click();
  await page.getByRole('combobox').click();
  // Both locales of the contents are now marked for removal, which would leave none.
  await page.getByText('MultiLanguage.select-all').click();
  await userEvent.keyboard('{Escape}');
  const remove = page.getByRole('button', { name: 'MultiLanguage.remove.button.text' });
  await expect.element(remove).toBeDisabled();
  await expect.element(page.getByRole('alert')).toHaveTextContent('MultiLanguage.remove-all-languages-error');
});

test('the arrow keys lead from language to language, and end at the last', async () => {
  // en_US is second in this list, yet its tab comes first: it has the focus, ArrowLeft finds
  // nothing before it and ArrowRight leads to fr_FR.
  const page = await show(['fr_FR', 'en_US']);
  const tabs = page.getByRole('tab');
  await expect.element(tabs.nth(0)).toHaveFocus();
  await userEvent.keyboard('{ArrowLeft}');
  expect(heard.onSwitch).not.toHaveBeenCalled();
  await userEvent.keyboard('{ArrowRight}');
  expect(heard.onSwitch).toHaveBeenCalledWith('fr_FR', false);
});

test('tabs without room slide into view, at most as far as there are any', () => {
  const strip = { visible: 500, list: 900 };
  expect(offsetToShow({ start: 100, end: 200 }, strip)).toBe(0);
  // 520 lies beyond 500 + 1, and 350 + 500 stays within 900, so the tab moves to the left edge,
  // clear of the button: 350 - 44 = 306.
  expect(offsetToShow({ start: 350, end: 520 }, strip)).toBe(306);
  // 800 + 500 passes the end of the list, so the strip goes to its end and a button's width
  // further: 900 + 44 - 500 = 444.
  expect(offsetToShow({ start: 800, end: 900 }, strip)).toBe(444);
  expect(offsetAfter(0, strip)).toBe(300);
  // Only 900 - (500 + 300) = 100 pixels are left, less than a full step of 300.
  expect(offsetAfter(300, strip)).toBe(400);
  expect(edgesInView(400, strip, 120, 120)).toEqual({ isFirstInView: false, isLastInView: true });
  // The only one is as wide as its strip, but for a fraction.
  const inView = { isFirstInView: true, isLastInView: true };
  expect(edgesInView(0, { visible: 105, list: 105 }, 105.09, 105.09)).toEqual(inView);
});

test.each(['tabbar', 'simple'] as const)('the older switcher (%s) adds and removes', async (mode) => {
  has.mockImplementation((name) => name === 'CONTENT_TRANSLATION');
  vi.spyOn(AuthMgr, 'getBranchConfig').mockReturnValue({ internalTranslationEnabled: true });
  const switcher = new TranslationSwitcher({ ...heard, mode, allowCopy: true, locales: ['fr_FR', 'en_US'] });
  expect([switcher.currentLocale, switcher.remainingLocales]).toEqual(['en_US', ['de_CH', 'de_DE']]);

  await switcher._addLocale();
  // Has to be set before OK is pressed. It holds for one call, so the second press succeeds.
  heard.onAutoTranslate.mockRejectedValueOnce({ type: 'unknown-error' });
  const dialog = Object.values(openDialogs)[0];
  await vi.waitFor(() => expect(dialog?.widget?.querySelector('#copy-toggle')).not.toBeNull());
  dialog?.widget?.querySelector<HTMLElement>('#copy-toggle')?.click();
  // click() returns undefined, so the expectation after ?? runs in either case: without the toggle
  // it fails and waitFor tries again, with it the wait ends after a single click.
  await vi.waitFor(
    () =>
      dialog?.widget?.querySelector<HTMLElement>('#autotranslation-toggle')?.click() ??
      expect(dialog?.widget?.querySelector('#autotranslation-toggle')).not.toBeNull(),
  );
  await vi.waitFor(() =>
    expect(dialog?.widget?.querySelector('#autotranslation-toggle')?.ariaChecked).toBe('true'),
  );
  dialog?.okButton?.click();
  // After a failure it can be tried again.
  await vi.waitFor(() => expect(heard.onAutoTranslate).toHaveBeenCalledTimes(1));
  await vi.waitFor(() => expect(dialog?.okButton?.disabled).toBe(false));
  // The failed translation has added nothing: de_CH joins the list only after the second press.
  expect(switcher.getLocales()).toEqual(['en_US', 'fr_FR']);
  dialog?.okButton?.click();
  await vi.waitFor(() => expect(switcher.getLocales()).toEqual(['de_CH', 'en_US', 'fr_FR']));
  expect(heard.onAutoTranslate).toHaveBeenLastCalledWith('en_US', 'de_CH');
  expect(switcher.currentLocale).toBe('de_CH');

  switcher._removeLocale('fr_FR');
  // The newest dialog is the question about removal; the one for adding may still be registered
  // before it.
  Object.values(openDialogs).at(-1)?.okButton?.click();
  expect(heard.onRemove).toHaveBeenCalledWith('fr_FR');
  expect(heard.onSwitch).toHaveBeenLastCalledWith('de_CH', true);
});
