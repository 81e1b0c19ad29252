import { createReply, isPluginMessage } from './createReply';

const bridges = new Set<PluginCommunicationMgr>();

/** Answers a plugin that shows in a frame, from the start until it is disposed. */
export class PluginCommunicationMgr {
  start(): void {
    if (bridges.size === 0) window.addEventListener('message', answer);
    bridges.add(this);
  }

  dispose(): void {
    if (bridges.delete(this) && bridges.size === 0) window.removeEventListener('message', answer);
  }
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
