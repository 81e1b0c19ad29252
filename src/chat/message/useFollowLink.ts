import type { MouseEvent } from 'react';
import { App } from '@/core/app';
import { getRuntimeAdapter } from '@/native/runtime';
import { useChatApi } from '../data/ChatApi';

/** For links inside a message: in the native apps the app follows them, else the browser does. */
export function useFollowLink() {
  const chatApi = useChatApi();
  return (event: MouseEvent, url: string): void => {
    event.stopPropagation();
    if (!App.isNative || chatApi.openLinkFromEvent(event) || !App.isIOS) return;
    event.preventDefault();
    getRuntimeAdapter().openTab({ url, navbarEnabled: true });
  };
}
