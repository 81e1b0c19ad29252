import { type ReactNode, useEffect, useState } from 'react';

export type TransitionState = 'exited' | 'entered';

interface TimedTransitionProps {
  isShown: boolean;
  /** How long (ms) the content stays while it leaves. */
  duration: number;
  children: (state: TransitionState) => ReactNode;
}

/** Renders content first in its exited state, so that its way in is seen, and keeps it for its way out. */
export function TimedTransition({ isShown, duration, children }: TimedTransitionProps) {
  const [isMounted, setIsMounted] = useState(isShown);
  const [state, setState] = useState<TransitionState>(isShown ? 'entered' : 'exited');
  if (isShown && !isMounted) setIsMounted(true);

  useEffect(() => {
    if (isShown) {
      // Two frames: the browser has to paint the exited state before it can move away from it.
      let frame = requestAnimationFrame(() => {
        frame = requestAnimationFrame(() => setState('entered'));
      });
      return () => cancelAnimationFrame(frame);
    }
    setState('exited');
    const timer = setTimeout(() => setIsMounted(false), duration);
    return () => clearTimeout(timer);
  }, [isShown, duration]);

  return isMounted ? children(state) : null;
}
