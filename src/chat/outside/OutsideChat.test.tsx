/*
 * Checks the two callbacks that OutsideChat adapts for a foreign front end. A mock takes the place
 * of the mounting function, and the test then calls the properties it was handed, just as a front
 * end would.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider } from '@/api/query/client';
import { answerWith } from '@/api/test-surroundings';
import { bridge } from '@/native/bridge';
import type { ChatContract } from '../contract';
import { OutsideChat } from './OutsideChat';

test('an outside front end tells of a failure with its message alone, and has the viewer of a picture', async () => {
  // The script does nothing; the global named after the "#" is set by hand below.
  answerWith(Response.json({ chat: { frontend: 'data:text/javascript,0#toldChat', backend: '' } }));
  const mount = vi.fn();
  Object.assign(window, { toldChat: mount });
  const onError = vi.fn();
  const contract = { onError, openLinkFromEvent: () => false } as unknown as ChatContract;
  await render(<OutsideChat {...contract} />, { wrapper: AppQueryProvider });
  await vi.waitFor(() => expect(mount).toHaveBeenCalled());
  const error = new Error();
  // The second argument of the mount call holds the properties. The bare text must reach the
  // contract wrapped in an object of type "error".
  mount.mock.calls[0]?.[1].onError(error, 'Not sent');
  expect(onError).toHaveBeenCalledWith(error, { type: 'error', message: 'Not sent' });

  // The stub keeps the device's viewer closed. The gallery is returned without waiting, and its
  // single picture is opened at index 0.
  const show = vi.spyOn(bridge, 'openGallery').mockResolvedValue();
  const gallery = mount.mock.calls[0]?.[1].onOpenImage({ src: '/valve.jpg', w: 16, h: 9 });
  expect(show).toHaveBeenCalledWith(gallery.imageData, 0, expect.anything());
});
