import { useEffect, useState } from 'react';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { fetchUntilThere, load } from '@/core/on-demand';
import type { MyFilesOverlay } from '../my-files/MyFilesOverlay';

/** The media library of desktops, once its code is there. Without a connection the other sources remain. */
export function useMyFiles(): typeof MyFilesOverlay | undefined {
  const [code, setCode] = useState<{ MyFilesOverlay: typeof MyFilesOverlay }>();
  useEffect(() => {
    if (!FlagMgr.has('MY_FILES') || App.isMobile) return;
    const end = new AbortController();
    void fetchUntilThere(() => load('myFiles'), end.signal).then(setCode);
    return () => end.abort();
  }, []);
  return code?.MyFilesOverlay;
}
