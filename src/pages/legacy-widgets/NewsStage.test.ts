/*
 * Takes one stage through three loads: a failing one, one with two posts and another failing one.
 * The first has to leave a message without arrows, the second two slides with arrows, and the
 * third has to leave those slides alone.
 */
import { expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/operations';
import { NewsStage } from './NewsStage';

test('a stage without slides says why; slides that cannot be loaded again stay', async () => {
  const data = ['Fog', 'Wind'].map((title) => ({ id: title, contents: { en_US: { title } } }));
  const failure = { type: 'InternalServerErrorException' };
  vi.spyOn(api, 'getInstallation').mockResolvedValue({ id: 'c', contentType: 'articles' });
  // Rejecting is the standing answer. The single success set further down is used up by the second
  // load, so the third fails again.
  const load = vi.spyOn(api, 'getChannelArticles').mockRejectedValue(failure);
  const stage = new NewsStage({ 'channel-id': 'c' });
  const widget = stage.getWidget();
  document.body.append(widget);
  const arrows = () => widget.querySelectorAll('.swiper-button:not(.hide)').length;
  await vi.waitFor(() => expect(widget.textContent).toContain('startpage.widget.NewsStage.load-error'));
  expect(arrows()).toBe(0);

  load.mockResolvedValueOnce({ data });
  stage.refresh();
  await vi.waitFor(() => expect(widget.textContent).toMatch(/Fog.*Wind/));
  expect(arrows()).toBe(2);

  const isLoaded = () => expect(widget.querySelector('.loader-wrapper')).toBeNull();
  // A refresh during a load is ignored, so the third call would never come without this wait.
  await vi.waitFor(isLoaded);
  stage.refresh();
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(3));
  await vi.waitFor(isLoaded);
  expect(widget.textContent).toMatch(/Fog.*Wind/);
  stage.dispose();
});
