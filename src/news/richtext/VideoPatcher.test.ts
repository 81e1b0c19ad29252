/*
 * Presses the play button that `VideoPatcher` adds to a film and waits for the player in the
 * dialog. The cases differ in the address and the stored player, which together decide whether a
 * `video` or the stored `iframe` is shown.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { App } from '@/core/app';
import { VideoPatcher } from './VideoPatcher';

afterEach(() => document.body.replaceChildren());

/**
 * Built on the address of the platform, so that the patcher takes the film for one of its own.
 */
const own = `${App.system.baseURL}/api/media/a/video/upload/v1/film.mp4`;

test.each([
  ['a film of the platform without a player', own, '', 'source', own],
  ['one that was stored with its picture', own, '<div><img src="/a.jpg"></div>', 'source', own],
  [
    'a film of another service',
    'https://films.example/1',
    '<iframe src="https://films.example/film"></iframe>',
    'iframe',
    'https://films.example/film',
  ],
])('%s plays', async (_, address, player, selector, src) => {
  const text = document.createElement('div');
  text.innerHTML = '<div class="video"><span class="blocker"></span></div>';
  const film = text.querySelector<HTMLElement>('.video') as HTMLElement;
  // The player is stored encoded, and the patcher decodes it before use.
  Object.assign(film.dataset, { url: address, html: encodeURIComponent(player) });
  document.body.append(text);
  const patcher = new VideoPatcher(text);
  text.querySelector('button')?.click();
  await vi.waitFor(() => {
    const shown = document.querySelector(`.video-preview ${selector}`);
    expect(shown?.getAttribute('src')).toContain(src);
  });
  patcher.dispose();
});
