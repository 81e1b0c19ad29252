import { expect, test } from 'vitest';
import { updateSlideAccessibility } from './NewsSlider';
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
