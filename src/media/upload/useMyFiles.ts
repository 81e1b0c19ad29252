import { type ComponentType, useEffect, useState } from 'react';
import type { AppApiClient } from '@/api/typed/client';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { fetchUntilThere, load } from '@/core/on-demand';
import type { MyFilesOverlayProps } from '../my-files/MyFilesOverlay';

interface Library {
  Overlay: ComponentType<MyFilesOverlayProps>;
  apiClient: typeof AppApiClient;
}

/** The media library of desktops, once its code is there. Without a connection the other sources remain. */
export function useMyFiles(): Library | undefined {
  const [library, setLibrary] = useState<Library>();
  useEffect(() => {
    if (!FlagMgr.has('MY_FILES') || App.isMobile) return;
    const end = new AbortController();
    void fetchUntilThere(loadLibrary, end.signal).then(setLibrary);
    return () => end.abort();
  }, []);
  return library;
}

async function loadLibrary(): Promise<Library> {
  const [{ MyFilesOverlayLoader: Overlay }, { AppApiClient: apiClient }] = await Promise.all([
    load('myFiles'),
    import('@/api/typed/client'),
  ]);
  return { Overlay, apiClient };
}
