import { WebFileHandle } from '@/native/files';

/** What the device's recorder hands over. */
export interface RecordingData {
  /** The sound in Base64. */
  recordDataBase64: string;
  msDuration: number;
  mimeType: string;
}

type RecordingState = 'idle' | 'requesting_permission' | 'record' | 'preview';

export interface RecorderState {
  recordingState: RecordingState;
  /** Only in the preview. */
  data?: RecordingData;
}

/** Shorter ones (ms) are slips of the finger. */
const SHORTEST = 751;

/** The state that follows a step; `isPermitted` and `data` are what the step has brought. */
export function nextRecorderState(
  { recordingState }: RecorderState,
  { isPermitted, data }: { isPermitted?: boolean; data?: RecordingData } = {},
): RecorderState {
  if (recordingState === 'idle') return { recordingState: isPermitted ? 'record' : 'requesting_permission' };
  if (recordingState === 'record' && data && data.msDuration >= SHORTEST)
    return { recordingState: 'preview', data };
  return { recordingState: 'idle' };
}

/** The recording as a file to send. */
export function voiceRecordingToFile({ recordDataBase64, mimeType }: RecordingData): WebFileHandle | null {
  if (!recordDataBase64) return null;
  const bytes = Uint8Array.from(atob(recordDataBase64), (character) => character.charCodeAt(0));
  return new WebFileHandle(new Blob([bytes], { type: mimeType }), `voicemessage-${Date.now()}`);
}

/** An address that plays it before it is sent. */
export const recordingAddress = ({ mimeType, recordDataBase64 }: RecordingData): string =>
  `data:${mimeType};base64,${recordDataBase64}`;
