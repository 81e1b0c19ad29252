import { useCallback, useEffect, useRef, useState } from 'react';
import { useGrowl, useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { useLatest } from '@/design/shared/hooks';
import { getRuntimeAdapter } from '@/native/runtime';
import { nextRecorderState, type RecorderState, type RecordingData } from './recorder';

type PermissionState = 'to_be_requested' | 'granted' | 'denied';

const LONGEST = 120_000;
const RESOLUTION = 250;

/** The recorder of the device; browsers have none. It is a plugin: no promise may resolve with it. */
function findRecorder() {
  try {
    return App.isNative ? { plugin: getRuntimeAdapter().getVoiceRecorder?.() } : {};
  } catch {
    return {};
  }
}

/** Records voice messages. The first press may only ask for the microphone; the next one then records. */
export function useVoiceRecorder(enabled: boolean) {
  const texts = useTexts();
  const growl = useGrowl();
  const [{ plugin }] = useState(findRecorder);
  const [permission, setPermission] = useState<PermissionState>('to_be_requested');
  const [{ recordingState, data }, setState] = useState<RecorderState>({ recordingState: 'idle' });
  const step = useCallback(
    (facts?: { isPermitted?: boolean; data?: RecordingData }) =>
      setState((state) => nextRecorderState(state, facts)),
    [],
  );
  const hasPlugin = plugin !== undefined;

  useEffect(() => {
    if (!enabled || !plugin || permission === 'granted') return;
    plugin.hasAudioRecordingPermission().then(
      ({ value }) => value && setPermission('granted'),
      () => {},
    );
  }, [enabled, plugin, permission]);

  const requestPermission = async () => {
    step();
    try {
      await plugin?.requestAudioRecordingPermission();
      const isGranted = (await plugin?.hasAudioRecordingPermission())?.value === true;
      setPermission(isGranted ? 'granted' : 'denied');
      if (!isGranted) growl.show(texts.get('no-audio-recording-permission'), { type: 'error' });
    } catch {
      growl.show(texts.get('error.generic'), { type: 'error' });
    }
    step();
  };
  const startRecording = async () => {
    if (permission !== 'granted') return requestPermission();
    try {
      await plugin?.startRecording();
      step({ isPermitted: true });
    } catch {
      // Nobody shall speak into nothing.
      growl.show(texts.get('error.generic'), { type: 'error' });
    }
  };
  const stopRecording = async () => {
    const recording = await plugin?.stopRecording().catch(() => undefined);
    step({ data: recording?.value as RecordingData | undefined });
  };

  // A second press before the device has answered the first would only confuse it.
  const isBusy = useRef(false);
  const press = async () => {
    if (isBusy.current) return;
    isBusy.current = true;
    await (recordingState === 'record' ? stopRecording() : startRecording());
    isBusy.current = false;
  };

  return {
    recordingState,
    recordingData: data,
    isRecordingEnabled: enabled && hasPlugin && permission !== 'denied',
    currentRecordingTime: useRecordingTime(recordingState === 'record', stopRecording),
    /** Starts or stops. */
    press,
    /** Forgets what stands in the preview. */
    resetRecording: () => step(),
  };
}

/** The time (ms) since the recording began; at the limit it ends. */
function useRecordingTime(isRecording: boolean, stop: () => void): number {
  const [time, setTime] = useState(0);
  const latest = useLatest(stop);
  useEffect(() => {
    if (!isRecording) return;
    const start = Date.now();
    const timer = setInterval(() => {
      const elapsed = Date.now() - start;
      setTime(Math.min(elapsed, LONGEST));
      if (elapsed < LONGEST) return;
      clearInterval(timer);
      latest.current();
    }, RESOLUTION);
    return () => {
      clearInterval(timer);
      setTime(0);
    };
  }, [isRecording, latest]);
  return time;
}
