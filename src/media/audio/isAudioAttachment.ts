const AUDIO_CLASSES = ['mp3', 'm4a', 'ogg', 'wav'];

/** Attachments bear the extension of their file as a class. */
export const isAudioAttachment = (element?: Element): boolean =>
  AUDIO_CLASSES.some((name) => element?.classList.contains(name));
