import { createElement } from 'react';
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider } from '@/api/query/client';
import { we } from '@/core/device';
import { AppThemeScope } from '@/design/shared/theme';
import NewsSlider, { type NewsSliderProps, updateSlideAccessibility } from './NewsSlider';
import { createAutoplay } from './useAutoplay';

type Event = Exclude<keyof ReturnType<typeof createAutoplay>, 'onSlideChanged'> | 'onSlideChanged';

test.each<[boolean, Event[], string]>([
  [true, ['onPointerOver', 'onPointerLeave'], 'start'],
  [false, ['onPointerOver', 'onPointerLeave'], 'stop'],
  [true, ['onPointerOver', 'onFocus', 'onPointerLeave'], 'stop'],
  [true, ['onVideoStart', 'onPointerLeave'], 'stop'],
  [true, ['onVideoStart', 'onSlideChanged', 'onPointerLeave'], 'start'],
])('wanted: %s, after %o the slides last got "%s"', (isWanted, events, command) => {
  const commands: string[] = [];
  const autoplay = createAutoplay(isWanted, {
    start: () => commands.push('start'),
    stop: () => commands.push('stop'),
  });
  for (const event of events) autoplay[event]();
  expect(commands.at(-1)).toBe(command);
});

test('only the links of the shown slide can be reached', () => {
  const slides = ['a', 'b'].map((name) => {
    const slide = document.createElement('div');
    slide.innerHTML = `<a href="/${name}">${name}</a>`;
    return slide;
  });
  updateSlideAccessibility({ slides, activeIndex: 1 });
  expect(slides.map((slide) => slide.querySelector('a')?.tabIndex)).toEqual([-1, 0]);
  expect(slides.map((slide) => slide.getAttribute('aria-hidden'))).toEqual(['true', 'false']);
});

test.each([
  ['mouse', false, 10, true],
  ['mouse', false, 3, false],
  ['finger', true, 10, false],
  ['finger', true, 20, true],
])('a %s (touch: %s) that moves by %i px swipes: %s', async (_what, touch, distance, isSwipe) => {
  vi.spyOn(window, 'fetch').mockResolvedValue(Response.json({ data: [{ id: 'a' }, { id: 'b' }], total: 2 }));
  we.touch = touch;
  const settings = { sourceType: 'channel', layout: 'gradient', effect: 'slide', limit: 5, offset: 0 };
  const slider = createElement(NewsSlider, { ...settings, sourceID: 'c', updated: 0 } as NewsSliderProps);
  const page = await render(createElement(AppThemeScope, null, slider), { wrapper: AppQueryProvider });
  const container = page.getByTestId('news-slider-container');
  await expect.element(container).toBeVisible();
  const slide = container.element().querySelector('.swiper-slide');
  const mouse = { pointerId: 1, pointerType: 'mouse', bubbles: true };
  const point = (type: string, clientX: number) =>
    slide?.dispatchEvent(new PointerEvent(type, { ...mouse, clientX }));
  point('pointerdown', 100);
  for (let x = 100; x >= 100 - distance; x--) point('pointermove', x);
  expect(container.element().classList.contains('prevent-clicks')).toBe(isSwipe);
  point('pointerup', 100 - distance);
  await vi.waitFor(() => expect(container.element().classList.contains('prevent-clicks')).toBe(false));
  we.touch = false;
});
