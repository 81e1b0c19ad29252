/*
 * Checks the colour helpers by plain values, and the way from a branch through the store to the
 * custom properties of the real document. The last two tests measure rendered icon signs, so they
 * depend on the layout of a real browser.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { IconGlyph } from '../icons/IconGlyph';
import { initThemeFromBranch } from './branchTheme';
import { type ColorChannels, colorLuminance, parseHexColor, toRgbaString } from './colorUtils';
import { appThemeStore } from './index';

// Half of 255 is 127.5 and becomes 128. Opacities outside 0 to 1 are held at the nearer end, so 2
// gives 255 and -1 gives 0. Without an opacity the colour is opaque.
test.each<[string | undefined, number | undefined, ColorChannels | null]>([
  ['#abc', 0.5, [170, 187, 204, 128]],
  ['AABBCC', undefined, [170, 187, 204, 255]],
  ['#000', 2, [0, 0, 0, 255]],
  ['#000', -1, [0, 0, 0, 0]],
  ['ab', undefined, null],
  ['red', undefined, null],
  [undefined, undefined, null],
])('the colour %s with opacity %s is %o', (text, alpha, channels) => {
  expect(parseHexColor(text, alpha)).toEqual(channels);
});

test('channels become text and luminance', () => {
  // 128 / 255 is about 0.502, which two decimals turn back into 0.5.
  expect(toRgbaString([170, 187, 204, 128])).toBe('rgba(170, 187, 204, 0.5)');
  expect([colorLuminance([255, 255, 255, 255]), colorLuminance()]).toEqual([255, 256]);
});

test('the theme follows the branch and tells only of changes', async () => {
  const branch = { colors: { backgroundColor: '#ffffff', textColor: '#123456' } };
  vi.spyOn(AuthMgr, 'getBranch').mockReturnValue(branch as never);
  const listener = vi.fn();
  appThemeStore.subscribe(listener);
  initThemeFromBranch();
  AuthMgr.emit('branchChanged', branch as never);
  // The first call comes from the initial merge; the event with an unchanged branch must add none.
  expect(listener).toHaveBeenCalledOnce();
  expect(appThemeStore.get().colors).toMatchObject({ clientPrimary: '#ffffff', clientSecondary: '#123456' });

  const page = getComputedStyle(document.documentElement);
  expect(page.getPropertyValue('--color-client-primary-a11y')).toBe(appThemeStore.get().bgColorDarkened2);
  // The mocked getter keeps returning this same object, so changing it in place is what the next
  // event finds.
  branch.colors.backgroundColor = '#654321';
  AuthMgr.emit('branchChanged', branch as never);
  expect(page.getPropertyValue('--color-client-primary')).toBe('#654321');
});

test('a sign keeps its distance from the text beside it, in both directions', async () => {
  const { container } = await render(
    <p dir="rtl">
      <IconGlyph char="p" style={{ marginInlineEnd: 8 }} /> Name
    </p>,
  );
  // In a text from right to left the inline end is the left side. A sign with a left-to-right
  // direction of its own would have the margin on the right.
  expect(getComputedStyle(container.querySelector('.we-icon') as Element).marginLeft).toBe('8px');
});

test('a sign has its room before the font is there; an entry without one gives none away', async () => {
  // At this size 1em is 15 px, more than a serif "i" takes by itself, so the width has to come
  // from the sign's own rules.
  const style = { display: 'inline-block', font: '15px serif' };
  const { container } = await render(['i', ''].map((char) => <IconGlyph key={char} {...{ char, style }} />));
  const [sign, none] = container.querySelectorAll('span');
  expect(sign?.offsetWidth).toBeGreaterThanOrEqual(15);
  expect(none?.offsetWidth).toBe(0);
});
