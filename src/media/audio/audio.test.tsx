/*
 * Runs the players in a real browser: the ones that replace attachments, the one for the native
 * shell, and the radio panel. Attachments are written into the document by `show` and played with
 * generated tones, whereas the shell is imitated by `playShell`, which catches the listeners that
 * a component registers and feeds them statuses. The heard file is shared by the whole module, so
 * each test has to end with it emptied.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { bridge } from '@/native/bridge';
import type { PodcastStatus } from '@/native/plugins';
import { followDrags } from '@/navigation/drawer';
import { createTone } from '../../../tests/tone';
import { formatLength, formatPlaybackTime } from '../formats';
import { NativePodcastPlayer } from './NativePodcastPlayer';
import { stopListening } from './playback';
import { RadioPlayerPanel } from './radio/RadioPlayerPanel';
import { renderAudioPlayer } from './renderAudioPlayer';

/**
 * The type becomes a class because that is what `isAudioAttachment` looks at, and the title sits
 * directly in `.inner`, where `playerOf` searches for it.
 */
const attachment = (type: string, title: string, address: string) =>
  `<a class="attachment ${type}" href="${address}"><span class="inner"><span class="title">${title}</span></span></a>`;

let text: HTMLElement | undefined;

/**
 * Answers with the function that puts the attachments back. The container stays in `text`, so that
 * `afterEach` can remove it even after a failed test.
 */
function show(html: string) {
  text = document.createElement('div');
  text.innerHTML = html;
  document.body.append(text);
  return renderAudioPlayer([...text.querySelectorAll('.attachment')]);
}

// `stopListening` comes first: `heardFile` outlives the markup, and a file still heard would carry
// over into the next test.
afterEach(() => {
  stopListening();
  text?.remove();
  vi.restoreAllMocks();
});

test('audio files become players, of which one is heard, and turn back into links', async () => {
  // The escaped title checks both directions. The player has to show "Salt & <sea>" as text, and
  // after `undo` the markup must be serialised with the same escapes for the comparison with
  // `html` to hold.
  const html = [
    attachment('mp3', 'Salt &amp; &lt;sea&gt;', createTone(65)),
    attachment('wav', 'Wind', createTone(30)),
    attachment('pdf', 'Plan', 'plan.pdf'),
  ].join('');
  const undo = show(html);
  const first = page.getByRole('button', { name: 'Play: Salt & <sea>' });
  const second = page.getByRole('button', { name: 'Play: Wind' });
  await expect.element(page.getByText('00:00 / 01:05')).toBeVisible();
  // The plan is left, as pdf is no audio class. The two others have given their places to hosts.
  expect(text?.querySelectorAll('.attachment')).toHaveLength(1);

  await first.click();
  await expect.element(first).toHaveAttribute('aria-pressed', 'true');
  await second.click();
  await expect.element(second).toHaveAttribute('aria-pressed', 'true');
  await expect.element(first).toHaveAttribute('aria-pressed', 'false');
  undo();
  expect(text?.innerHTML).toBe(html);
});

test('the slider follows keys, and a pointer that is released beside it', async () => {
  show(attachment('mp3', 'Sea', createTone(65)));
  await expect.element(page.getByText('00:00 / 01:05')).toBeVisible();
  const slider = page.getByRole('slider').element() as HTMLElement;
  slider.focus();
  await userEvent.keyboard('{ArrowRight}');
  await expect.element(page.getByText('00:10 / 01:05')).toBeVisible();
  // From 10 s the keys lead to 20, 10, 0 and again 0: the last one must not go below the start.
  await userEvent.keyboard('{ArrowRight}{ArrowLeft}{ArrowLeft}{ArrowLeft}');
  await expect.element(page.getByText('00:00 / 01:05')).toBeVisible();

  const { left, width, top } = slider.getBoundingClientRect();
  // Events made by hand have `button` 0 by default; together with `isPrimary` that is what
  // `useDrag` demands of a press.
  const point = (type: string, clientX: number) =>
    slider.dispatchEvent(
      new PointerEvent(type, { bubbles: true, isPrimary: true, clientX, clientY: top + 5 }),
    );
  // No real pointer is down, so the browser would throw for an unknown pointer id and the press
  // would never count as held.
  vi.spyOn(slider, 'setPointerCapture').mockImplementation(() => {});
  // Phones push a page away with a finger. This one is not meant for it.
  const moves = vi.fn();
  // The drawer would accept any drag here, so `moves` stays uncalled only if the slider keeps its
  // drag to itself.
  followDrags(text as HTMLElement, { begins: () => true, moves, ends: () => {} });
  point('pointerdown', left + 5);
  // Half of 65 s is 32.5, shown as 00:32.
  point('pointermove', left + width / 2);
  await expect.element(page.getByText('00:32 / 01:05')).toBeVisible();
  expect(moves).not.toHaveBeenCalled();
  // The finger was to scroll the page.
  point('pointercancel', left + 5);
  // After the cancel the slider no longer holds the pointer. Were this move still followed, the
  // time would fall towards 00:05.
  point('pointermove', left + 5);
  await expect.element(page.getByText('00:32 / 01:05')).toBeVisible();
  point('pointerdown', left + 5);
  // 300 px beyond the right end the share is cut to 1, which is the full 65 s.
  point('pointerup', left + width + 300);
  await expect.element(page.getByText('01:05 / 01:05')).toBeVisible();
});

