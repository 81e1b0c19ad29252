import { useEffect } from 'react';
import { createReply, isPluginMessage } from './createReply';

/** How many components listen. */
let listening = 0;

/** While the component shows, the plugin in it may ask the client for a few things. */
export function usePluginBridge(): void {
  useEffect(() => {
    listening++;
    // The same function is added only once: each message gets one answer.
    window.addEventListener('message', answer);
    return () => {
      if (--listening === 0) window.removeEventListener('message', answer);
    };
  }, []);
}

async function answer({ data, source, origin }: MessageEvent): Promise<void> {
  if (!isPluginMessage(data) || !isOwnFrame(source)) return;
  const reply = await createReply(data);
  try {
    source.postMessage(reply, origin);
  } catch {
    // The plugin has left, or hides where it comes from.
  }
}

/** Whoever embeds the client, or was opened by it, is not answered. */
const isOwnFrame = (source: MessageEventSource | null): source is Window =>
  source !== null && [...document.querySelectorAll('iframe')].some((frame) => frame.contentWindow === source);
