/*
 * Checks the look of the design system against real computed styles: token values, icon
 * attributes, and the colours and positions of components in several states. The three style
 * sheets are put into the page once, before the first test, and stay there. Theme variables and
 * the writing direction are set on the root element, which all tests share, so each test that
 * changes them puts them back at its end.
 */
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import {
  Badge,
  Button,
  Checkbox,
  CheckCircleAltIcon,
  colorTokenStyles,
  Divider,
  designSystemStyles,
  designTokens,
  semanticTokenStyles,
  TextInput,
} from '.';

const { color } = designTokens;

// Without the sheets, the computed styles would be the browser's defaults.
beforeAll(() => {
  for (const sheet of [colorTokenStyles, semanticTokenStyles, designSystemStyles]) {
    document.head.append(Object.assign(document.createElement('style'), { textContent: sheet }));
  }
});

/**
 * The cast spares each caller a check for a missing element; `getComputedStyle` throws on null, so
 * the test fails all the same.
 */
const styleOf = (element: Element | null | undefined) => getComputedStyle(element as Element);

// Some tokens come out as fixed colours, others as references to a `--kx-` variable that a theme
// may set. The font is cut to 17 characters, enough for weight, size, line height and the start of
// the family name.
test.each([
  [color.brand600, '#006CFF'],
  [color.primaryBackgroundVivid, 'var(--kx-brand-600)'],
  [color.primaryBackgroundTransparentHover, '#D0E4FF'],
  [color.primaryBackgroundInverseHover, 'var(--kx-brand-50)'],
  [color.infoBackgroundVivid, '#A36723'],
  [color.neutralBackgroundSurfacePressed, '#E2E2E4'],
  [color.components.criticalTextButton, 'var(--kx-text-button-critical-vivid, #FFFFFF)'],
  [color.overlayDefault, 'rgba(23, 23, 25, 0.4)'],
  [designTokens.type.ui.titleSmall.slice(0, 17), '600 14px/18px Int'],
])('a token is worked out from palette and brand: %s', (token, value) => {
  expect(token).toBe(value);
});

test('the token groups are complete', () => {
  // Exact counts, so adding or removing a token means changing the number here as well.
  expect(Object.keys(color.components)).toHaveLength(41);
  expect(Object.keys(color.charts)).toHaveLength(26);
  expect(Object.keys(designTokens.colorTones)).toHaveLength(102);
  expect(Object.values(color)).not.toContain(undefined);
});

test('every colour that the sheet names is known', () => {
  // A name followed by a colon counts as declared. Only a `var()` without a fallback counts as
  // used, since one with a fallback still yields a value. Names starting with `--kx-` are left out
  // because the theme supplies them.
  const declared = new Set(designSystemStyles.match(/--[\w-]+(?=\s*:)/g));
  const used = designSystemStyles.match(/(?<=var\()--[\w-]+(?=\))/g) ?? [];
  expect(used.filter((name) => !declared.has(name) && !name.startsWith('--kx-'))).toEqual([]);
});

test('an icon keeps its classes and gives way to the caller in the rest', async () => {
  const { container } = await render(
    <>
      <CheckCircleAltIcon />
      <CheckCircleAltIcon className="mine" width={20} aria-hidden="false" aria-label="Done" />
    </>,
  );
  // The second icon shows both rules: its class is added after the icon's own, while its width and
  // `aria-hidden` replace the defaults, which lets it be found by role and name.
  const [plain, named] = container.querySelectorAll('svg');
  expect(plain?.getAttribute('class')).toBe('ds-icon ds-icon-check-circle-alt');
  expect(plain?.getAttribute('aria-hidden')).toBe('true');
  expect(named?.getAttribute('class')).toBe('ds-icon ds-icon-check-circle-alt mine');
  await expect.element(page.getByRole('img', { name: 'Done' })).toHaveAttribute('width', '20');
});

