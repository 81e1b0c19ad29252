import { WebFileHandle } from '@/native/files';

/** What the device's recorder hands over. */
export interface RecordingData {
  /** The sound in Base64. */
  recordDataBase64: string;
  msDuration: number;
  mimeType: string;
}

/** The recording as a file to send. */
export function voiceRecordingToFile({ recordDataBase64, mimeType }: RecordingData): WebFileHandle | null {
  if (!recordDataBase64) return null;
  const bytes = Uint8Array.from(atob(recordDataBase64), (character) => character.charCodeAt(0));
  return new WebFileHandle(new Blob([bytes], { type: mimeType }), `voicemessage-${Date.now()}`);
}
