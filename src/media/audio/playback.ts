import { ObservableStore } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { mediaAddress } from '@/core/ui/picture-elements';
import { showGrowl } from '@/design/legacy/Growl';

export interface AudioFile {
  source: string;
  title: string;
  /** To be read, such as "2.5 MB". */
  size: string;
}

interface HeardFile extends AudioFile {
  audio: HTMLAudioElement;
  /** The page with its player has gone, or waits behind another one. */
  isAway: boolean;
}

/** The file that was started last. Only one is heard at a time, and it goes on while people read something else. */
export const heardFile = new ObservableStore<HeardFile | undefined>(undefined);

/** The element that plays a file. A player that comes back to its page finds the file where it is. */
export function openAudio(source: string): HTMLAudioElement {
  const heard = heardFile.get();
  if (heard?.source === source) return heard.audio;
  const audio = document.createElement('audio');
  audio.preload = 'metadata';
  const address = mediaAddress(source);
  if (address) audio.src = address;
  // Of no page: an element that leaves the document falls silent.
  document.body.append(audio);
  return audio;
}

export function play(file: AudioFile, audio: HTMLAudioElement): void {
  const heard = heardFile.get();
  if (heard?.audio !== audio) {
    heard?.audio.pause();
    if (heard?.isAway) discard(heard.audio);
    heardFile.set({ ...file, audio, isAway: false });
  }
  // After a failure it begins anew.
  if (audio.error) audio.load();
  audio.play().catch(({ name }: DOMException) => {
    // Whoever pauses before the file has come breaks off, too.
    if (name !== 'AbortError') showGrowl(i18n.get('audio-player.error'), { type: 'error' });
  });
}

/** Tells whether the player of a file is out of sight. One that rests is not missed. */
export function setAway(audio: HTMLAudioElement, isAway: boolean): void {
  const heard = heardFile.get();
  if (heard?.audio !== audio || heard.isAway === isAway || (isAway && audio.paused)) return;
  heardFile.set({ ...heard, isAway });
}

/** The player has gone. What is heard goes on. */
export function leaveAudio(audio: HTMLAudioElement): void {
  setAway(audio, true);
  const heard = heardFile.get();
  if (heard?.audio === audio && heard.isAway) return;
  if (heard?.audio === audio) heardFile.set(undefined);
  discard(audio);
}

export function stopListening(): void {
  const heard = heardFile.get();
  heardFile.set(undefined);
  heard?.audio.pause();
  if (heard?.isAway) discard(heard.audio);
}

function discard(audio: HTMLAudioElement): void {
  audio.remove();
  // Ends what is still being loaded.
  audio.removeAttribute('src');
  audio.load();
}
