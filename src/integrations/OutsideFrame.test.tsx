/*
 * Mounts the frame in a browser and counts its loads, to show that only a load that ended offline
 * makes a later `online` event replace the iframe element.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { OutsideFrame } from './OutsideFrame';

test('a page that came without a connection begins anew with it, and no other does', async () => {
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  const loaded = vi.fn();
  const draw = () => <OutsideFrame title="Poll" src="/sandbox/accounts" onLoad={loaded} />;
  await render(draw());
  await vi.waitFor(() => expect(loaded).toHaveBeenCalledOnce());
  const first = document.querySelector('iframe');
  // The page loaded online, so the event leaves the key at 0 and the element in place.
  window.dispatchEvent(new Event('online'));
  expect(document.querySelector('iframe')).toBe(first);

  isOnline.mockReturnValue(false);
  // This load ends offline and marks the page as lost; the next `online` raises the key to 1,
  // which mounts a new iframe.
  first?.contentWindow?.location.reload();
  await vi.waitFor(() => expect(loaded).toHaveBeenCalledTimes(2));
  isOnline.mockReturnValue(true);
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(loaded).toHaveBeenCalledTimes(3));
  expect(document.querySelector('iframe')).not.toBe(first);
});
