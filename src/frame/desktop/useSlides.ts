import { type FocusEvent, type RefObject, useEffect, useState } from 'react';

interface Slide {
  /** Its first entry. */
  first: number;
  /** Where that begins, in pixels. */
  x: number;
}

const START: Slide = { first: 0, x: 0 };

/** Cuts a row into slides of whole entries; one that is wider than the room has a slide of its own. */
export function cutIntoSlides(widths: number[], room: number): Slide[] {
  const slides = [START];
  let x = 0;
  for (const [first, width] of widths.entries()) {
    const start = slides.at(-1)?.x ?? 0;
    if (first > 0 && x + width - start > room) slides.push({ first, x });
    x += width;
  }
  return slides;
}

interface SlidesOptions {
  frame: RefObject<HTMLElement | null>;
  list: RefObject<HTMLElement | null>;
  /** The list stands there and can be measured. */
  isReady: boolean;
  /** Between the entries. */
  gap: number;
  /** What the buttons take of the frame. */
  buttonWidth: number;
}

/** Pages through the entries of a menu bar that is too narrow for all of them. */
export function useSlides({ frame, list, isReady, gap, buttonWidth }: SlidesOptions) {
  const [slides, setSlides] = useState([START]);
  const [chosen, setChosen] = useState(0);
  const current = Math.min(chosen, slides.length - 1);

  useEffect(() => {
    if (!isReady || !frame.current || !list.current) return;
    const [frameElement, listElement] = [frame.current, list.current];
    const measure = () => {
      const widths = [...listElement.children].map((item) => item.getBoundingClientRect().width + gap);
      const total = widths.reduce((sum, width) => sum + width, -gap);
      const room = frameElement.getBoundingClientRect().width;
      // A bar that is as wide as its row may lack the fraction of a pixel.
      setSlides(total < room + 1 ? [START] : cutIntoSlides(widths, room - buttonWidth));
    };
    // Also once fonts have arrived, or the menu has changed.
    const observer = new ResizeObserver(measure);
    observer.observe(frameElement);
    observer.observe(listElement);
    return () => observer.disconnect();
  }, [frame, list, isReady, gap, buttonWidth]);

  return {
    hasSlides: slides.length > 1,
    offset: Math.round(slides[current]?.x ?? 0),
    /** Behind the last slide comes the first. */
    turn: (step: 1 | -1) => setChosen((current + step + slides.length) % slides.length),
    /** Brings the entry that the keyboard has reached into sight. */
    reveal: ({ currentTarget, target }: FocusEvent) => {
      const entry = [...currentTarget.children].findIndex((item) => item.contains(target));
      setChosen(slides.findLastIndex(({ first }) => first <= entry));
    },
  };
}
