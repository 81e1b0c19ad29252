/*
 * Checks that useInfiniteScroll starts no second request while one is pending, until
 * setShouldLoadMore(true) lets it load again.
 */
import { expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { useInfiniteScroll } from './hooks';

test('a list that begins anew loads on, though its last request was ended and never answers', async () => {
  const load = vi.fn(() => new Promise<boolean>(() => {}));
  const { result } = await renderHook(() => useInfiniteScroll(load));
  // The content is no taller than its box, so the list already stands at its end.
  const target = { scrollHeight: 100, offsetHeight: 100, scrollTop: 0 };
  const { onScroll, setShouldLoadMore } = result.current;
  onScroll({ target });
  onScroll({ target });
  expect(load).toHaveBeenCalledTimes(1);
  setShouldLoadMore(true);
  onScroll({ target });
  expect(load).toHaveBeenCalledTimes(2);
});
