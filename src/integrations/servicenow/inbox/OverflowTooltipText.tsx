import { useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';

const DISTANCE = 25;

/** One line. Where it is cut, pointing at it shows the whole text. */
export function OverflowTooltipText({ text }: { text: string }) {
  const element = useRef<HTMLSpanElement>(null);
  const [point, setPoint] = useState<{ top: number; left: number }>();
  const isShown = point !== undefined;
  const place = () => {
    const box = element.current?.getBoundingClientRect();
    if (box) setPoint({ top: box.top - DISTANCE, left: box.left + DISTANCE + box.width / 2 });
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads nothing but the element
  useEffect(() => {
    if (!isShown) return;
    // Also the lists around it scroll.
    window.addEventListener('scroll', place, true);
    window.addEventListener('resize', place);
    return () => {
      window.removeEventListener('scroll', place, true);
      window.removeEventListener('resize', place);
    };
  }, [isShown]);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: screen readers read the whole text anyway
    <span
      ref={element}
      className="service-now__one-line"
      dir="auto"
      onMouseEnter={({ currentTarget: { clientWidth, scrollWidth } }) => clientWidth < scrollWidth && place()}
      onMouseLeave={() => setPoint(undefined)}
    >
      {text}
      {point &&
        createPortal(
          <span className="service-now__tooltip" aria-hidden="true" style={point}>
            {text}
          </span>,
          document.body,
        )}
    </span>
  );
}
