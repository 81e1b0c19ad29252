import { expect, test, vi } from 'vitest';
import { RestApiBase } from './service/rest-api-base';
import { answerWith, json, session } from './test-surroundings';
import { AppApiClient } from './typed/client';

test('refusals of whichever client have the platform asked once whether the session still exists', async () => {
  const discover = vi.fn();
  const getUser = vi.fn((): object | null => null);
  Object.assign(session, { getUser });
  Object.assign(window.we, { api: { discover } });
  answerWith(json({ type: 'NotLoggedInException' }, 401));
  await expect(AppApiClient.request('/api/menu')).rejects.toThrow();
  expect(discover).not.toHaveBeenCalled();
  getUser.mockReturnValue({ id: 'u1' });
  await expect(AppApiClient.request('/api/menu')).rejects.toThrow();
  await expect(new RestApiBase().get()).rejects.toBeDefined();
  expect(discover).toHaveBeenCalledOnce();
});
