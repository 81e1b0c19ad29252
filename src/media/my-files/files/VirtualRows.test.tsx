/*
 * Scrolls a list of 500 deliberately slow rows in a real browser and counts how often rows are in
 * view two frames after each jump. It guards the fallback in VirtualRows from deferred rows to the
 * wanted ones.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { VirtualRows } from './VirtualRows';

/** On a slow device a row takes its time. */
function SlowRow({ name }: { name: number }) {
  const end = performance.now() + 6;
  while (performance.now() < end);
  return name;
}

const nextFrame = () => new Promise(requestAnimationFrame);

test('on slow devices, too, the rows show while the list still scrolls', async () => {
  const query = {
    hasNextPage: false,
    isFetching: false,
    isFetchNextPageError: false,
    fetchNextPage: vi.fn(),
  };
  const { container } = await render(
    <>
      <style>{'.my-files-scroll-area { height: 300px; overflow: auto }'}</style>
      <VirtualRows
        {...{ query, label: 'Files', itemCount: 500, padding: 0, rowHeight: 100 }}
        renderRow={(start) => <SlowRow name={start} />}
      />
    </>,
  );
  const area = container.querySelector('.my-files-scroll-area') as HTMLElement;
  // Looks for a row whose top lies 0 to 200 px below the scroll position: at 700, the row at 716
  // counts.
  const isFilled = () => {
    const rows = [...area.querySelectorAll<HTMLElement>('.my-files-row')];
    return rows.some(({ style }) => Math.abs(Number.parseInt(style.top, 10) - area.scrollTop - 100) <= 100);
  };
  await expect.poll(isFilled).toBe(true);
  let filled = 0;
  for (let step = 0; step < 20; step++) {
    // Each jump passes the rows already drawn: from 0 these end near 616 px.
    area.scrollTop += 700;
    await nextFrame();
    await nextFrame();
    if (isFilled()) filled++;
  }
  // On a busy machine some may come a frame later.
  expect(filled).toBeGreaterThan(10);
});