test('a primary button follows the brand, a theme its own variable, and a disabled one rests', async () => {
  const root = document.documentElement.style;
  const { container } = await render(
    <>
      <Button>Save</Button>
      <Button disabled>Save</Button>
    </>,
  );
  const [button, disabled] = container.querySelectorAll('button');
  // The pointer may still stand where another test has left it.
  await userEvent.unhover(button as Element);
  // The variables are set from general to specific. The brand colour shows first, then the
  // button's own variable wins over it although the brand is still set.
  root.setProperty('--kx-brand-600', 'rgb(1, 2, 3)');
  await expect.poll(() => styleOf(button).backgroundColor).toBe('rgb(1, 2, 3)');
  root.setProperty('--kx-background-button-primary-vivid', 'rgb(4, 5, 6)');
  await expect.poll(() => styleOf(button).backgroundColor).toBe('rgb(4, 5, 6)');
  // The hover colour is in place before the disabled button is hovered, so its unchanged
  // background shows that it ignores the pointer and not that a colour was lacking.
  root.setProperty('--kx-background-button-primary-vivid-hover', 'rgb(7, 8, 9)');
  await userEvent.hover(disabled as Element, { force: true });
  expect(styleOf(disabled).backgroundColor).toBe('rgb(4, 5, 6)');
  await userEvent.hover(button as Element);
  await expect.poll(() => styleOf(button).backgroundColor).toBe('rgb(7, 8, 9)');
  root.cssText = '';
});

test('only the keyboard shows the focus ring of a button', async () => {
  const { container } = await render(<Button>Save</Button>);
  const button = container.querySelector('button');
  await userEvent.click(button as Element);
  expect(styleOf(button).boxShadow).toBe('none');
  // Drops the focus that the click gave, so that it arrives anew by Tab.
  button?.blur();
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement).toBe(button);
  expect(styleOf(button).boxShadow).toContain('rgb(40, 131, 255)');
});

test('badges sit on the corner of what they mark, in both directions', async () => {
  const { container } = await render(
    <div style={{ position: 'relative', width: 100, height: 40 }}>
      <Badge position="topRight" />
      <Badge position="topRight" value={10} truncate />
    </div>,
  );
  const box = container.querySelector('div')?.getBoundingClientRect() as DOMRect;
  const [dot, count] = [...container.querySelectorAll('.ds-badge')].map((badge) =>
    badge.getBoundingClientRect(),
  );
  // A dot reaches six pixels in from the right edge and rises six above the top; a badge with text
  // does the same by eight.
  expect([dot?.left, dot?.top]).toEqual([box.right - 6, box.top - 6]);
  expect([count?.left, count?.top]).toEqual([box.right - 8, box.top - 8]);
  // From right to left, the same `topRight` badge sits at the left corner, reaching six pixels in
  // from there. Both boxes are measured again, as the earlier rectangles do not follow the change.
  document.documentElement.dir = 'rtl';
  const mirrored = container.querySelector('.ds-badge')?.getBoundingClientRect();
  const mirroredBox = container.querySelector('div')?.getBoundingClientRect();
  expect(mirrored?.right).toBe((mirroredBox?.left ?? 0) + 6);
  document.documentElement.dir = '';
});

test('an upright divider is as high as the row it stands in', async () => {
  const { container } = await render(
    <div style={{ display: 'flex', alignItems: 'center' }}>
      <p style={{ height: 50 }} />
      <Divider dividerPosition="vertical" padding={0} />
    </div>,
  );
  const line = container.querySelector('hr')?.getBoundingClientRect();
  expect(line?.width).toBe(1);
  // Centring keeps flex items from stretching, so the divider has to see to its own height. It is
  // compared with the row and not with 50, since margins of the paragraph may make the row taller.
  expect(line?.height).toBe(container.firstElementChild?.clientHeight);
});

test('fields keep the colours of their state under pointer and focus', async () => {
  const { container } = await render(
    <>
      <TextInput label="Wrong" errorMessage="No" />
      <TextInput label="Off" disabled />
      <Checkbox label="Agree" checked onChange={() => {}} />
    </>,
  );
  const [wrong, off] = container.querySelectorAll('.ds-text-input__base-wrapper');
  // Pressing the wrapper must put the focus into its input. The border keeps the error colour, and
  // the focus ring is added around it.
  await userEvent.click(wrong as Element);
  expect(document.activeElement?.tagName).toBe('INPUT');
  expect(styleOf(wrong).borderColor).toBe('rgb(217, 56, 10)');
  expect(styleOf(wrong).boxShadow).toContain('rgb(40, 131, 255)');
  await userEvent.hover(off as Element, { force: true });
  expect(styleOf(off).borderColor).toBe('rgb(226, 226, 228)');
  expect(styleOf(off).boxShadow).toBe('none');
  // The pointer rests on the label's text, yet the box beside it must take the hover colour.
  await userEvent.hover(page.getByText('Agree'));
  expect(styleOf(container.querySelector('.ds-checkbox__icon')).borderColor).toBe('rgb(0, 78, 185)');
});
