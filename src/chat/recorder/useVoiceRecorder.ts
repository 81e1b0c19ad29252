import { useEffect, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { showGrowl } from '@/design/legacy/Growl';
import { useLatest } from '@/design/shared/hooks';
import { getRuntimeAdapter } from '@/native/runtime';
import type { RecordingData } from './recorder';

type PermissionState = 'to_be_requested' | 'granted' | 'denied';

/** Shorter ones (ms) are slips of the finger. */
const SHORTEST = 751;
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

/**
 * Records voice messages. The first press may only ask for the microphone; the next one then records. Whoever has left
 * meanwhile is still handed what was said.
 */
export function useVoiceRecorder(enabled: boolean, onRecord: (recording: RecordingData) => void) {
  const texts = useTexts();
  const [{ plugin }] = useState(findRecorder);
  const [permission, setPermission] = useState<PermissionState>('to_be_requested');
  const [isRecording, setIsRecording] = useState(false);
  const hasPlugin = plugin !== undefined;

  useEffect(() => {
    if (!enabled || !plugin || permission === 'granted') return;
    plugin.hasAudioRecordingPermission().then(
      ({ value }) => value && setPermission('granted'),
      () => {},
    );
  }, [enabled, plugin, permission]);

  const requestPermission = async () => {
    try {
      await plugin?.requestAudioRecordingPermission();
      const isGranted = (await plugin?.hasAudioRecordingPermission())?.value === true;
      setPermission(isGranted ? 'granted' : 'denied');
      if (!isGranted) showGrowl(texts.get('no-audio-recording-permission'), { type: 'error' });
    } catch {
      showGrowl(texts.get('error.generic'), { type: 'error' });
    }
  };
  const startRecording = async () => {
    if (permission !== 'granted') return requestPermission();
    try {
      await plugin?.startRecording();
      setIsRecording(true);
    } catch {
      // Nobody shall speak into nothing.
      showGrowl(texts.get('error.generic'), { type: 'error' });
    }
  };
  const stopRecording = async () => {
    const answer = await plugin?.stopRecording().catch(() => undefined);
    setIsRecording(false);
    const recording = answer?.value as RecordingData | undefined;
    if (recording && recording.msDuration >= SHORTEST) onRecord(recording);
  };

  // A second press before the device has answered the first would only confuse it.
  const isBusy = useRef(false);
  const press = async () => {
    if (isBusy.current) return;
    isBusy.current = true;
    await (isRecording ? stopRecording() : startRecording());
    isBusy.current = false;
  };

  return {
    isRecording,
    isRecordingEnabled: enabled && hasPlugin && permission !== 'denied',
    currentRecordingTime: useRecordingTime(isRecording, stopRecording),
    /** Starts or stops. */
    press,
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
