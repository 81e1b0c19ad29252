/*
 * Checks which addresses IframePage refuses, and what the frame and the caller get from one that
 * it accepts. Navigation is replaced by spies, so the tests see the calls without leaving the
 * page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { we } from '@/core/device';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { IframePage } from './IframePage';

const redirect = vi.spyOn(NavigationMgr, 'redirect').mockReturnValue();
/**
 * Disposes of the page while hiding it, so closing reaches the callback by two ways and the test
 * can prove that it runs once.
 */
const hide = vi.spyOn(NavigationMgr, 'hideOverlay').mockImplementation((page) => void page?.dispose?.());

beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(NavigationMgr, 'show').mockResolvedValue();
  we.mobile = true;
  we.getHomeLink = () => '/home';
});

afterEach(() => {
  we.mobile = false;
});

test.each([undefined, '', 'javascript:alert(1)', 'java\nscript:alert(1)', 'data:text/html,x', 'sms:110'])(
  'the address %j opens the home page instead of a frame',
  async (url) => {
    const page = new IframePage();
    await page.show({ url });
    // The redirect waits for a timer that `show` does not await, so it may come after `show` has
    // resolved.
    await vi.waitFor(() => expect(redirect).toHaveBeenCalledWith('/home'));
    expect(page.widget).toBeUndefined();
  },
);

test('an outside page cannot leave its frame, and closing it is told once', async () => {
  const callback = vi.fn();
  const page = new IframePage();
  await page.show({ url: 'https://tickets.halvern.example/', options: { title: 'Tickets', callback } });
  const frame = page.widget?.querySelector('iframe');
  expect(frame?.sandbox.contains('allow-scripts')).toBe(true);
  // Compares the text, not one token, so the variants that begin with the same words are ruled out
  // too.
  expect(frame?.sandbox.value).not.toContain('allow-top-navigation');
  page.widget?.querySelector<HTMLElement>('.page-header button')?.click();
  expect(hide).toHaveBeenCalledOnce();
  expect(callback).toHaveBeenCalledOnce();
  expect(page.widget).toBeUndefined();
});
