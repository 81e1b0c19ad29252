/*
 * Checks that a recording turns into a file, and leads the recorder hook through permission, a
 * failed start, a recording that is too short and one that is long enough. The device is a fake
 * plugin whose answers are queued, so the second test is one sequence: a press added or moved
 * shifts the answers of those after it. The device flags in `we` are shared, and are set back at
 * the end.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { we } from '@/core/device';
import { getRuntimeAdapter } from '@/native/runtime';
import { type RecordingData, voiceRecordingToFile } from './recorder';
import { useVoiceRecorder } from './useVoiceRecorder';

/**
 * The sound is real Base64, so the first test can compare the decoded bytes with the word they
 * were made from.
 */
const recording = (msDuration: number): RecordingData => ({
  recordDataBase64: btoa('sound'),
  msDuration,
  mimeType: 'audio/aac',
});

test('a recording becomes a file', async () => {
  const file = voiceRecordingToFile(recording(1000));
  expect([await file?.content.text(), file?.mimeType()]).toEqual(['sound', 'audio/aac']);
  expect(voiceRecordingToFile({ ...recording(0), recordDataBase64: '' })).toBeNull();
});

const onRecord = vi.fn();

/**
 * The hook needs a component to live in; the text of the button shows `isRecording`.
 */
function Recorder() {
  const { isRecording, press } = useVoiceRecorder(true, onRecord);
  return (
    <button type="button" onClick={press}>
      {isRecording ? 'record' : 'idle'}
    </button>
  );
}

test('the first press asks for the microphone; one that does not record says so', async () => {
  // The check on mount takes the `false`; the one after the request gets `true`. That makes the
  // two calls awaited below.
  const plugin = {
    hasAudioRecordingPermission: vi
      .fn()
      .mockResolvedValueOnce({ value: false })
      .mockResolvedValue({ value: true }),
    requestAudioRecordingPermission: vi.fn().mockResolvedValue({ value: true }),
    startRecording: vi.fn().mockRejectedValueOnce(new Error('busy')).mockResolvedValue({ value: true }),
    stopRecording: vi
      .fn()
      .mockResolvedValueOnce({ value: recording(750) })
      .mockResolvedValue({ value: recording(751) }),
  };
  // The hook looks for its recorder once, on the first render, so device and plugin must be in
  // place before it.
  Object.assign(we, { native: 'ios', platform: 'ios', mobile: true });
  vi.spyOn(getRuntimeAdapter(), 'getVoiceRecorder').mockReturnValue(plugin as never);
  const screen = await render(<Recorder />);
  const button = screen.getByRole('button');
  await button.click();
  await vi.waitFor(() => expect(plugin.hasAudioRecordingPermission).toHaveBeenCalledTimes(2));
  expect(plugin.startRecording).not.toHaveBeenCalled();
  await expect.element(button).toHaveTextContent('idle');
  // Permission is granted by now, so this press reaches the plugin, which refuses as busy: an
  // alert shows and nothing records.
  await button.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('error.generic');
  await expect.element(button).toHaveTextContent('idle');
  await button.click();
  await expect.element(button).toHaveTextContent('record');
  // Ends with 750 ms, one below the shortest length that is passed on.
  await button.click();
  await expect.element(button).toHaveTextContent('idle');
  // A slip of the finger.
  expect(onRecord).not.toHaveBeenCalled();
  await button.click();
  await expect.element(button).toHaveTextContent('record');
  // 751 ms is exactly the limit, and the limit itself counts as long enough.
  await button.click();
  await vi.waitFor(() => expect(onRecord).toHaveBeenCalledWith(recording(751)));
  Object.assign(we, { native: '', platform: 'web', mobile: false });
});
