/*
 * Keeps callbacks in one map for resuming and one for pausing. The first subscription attaches the
 * source of the signals, `visibilitychange` in browsers or the bridge's events in native shells,
 * and `run` then calls what the matching map holds. The listeners stay attached when the maps are
 * emptied, so later subscriptions need no new ones.
 */
import { nanoid } from 'nanoid';
import { App } from './app';
import { Logger } from './logger';
import { load } from './on-demand';

type Callback = () => unknown;

const resumeCallbacks = new Map<string, Callback>();
const pauseCallbacks = new Map<string, Callback>();

/** Tells when the app comes to the foreground and goes to the background, in browsers and native shells. */
export const AppLifecycleMgr = {
  subscribe(kind: 'resume' | 'pause', callback: Callback): string {
    void follow();
    const id = nanoid();
    (kind === 'pause' ? pauseCallbacks : resumeCallbacks).set(id, callback);
    return id;
  },
  subscribeToResume: (callback: Callback): string => AppLifecycleMgr.subscribe('resume', callback),
  subscribeToPause: (callback: Callback): string => AppLifecycleMgr.subscribe('pause', callback),

  unsubscribe: (id: string): boolean => resumeCallbacks.delete(id) || pauseCallbacks.delete(id),
  unsubscribeAll(): void {
    resumeCallbacks.clear();
    pauseCallbacks.clear();
  },

  executeResumeCallbacks: (): void => run(resumeCallbacks),
  executePauseCallbacks: (): void => run(pauseCallbacks),
};

/** Tabs that are opened for later begin there: nothing tells of a pause. */
export const isInBackground = (): boolean => !App.isNative && document.hidden;

let isFollowing = false;

async function follow(): Promise<void> {
  if (isFollowing) return;
  // Set before the wait for the bridge: a subscription made in the meantime would otherwise add
  // the listeners again, and callbacks would run twice.
  isFollowing = true;
  if (!App.isNative) {
    document.addEventListener('visibilitychange', () =>
      run(document.hidden ? pauseCallbacks : resumeCallbacks),
    );
    return;
  }
  const { bridge } = await load('bridge');
  bridge.addListener('appResumed', AppLifecycleMgr.executeResumeCallbacks);
  bridge.addListener('appPaused', AppLifecycleMgr.executePauseCallbacks);
}

function run(callbacks: Map<string, Callback>): void {
  // Goes over a copy, because a map visited directly would also call what a callback subscribes
  // during the run.
  for (const callback of [...callbacks.values()]) {
    try {
      callback();
    } catch (error) {
      Logger.warn('Visibility change handler execution failed!', error);
    }
  }
}
