import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { i18n, type Localized } from '@/core/i18n';
import { register } from '@/core/registry';
import { parseInternalLink } from '@/core/ui/links';
import { openLink } from '@/core/ui/open-link';
import type { FileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { NavigationMgr } from '@/navigation/NavigationMgr';

interface ShareInformation {
  url?: string;
  image?: string;
  subject?: string;
  text?: string;
}

const SANDBOX = [
  'allow-same-origin',
  'allow-scripts',
  'allow-forms',
  'allow-top-navigation-by-user-activation',
];
const WITHOUT_STORAGE = 'embed';

/** What plugins may ask of the client, and what those who show them in a frame need to know. */
export const pluginUtil = {
  getPluginPlatformInfo: () => ({
    mobile: App.isMobile,
    native: App.isNative ? App.platform : false,
    version: App.version,
  }),

  getPluginLanguageInfo: () => ({
    contentLanguage: i18n.getLanguage(),
    contentLanguages: i18n.getLanguages(),
    branchDefaultLanguage: i18n.getBranchDefaultLanguage(),
    branchLanguages: i18n.getBranchLanguages(),
    deviceLanguage: i18n.getClientLanguage(),
    userContentLocale: i18n.getUserContentLocale(),
  }),

  getPreferredContentLocale: (locales?: string[] | Localized) => i18n.getPreferredContentLocale(locales),
  getUserContentLocale: () => i18n.getUserContentLocale(),

  /** The picture that the user picks; fails when they pick none. */
  async nativeFileUpload(): Promise<Blob> {
    const { requestNativeFile } = await import('@/native/native-runtime');
    const file: FileHandle | null = await requestNativeFile({ type: 'image' });
    if (!file) throw new Error('No file picked');
    return file.toBlob();
  },

  async nativeShare(info?: ShareInformation): Promise<void> {
    if (!info || Object.keys(info).length === 0) throw new Error('No sharing infos available');
    const { url, image, subject, text } = info;
    await getRuntimeAdapter().share({ url: url || image, title: subject, text });
  },

  /** Inside the client where the address leads there; other addresses have to be those of web pages. */
  async openLink(url?: string, options?: { inAppBrowser?: boolean }): Promise<void> {
    if (!url) throw new Error('No url set.');
    const path = parseInternalLink(null, url);
    if (path) {
      if (App.isNative) await NavigationMgr.hideAllTabs();
      NavigationMgr.goTo(path);
      return;
    }
    if (!/^https?:\/\/[^/]/i.test(url)) throw new Error('No valid url.');
    if (!App.isNative) {
      window.open(url, '_blank', 'noopener');
      return;
    }
    const isInApp = options?.inAppBrowser ?? App.isIOS;
    openLink({ useDefault: !isInApp, ignorePdfViewerFeatureFlag: true }, url);
  },

  /** The sandbox of a plugin's frame, as far as the browser knows it. A plugin of one's own has none. */
  getSupportedSandboxParams(pluginId: string, frame: HTMLIFrameElement): string[] {
    if (AuthMgr.getPlugin(pluginId)?.sandboxed !== true) return [];
    const parameters = [...SANDBOX];
    if (pluginId !== WITHOUT_STORAGE) {
      parameters.push('allow-downloads', 'allow-storage-access-by-user-activation');
    }
    if (!(App.isNative && App.isIOS)) parameters.push('allow-popups');
    return parameters.filter((parameter) => frame.sandbox.supports(parameter));
  },
};

declare module '@/core/registry' {
  interface Registered {
    'corvantel.plugin.util': typeof pluginUtil;
  }
}

register('corvantel.plugin.util', pluginUtil);
