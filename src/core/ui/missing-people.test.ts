/*
 * Checks both ways in which a broken picture gets its initials, and that they go once a picture
 * arrives. The address is meant to fail.
 */
import { expect, test, vi } from 'vitest';
import { drawMissingPeople } from './missing-people';
import { getUserPic } from './people';

test('somebody whose picture does not come has initials until it does', async () => {
  const show = () => {
    const person = { firstName: 'Ana', lastName: 'de Sá', avatar: { thumb: { url: '/missing.jpg' } } };
    const picture = getUserPic(person, 32) as HTMLImageElement;
    document.body.append(picture);
    return picture;
  };
  // This one fails before any listener exists, so the search through the page has to find it.
  const early = show();
  await vi.waitFor(() => expect(early.complete).toBe(true));
  drawMissingPeople();
  const late = show();
  for (const picture of [early, late]) {
    await vi.waitFor(() => expect(decodeURIComponent(picture.style.content)).toContain('>AS</text>'));
  }
  // An empty but valid drawing fires `load`, which takes the initials away.
  late.src = `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>`;
  await vi.waitFor(() => expect(late.style.content).toBe(''));
  early.remove();
  late.remove();
});
