import { getPluginLink } from '@/api/legacy/links';
import { i18n } from '@/core/i18n';
import { tabTheme } from '@/native/native-runtime';
import type { NativeTab } from '@/native/native-tab';
import { getRuntimeAdapter } from '@/native/runtime';
import { getAdminAddress } from './adminAddress';
import { createReply, isPluginMessage } from './createReply';
import type { PluginInstallation } from './installation';

interface PluginTabOptions {
  title: string;
  deepLink: string;
}

/** Opens a plugin in a tab of the device. Those who may, turn from there to its administration and back. */
export async function openPluginTab(
  installation: PluginInstallation,
  { title, deepLink }: PluginTabOptions,
): Promise<void> {
  const address = getPluginLink(installation, 'frontend', deepLink);
  if (!address) throw new Error(i18n.get('feed.error'));
  // First, so that nothing the tab tells is missed.
  const { statusBarStyle } = await tabTheme();
  const tab = await getRuntimeAdapter().openTab({
    url: address,
    title,
    basicAuthDisabled: !installation.plugin?.supportBasicAuth,
  });
  const administration = getAdminAddress(installation);
  let isAdministration = false;
  const turnTo = (next: boolean) => {
    isAdministration = next;
    void tab.openUrl(next ? (administration ?? address) : address);
  };
  tab.addListener('loadFinished', () => {
    answerTab(tab);
    void tab.setTitle(isAdministration ? i18n.get('plugin.admin-prefix') + title : title);
    if (administration) void showButton(tab, isAdministration ? 'undo' : 'settings', statusBarStyle, turnTo);
  });
}

const showButton = (
  tab: NativeTab,
  icon: 'undo' | 'settings',
  style: string,
  turnTo: (next: boolean) => void,
) =>
  tab.setRightButton({ icon: `img/icon_${icon}_${style}.png`, callback: () => turnTo(icon === 'settings') });

const answered = new WeakSet<NativeTab>();

/** Answers the plugin in the tab, once a message, however often the tab loads. */
export function answerTab(tab: NativeTab): void {
  if (answered.has(tab)) return;
  answered.add(tab);
  tab.addListener('message', async ({ data, source }) => {
    if (isPluginMessage(data)) source.postMessage(await createReply(data));
  });
}
