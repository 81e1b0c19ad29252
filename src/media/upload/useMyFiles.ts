import { type ComponentType, useEffect, useState } from 'react';
import type { AppApiClient } from '@/api/typed/client';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import type { FileRestrictions } from '../files';
import type { MediaEntry } from '../values';

/** What the media library is opened with. */
export interface MyFilesOverlayProps {
  apiClient: typeof AppApiClient;
  isOpen: boolean;
  onDismiss: () => void;
  insertMedia: (entries: MediaEntry[]) => void;
  fileRestrictions?: FileRestrictions;
}

interface Library {
  Overlay: ComponentType<MyFilesOverlayProps>;
  apiClient: typeof AppApiClient;
}

/** The media library of desktops, once its code is there. Without a connection the other sources remain. */
export function useMyFiles(): Library | undefined {
  const [library, setLibrary] = useState<Library>();
  useEffect(() => {
    if (FlagMgr.has('MY_FILES') && !App.isMobile) loadLibrary().then(setLibrary, reportError);
  }, []);
  return library;
}

async function loadLibrary(): Promise<Library | undefined> {
  const { MyFilesOverlayLoader: Overlay } = await load('myFiles');
  if (!Overlay) return undefined;
  const { AppApiClient: apiClient } = await import('@/api/typed/client');
  return { Overlay, apiClient };
}
