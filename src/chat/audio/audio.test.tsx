/*
 * Plays generated tones in a browser and checks that one sound gives way to another or to a film,
 * that keys move the position, and that a failed load can be tried again. The tests read the state
 * from the page: a button named "Pause 1" means that player 1 plays, "Play 1" that it rests.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createTone } from '../../../tests/tone';
import { ChatThemeProvider } from '../theme';
import { PlayerIdProvider, SingleAudioPlayer } from './SingleAudioPlayer';

const player = (playerId: string, audio: string, autoload = true) => (
  <SingleAudioPlayer
    {...{ playerId, audio, autoload }}
    variant="inverted"
    playLabel={`Play ${playerId}`}
    pauseLabel={`Pause ${playerId}`}
  />
);
const button = (name: string) => page.getByRole('button', { name });

// Gives `fetch` and `console.error` back after the test that replaces them.
afterEach(() => vi.restoreAllMocks());

test('a second sound pauses the first; keys move the position of one that rests', async () => {
  await render(
    <ChatThemeProvider>
      <PlayerIdProvider>
        {player('1', createTone(64.6))}
        {player('2', createTone(30), false)}
      </PlayerIdProvider>
    </ChatThemeProvider>,
  );
  const [first, second] = page.getByRole('timer').elements();
  // At position 0 the timer shows the rounded length: 64.6 seconds become 65, hence 01:05. The
  // second player knows its length without autoload.
  await vi.waitFor(() => expect([first?.textContent, second?.textContent]).toEqual(['01:05', '00:30']));
  await button('Play 1').click();
  await expect.element(button('Pause 1')).toBeInTheDocument();
  await button('Play 2').click();
  // Nobody pressed the first button again: the start of player 2 made its id the active one, and
  // that interrupts player 1.
  await expect.element(button('Play 1')).toBeInTheDocument();
  await expect.element(button('Pause 2')).toBeInTheDocument();

  // The slider takes focus and keys only while its sound rests, so this has to follow the pause
  // above.
  const slider = page.getByRole('slider').first().element() as HTMLElement;
  slider.focus();
  // Home goes to 0, PageUp adds 10 and ArrowUp 1, which makes 11 seconds.
  await userEvent.keyboard('{Home}{PageUp}{ArrowUp}');
  await vi.waitFor(() => expect(first?.textContent).toBe('00:11'));
  // The end is at 64.6 seconds. A position is not rounded up as the length is, so 01:04 shows here
  // and not 01:05.
  await userEvent.keyboard('{End}');
  await vi.waitFor(() => expect(first?.textContent).toBe('01:04'));
});

test('a sound and a film beside it take turns', async () => {
  const { container } = await render(
    <ChatThemeProvider>
      <PlayerIdProvider>{player('1', createTone(20))}</PlayerIdProvider>
      {/* biome-ignore lint/a11y/useMediaCaption: nobody speaks in it */}
      <video src={createTone(30)} />
    </ChatThemeProvider>,
  );
  const film = container.querySelector('video') as HTMLVideoElement;
  await film.play();
  await button('Play 1').click();
  await expect.element(button('Pause 1')).toBeInTheDocument();
  // Starting a player pauses the unmuted media on the page before it becomes the active one, so
  // there is nothing left to wait for.
  expect(film.paused).toBe(true);
  // The provider hears the film's play event on the document and makes the film active, which
  // interrupts player 1.
  await film.play();
  await expect.element(button('Play 1')).toBeInTheDocument();
});

test('a press on a sound that could not be loaded tries again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const load = vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'));
  await render(
    <ChatThemeProvider>
      <PlayerIdProvider>{player('1', createTone(20))}</PlayerIdProvider>
    </ChatThemeProvider>,
  );
  // The logged error shows that the first load has failed; a press before that would not be
  // another try.
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
  expect(load).toHaveBeenCalledOnce();
  await button('Play 1').click();
  await expect.element(button('Pause 1')).toBeInTheDocument();
});
