import type { NativeTab } from '@/native/native-tab';
import { createReply, isPluginMessage } from './createReply';

const answered = new WeakSet<NativeTab>();

/** Answers the plugin in a tab of the device, once a message, however often the tab loads. */
export function answerTab(tab: NativeTab): void {
  if (answered.has(tab)) return;
  answered.add(tab);
  tab.addListener('message', async ({ data, source }) => {
    if (isPluginMessage(data)) source.postMessage(await createReply(data));
  });
}
