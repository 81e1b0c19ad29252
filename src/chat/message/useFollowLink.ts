import { type MouseEvent, useCallback } from 'react';
import { App } from '@/core/app';
import { useChatApi } from '../data/ChatApi';
import { openInTab } from '../interaction';

/** For links inside a message: in the native apps the app follows them, else the browser does. */
export function useFollowLink(): (event: MouseEvent, url: string) => void {
  const chatApi = useChatApi();
  return useCallback(
    (event, url) => {
      event.stopPropagation();
      if (!App.isNative || chatApi.openLinkFromEvent(event) || !App.isIOS) return;
      event.preventDefault();
      openInTab(url);
    },
    [chatApi],
  );
}
