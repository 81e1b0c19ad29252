/*
 * Checks what a listener hears of a memory history, and where that history stands afterwards.
 */
import { expect, test } from 'vitest';
import { createMemoryHistory } from './history';

test('the history of a page on a phone tells of each step, until somebody stops listening', () => {
  const history = createMemoryHistory('/a');
  const heard: string[] = [];
  const leave = history.listen(({ pathname }, action) => heard.push(`${action} ${pathname}`));
  history.push('/b?tab=2');
  history.push('/c');
  history.go(-1);
  history.push('/d');
  // The push of /d dropped /c, so this step is clamped to the entry it starts from and nobody
  // hears of it.
  history.go(1);
  leave();
  history.go(-1);
  expect(heard).toEqual(['push /b', 'push /c', 'pop /b', 'push /d']);
  expect(history.location).toMatchObject({ pathname: '/b', search: '?tab=2' });
});
