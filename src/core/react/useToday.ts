import { useSyncExternalStore } from 'react';

const MINUTE = 60_000;

/** The current day. Who writes "today" or a mere time draws anew with it: pages stay open over night. */
export const useToday = (): string => useSyncExternalStore(followClock, () => new Date().toDateString());

/** A single timer until midnight would come late on a computer that has slept. */
function followClock(onTick: () => void): () => void {
  const timer = setInterval(onTick, MINUTE);
  return () => clearInterval(timer);
}
