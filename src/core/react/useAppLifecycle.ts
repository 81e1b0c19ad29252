import { useEffect } from 'react';
import { AppLifecycleMgr } from '../lifecycle';

/** Calls back whenever the app comes to the foreground or goes to the background. Pass a stable callback. */
export function useAppLifecycle(kind: 'resume' | 'pause', callback: () => unknown): void {
  useEffect(() => {
    const id = AppLifecycleMgr.subscribe(kind, callback);
    return () => {
      AppLifecycleMgr.unsubscribe(id);
    };
  }, [kind, callback]);
}