/** The native shell's player: answers with a status and lets tests report others. */
function playShell(status: PodcastStatus) {
  // Keeps one listener for each event name; a second one for the same name would replace the
  // first. Removal deletes the entry, so an empty map proves that a component has cleaned up.
  const listeners = new Map<string, (reported: PodcastStatus) => void>();
  vi.spyOn(bridge, 'getPodcastStatus').mockResolvedValue(status);
  vi.spyOn(bridge, 'addListener').mockImplementation(async (name, hear) => {
    listeners.set(name, hear as (reported: PodcastStatus) => void);
    return { remove: async () => void listeners.delete(name) };
  });
  return { listeners, report: (name: string, reported: PodcastStatus) => listeners.get(name)?.(reported) };
}

test('the native player shows what the shell plays, whatever paused it', async () => {
  // The address differs from the player's `source` in case alone, and it still has to count as the
  // same recording.
  const shell = playShell({ source: 'HTTP://HALVERN/SEA.MP3', state: 'playing' });
  const onTogglePlayback = vi.fn();
  const { unmount } = await render(
    <NativePodcastPlayer
      title="Sea"
      subtitle=""
      source="http://halvern/sea.mp3"
      onTogglePlayback={onTogglePlayback}
    />,
  );
  await page.getByRole('button', { name: 'Pause: Sea' }).click();
  expect(onTogglePlayback).toHaveBeenLastCalledWith(false, '0');
  // A pause is believed even when it names another source.
  shell.report('podcastPlaybackPaused', { source: 'other' });
  await expect.element(page.getByRole('button', { name: 'Play: Sea' })).toBeVisible();
  await unmount();
  // Listeners are removed through promises, so the map may empty a little after the unmount.
  await vi.waitFor(() => expect(shell.listeners.size).toBe(0));
});

test('the radio leaves another source alone, and seeks where the finger is lifted', async () => {
  const audioUrl = 'http://halvern/run.mp3';
  const shell = playShell({ source: 'http://halvern/sea.mp3', state: 'playing', position: 5, duration: 10 });
  const stop = vi.spyOn(bridge, 'stopPodcast');
  const seek = vi.spyOn(bridge, 'setPosition');
  const onClose = vi.fn();
  const onPlaybackStateChanged = vi.fn();
  await render(<RadioPlayerPanel {...{ audioUrl, onClose, onPlaybackStateChanged }} />);
  const close = page.getByRole('button', { name: 'mobile.audio-player.close.label' });
  // A status of another source counts for nothing: neither its 5 nor its 10 appears, and the rest
  // is 0.
  await expect.element(page.getByText('-0:00')).toBeVisible();
  await close.click();
  expect(stop).not.toHaveBeenCalled();

  shell.report('podcastPlaybackUpdated', {
    source: audioUrl,
    state: 'playing',
    position: 65_000,
    duration: 240_000,
  });
  // 240 000 less 65 000 leaves 175 000 ms, or 2:55. The panel is still there after the first click
  // on close, because `onClose` is a mock that unmounts nothing.
  await expect.element(page.getByText('-2:55')).toBeVisible();
  expect(onPlaybackStateChanged).toHaveBeenLastCalledWith(true);
  await page.getByTestId('audio-progress-bar').click();
  expect(seek).toHaveBeenCalledOnce();
  // A click lands in the middle of the bar, at half of 240 000. The precision of -4 allows just
  // under 5000 ms either way, enough for rounding to whole pixels.
  expect(seek.mock.lastCall?.[0].position).toBeCloseTo(120_000, -4);
  await close.click();
  expect(stop).toHaveBeenCalledOnce();
});

test('times', () => {
  // Playback times come in milliseconds and are cut, not rounded, so 59 999 is still 0:59. Lengths
  // below come in seconds: 125.9 gives 02:05, and 5400 changes to hours.
  expect([59_999, 65_000, 3_600_000, -5000].map(formatPlaybackTime)).toEqual([
    '0:59',
    '1:05',
    '1:00:00',
    '-0:05',
  ]);
  expect([125.9, 5400].map(formatLength)).toEqual(['02:05 min', '01:30 h']);
});
