import { afterEach, expect, test } from 'vitest';
import { wait } from '@/core/util/common';
import { lockBodyScroll, unlockBodyScroll } from './bodyScroll';

const page = document.createElement('div');
page.id = 'wrapper';
page.style.cssText = 'position: relative; height: 4000px';

afterEach(() => page.remove());

test('the page stands still and returns to its place, also when one modal follows the other at once', async () => {
  document.body.append(page);
  window.scrollTo(0, 1200);
  lockBodyScroll();
  expect(Math.round(page.getBoundingClientRect().top)).toBe(-1200);
  unlockBodyScroll();
  lockBodyScroll();
  await wait(40);
  expect(Math.round(page.getBoundingClientRect().top)).toBe(-1200);
  unlockBodyScroll();
  await wait(40);
  expect(window.scrollY).toBe(1200);
});
