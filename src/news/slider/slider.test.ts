/*
 * Tests the slider at two levels. The autoplay rules and the accessibility of slides are called
 * directly with small hand-made arguments, while the other tests render the whole slider in a
 * browser and answer fetch with a mock. Most of the latter go through openSlider, which waits
 * until the slider is visible and returns its container with a function that sends pointer events
 * to the active slide.
 */
import { createElement } from 'react';
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider } from '@/api/query/client';
import { we } from '@/core/device';
import { AppThemeScope } from '@/design/shared/theme';
import NewsSlider, { type NewsSliderProps, updateSlideAccessibility } from './NewsSlider';
import { createAutoplay } from './useAutoplay';

type Event = Exclude<keyof ReturnType<typeof createAutoplay>, 'onSlideChanged'> | 'onSlideChanged';

// Only the last command counts. With false, leaving sends nothing, so the stop of onPointerOver
// stays last. In the fourth row the film still counts as playing when the pointer leaves; in the
// fifth onSlideChanged has cleared that, so leaving starts the slides again. Focus has no such
// reset.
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

test('only what stands on the shown slide can be reached', () => {
  const slides = ['a', 'b'].map((name) => {
    const slide = document.createElement('div');
    slide.innerHTML = `<a href="/${name}">${name}</a><iframe title="Film"></iframe>`;
    return slide;
  });
  updateSlideAccessibility({ slides, activeIndex: 1 });
  // The frame of a film takes focus just as a link does, so both must get -1 on the hidden slide
  // and 0 on the shown one.
  const order = slides.map(({ children }) => [...children].map((part) => (part as HTMLElement).tabIndex));
  expect(order).toEqual([
    [-1, -1],
    [0, 0],
  ]);
  expect(slides.map((slide) => slide.getAttribute('aria-hidden'))).toEqual(['true', 'false']);
});

async function openSlider(count: number, more: Partial<NewsSliderProps> = {}) {
  const data = Array.from({ length: count }, (_, index) => ({ id: `${index}` }));
  // One Response object answers every request, and its body can be read only once, so a test can
  // load a single page of posts this way.
  vi.spyOn(window, 'fetch').mockResolvedValue(Response.json({ data, total: count }));
  const settings = { sourceType: 'channel', layout: 'gradient', effect: 'slide', limit: 5, offset: 0 };
  const props = { ...settings, sourceID: `with ${count}`, updated: 0, ...more } as NewsSliderProps;
  const slider = createElement(AppThemeScope, null, createElement(NewsSlider, props));
  const page = await render(slider, { wrapper: AppQueryProvider });
  const container = page.getByTestId('news-slider-container');
  await expect.element(container).toBeVisible();
  // The active slide is looked up for each event because Swiper moves the class as the slides
  // change. The shared pointerId makes separate events one gesture, and bubbling carries them to
  // listeners further up.
  const point = (type: string, clientX: number) =>
    container
      .element()
      .querySelector('.swiper-slide-active')
      ?.dispatchEvent(new PointerEvent(type, { pointerId: 1, pointerType: 'mouse', bubbles: true, clientX }));
  return { container: container.element(), point };
}

test('what comes later to a slide that is not shown cannot be reached either', async () => {
  const { container } = await openSlider(2);
  const button = document.createElement('button');
  // The button arrives after the slider has rendered, so a single pass over the slides at the
  // start would miss it. The change may come a little later, hence the waiting.
  container.querySelector('.swiper-slide:not(.swiper-slide-active)')?.append(button);
  await vi.waitFor(() => expect(button.tabIndex).toBe(-1));
});

// The distance that counts as a swipe depends on the device: 10 px is enough with a mouse but not
// with a finger, which needs more, here 20 px.
test.each([
  ['mouse', false, 10, true],
  ['mouse', false, 3, false],
  ['finger', true, 10, false],
  ['finger', true, 20, true],
])('a %s (touch: %s) that moves by %i px swipes: %s', async (_what, touch, distance, isSwipe) => {
  // This flag is shared by the tests of the module, so it is set before the slider mounts and put
  // back at the end.
  we.touch = touch;
  const { container, point } = await openSlider(2);
  point('pointerdown', 100);
  // Moves one pixel at a time: a distance of 3 sends 100, 99, 98 and 97.
  for (let x = 100; x >= 100 - distance; x--) point('pointermove', x);
  expect(container.classList.contains('prevent-clicks')).toBe(isSwipe);
  point('pointerup', 100 - distance);
  await vi.waitFor(() => expect(container.classList.contains('prevent-clicks')).toBe(false));
  we.touch = false;
});

// The slider begins at post 0 and loops. With two posts the second swipe already wraps (1, 0, 1),
// with three only the third does (1, 2, 0).
test.each([
  [2, ['1', '0', '1']],
  [3, ['1', '2', '0']],
])('quick swipes over %i posts show one after the other: %o', async (count, expected) => {
  const { container, point } = await openSlider(count, { loop: true });
  // Finds the slide by its position, within one pixel of the container's left edge, and not by its
  // class. An index is therefore reported only when that slide really stands in view.
  const shown = () => {
    const { left } = container.getBoundingClientRect();
    const slides = [...container.querySelectorAll('.swiper-slide')];
    const slide = slides.find((each) => Math.abs(each.getBoundingClientRect().left - left) < 1);
    return slide?.getAttribute('data-swiper-slide-index');
  };
  for (const index of expected) {
    point('pointerdown', 300);
    for (let x = 300; x >= 200; x -= 20) point('pointermove', x);
    point('pointerup', 200);
    await vi.waitFor(() => expect(shown()).toBe(index));
  }
});

test('of a channel with updates alone people read that there is nothing, in place of empty slides', async () => {
  // The answer is not empty: it has two entries and a total of 2. The text can appear only if
  // entries of this content type are left out before the slider decides whether it has anything to
  // show.
  const data = ['a', 'b'].map((id) => ({ id, contentType: 'updates' }));
  vi.spyOn(window, 'fetch').mockResolvedValue(Response.json({ data, total: 2 }));
  const props = { sourceType: 'channel', sourceID: 'of updates', limit: 5, offset: 0, updated: 0 };
  const slider = createElement(NewsSlider, { ...props, blankslateText: 'Nothing' } as NewsSliderProps);
  const page = await render(createElement(AppThemeScope, null, slider), { wrapper: AppQueryProvider });
  await expect.element(page.getByText('Nothing')).toBeVisible();
});
