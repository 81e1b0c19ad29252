import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ChatThemeProvider } from '../theme';
import { PlayerIdProvider, SingleAudioPlayer } from './SingleAudioPlayer';

/** A quiet tone of so many seconds. */
function tone(seconds: number): string {
  const rate = 8000;
  const samples = Math.round(rate * seconds);
  const file = new DataView(new ArrayBuffer(44 + samples));
  const write = (offset: number, text: string) =>
    new TextEncoder().encode(text).forEach((byte, index) => void file.setUint8(offset + index, byte));
  write(0, 'RIFF');
  file.setUint32(4, 36 + samples, true);
  write(8, 'WAVEfmt ');
  file.setUint32(16, 16, true);
  file.setUint16(20, 1, true);
  file.setUint16(22, 1, true);
  file.setUint32(24, rate, true);
  file.setUint32(28, rate, true);
  file.setUint16(32, 1, true);
  file.setUint16(34, 8, true);
  write(36, 'data');
  file.setUint32(40, samples, true);
  for (let index = 0; index < samples; index++) file.setUint8(44 + index, 128 + 9 * Math.sin(index / 3));
  return URL.createObjectURL(new Blob([file], { type: 'audio/wav' }));
}

const player = (playerId: string, audio: string, autoload = true) => (
  <SingleAudioPlayer
    {...{ playerId, audio, autoload }}
    variant="inverted"
    playLabel={`Play ${playerId}`}
    pauseLabel={`Pause ${playerId}`}
  />
);
const button = (name: string) => page.getByRole('button', { name });

afterEach(() => vi.restoreAllMocks());

test('a second sound pauses the first; keys move the position of one that rests', async () => {
  await render(
    <ChatThemeProvider>
      <PlayerIdProvider>
        {player('1', tone(64.6))}
        {player('2', tone(30), false)}
      </PlayerIdProvider>
    </ChatThemeProvider>,
  );
  const [first, second] = page.getByRole('timer').elements();
  await vi.waitFor(() => expect([first?.textContent, second?.textContent]).toEqual(['01:05', '00:30']));
  await button('Play 1').click();
  await expect.element(button('Pause 1')).toBeInTheDocument();
  await button('Play 2').click();
  await expect.element(button('Play 1')).toBeInTheDocument();
  await expect.element(button('Pause 2')).toBeInTheDocument();

  const slider = page.getByRole('slider').first().element() as HTMLElement;
  slider.focus();
  await userEvent.keyboard('{Home}{PageUp}{ArrowUp}');
  await vi.waitFor(() => expect(first?.textContent).toBe('00:11'));
  await userEvent.keyboard('{End}');
  await vi.waitFor(() => expect(first?.textContent).toBe('01:04'));
});

test('a press on a sound that could not be loaded tries again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const load = vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'));
  await render(
    <ChatThemeProvider>
      <PlayerIdProvider>{player('1', tone(20))}</PlayerIdProvider>
    </ChatThemeProvider>,
  );
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
  expect(load).toHaveBeenCalledOnce();
  await button('Play 1').click();
  await expect.element(button('Pause 1')).toBeInTheDocument();
});
