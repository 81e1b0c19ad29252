import { createReply, isPluginMessage } from './createReply';

/** The elements in which plugins show. */
const places = new Set<Element>();

/** The `ref` of such an element. While it is there, the plugin in it may ask the client for a few things. */
export function answerPlugin(place: Element | null) {
  if (!place) return;
  places.add(place);
  // The same function is added only once: each message gets one answer.
  window.addEventListener('message', answer);
  return () => {
    places.delete(place);
    if (places.size === 0) window.removeEventListener('message', answer);
  };
}

async function answer({ data, source, origin }: MessageEvent): Promise<void> {
  if (!isPluginMessage(data) || !isPlugin(source)) return;
  const reply = await createReply(data);
  try {
    source.postMessage(reply, origin);
  } catch {
    // The plugin has left, or hides where it comes from.
  }
}

/** Nobody else is answered: no other page in a frame, nor whoever embeds the client or was opened by it. */
const isPlugin = (source: MessageEventSource | null): source is Window =>
  source !== null &&
  [...document.querySelectorAll('iframe')].some(
    (frame) => frame.contentWindow === source && (isManaged(frame) || isInPlace(frame)),
  );

const isInPlace = (frame: Element): boolean => [...places].some((place) => place.contains(frame));

/** From its page editors turn to its administration, in a dialog. */
const isManaged = (frame: Element): boolean => frame.closest('.edit-plugin') !== null;
