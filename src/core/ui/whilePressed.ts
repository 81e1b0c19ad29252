import { pressedElement } from './lastPress';

/**
 * Shows on what somebody has pressed that the answer is on its way, and lets nobody ask for it twice. For work that
 * leads elsewhere, such as a window whose code has to come first. Without an element it only shows it.
 */
export async function whilePressed(
  pressed: EventTarget | null | undefined,
  work: () => Promise<unknown>,
): Promise<void> {
  if (!(pressed instanceof Element)) await showHeard(work);
  else if (pressed.ariaBusy !== 'true') await showHeard(work, pressed);
}

/** What comes at once needs no sign. */
const SIGN_DELAY = 70;

/** The sign alone, for what may be one step of a longer way: it keeps nobody from asking again. */
export async function showHeard<Answer>(
  work: () => Promise<Answer>,
  element = pressedElement(),
): Promise<Answer> {
  if (!element || element.ariaBusy === 'true') return work();
  element.ariaBusy = 'true';
  const timing = { delay: SIGN_DELAY, duration: 1200, iterations: Infinity };
  const sign = element.animate({ opacity: [0.4, 0.9, 0.4] }, timing);
  try {
    return await work();
  } finally {
    sign.cancel();
    element.ariaBusy = null;
  }
}
