/**
 * Whether a key belongs to a word that an input method puts together: Enter takes it over, Escape gives it up. Safari
 * ends the composing before it tells of that key, and says so only by this code.
 */
export const isComposing = (event: Pick<KeyboardEvent, 'isComposing' | 'keyCode'>): boolean =>
  event.isComposing || event.keyCode === 229;
