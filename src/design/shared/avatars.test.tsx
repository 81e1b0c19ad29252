import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { type AvatarUser, UserAvatar } from './avatars';

const rgb = (color: string) => {
  const probe = document.createElement('i');
  probe.style.color = color;
  return probe.style.color;
};

test.each<[AvatarUser, initials: string, title: string, ground: string]>([
  [{ firstName: 'ada' }, 'a', 'ada ', '#D3E6EC'],
  [{ firstName: '😀da', lastName: 'Öz' }, '😀Ö', '😀da Öz', ''],
  [{ status: 'deactivated' }, '?', 'someone', '#FED7F8'],
  [{ status: 'pending' }, '...', 'someone', '#D2E7E4'],
  [{ id: 'u17' }, 's', 'someone', ''],
  [{}, '?', 'someone', '#FED7F8'],
])('%o shows %s', async (user, initials, title, ground) => {
  const screen = await render(<UserAvatar {...user} />);
  const element = screen.getByTestId('initials').element() as HTMLElement;
  expect([element.textContent, element.title]).toEqual([initials, title]);
  if (ground) expect(getComputedStyle(element).backgroundColor).toBe(rgb(ground));
});

test('initials stand in for a picture until there is a connection', async () => {
  const screen = await render(<UserAvatar firstName="Ada" avatarURL="data:image/png,broken" />);
  const initials = screen.getByTestId('initials');
  await expect.element(initials).toHaveTextContent('A');
  const before = initials.element();
  window.dispatchEvent(new Event('online'));
  await expect.poll(() => before.isConnected).toBe(false);
});
