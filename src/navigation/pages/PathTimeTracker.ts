/*
 * Keeps the state of the one open path: navigate swaps in a fresh state and hands the old one to
 * the callbacks, while pause and resume add background time to whichever path is open.
 */
import { AppLifecycleMgr } from '@/core/lifecycle';

export interface PathState {
  path: string;
  openedAt: number;
  /** Milliseconds that the app spent in the background. */
  inactive: number;
}

type Callback = (previous: PathState | undefined, next: PathState) => void;

/** Measures how long each path stays open. */
export class PathTimeTracker {
  pathState?: PathState;
  pausedAt?: number;
  callbacks: Callback[] = [];

  constructor() {
    AppLifecycleMgr.subscribeToPause(() => {
      this.pausedAt = Date.now();
    });
    AppLifecycleMgr.subscribeToResume(() => {
      // Paused at 10:01 and resumed at 10:03, the open path gains 120,000 ms.
      if (this.pathState && this.pausedAt) this.pathState.inactive += Date.now() - this.pausedAt;
      this.pausedAt = undefined;
    });
  }

  registerCallback(callback: Callback): void {
    this.callbacks.push(callback);
  }

  navigate(path: string): void {
    const previous = this.pathState;
    const next = { path, openedAt: Date.now(), inactive: 0 };
    this.pathState = next;
    for (const callback of this.callbacks) callback(previous, next);
  }
}
