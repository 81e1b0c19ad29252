import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { i18n, type Localized } from '@/core/i18n';
import { register } from '@/core/registry';
import { parseInternalLink } from '@/core/ui/links';
import { openLink } from '@/core/ui/open-link';
import type { FileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { PluginInstallation } from './installation';
import { requiresNativeView } from './requiresNativeView';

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

  /** Some plugins send the only locale that they have without a list. */
  getPreferredContentLocale: (locales?: string | string[] | Localized) =>
    i18n.getPreferredContentLocale(typeof locales === 'string' ? [locales] : locales),
  getUserContentLocale: () => i18n.getUserContentLocale(),

  /** The picture that the user picks; fails when they pick none. */
  async nativeFileUpload(): Promise<Blob> {
    const { requestNativeFile } = await import('@/native/native-runtime');
    const file: FileHandle | null = await requestNativeFile({ type: 'image' });
    if (!file) throw new Error('No file picked');
    return file.toBlob();
  },

  async nativeShare(info?: ShareInformation): Promise<unknown> {
    if (!info || Object.keys(info).length === 0) throw new Error('No sharing infos available');
    const { url, image, subject, text } = info;
    return getRuntimeAdapter().share({ url: url || image, title: subject, text });
  },

  /** Inside the client where the address leads there; other addresses have to be those of web pages. */
  async openLink(url?: string, options?: { inAppBrowser?: boolean }): Promise<void> {
    // Scripts compare the bare texts.
    if (!url) return Promise.reject('No url set.');
    if (typeof url !== 'string') return Promise.reject('No valid url.');
    const path = parseInternalLink(null, url);
    if (path) {
      if (App.isNative) await NavigationMgr.hideAllTabs();
      NavigationMgr.goTo(path);
      return;
    }
    if (!/^https?:\/\/[^/]/i.test(url)) return Promise.reject('No valid url.');
    if (!App.isNative) {
      window.open(url, '_blank', 'noopener');
      return;
    }
    const isInApp = options?.inAppBrowser ?? App.isIOS;
    openLink({ useDefault: !isInApp, ignorePdfViewerFeatureFlag: true }, url);
  },

  requiresNativeView,

  /** The sandbox of a plugin's frame. A plugin of one's own has none. */
  getSandboxParams(pluginId: string, installation?: Pick<PluginInstallation, 'sandboxFlags'>): string[] {
    if (AuthMgr.getPlugin(pluginId)?.sandboxed !== true) return [];
    const parameters = [...SANDBOX];
    if (pluginId !== WITHOUT_STORAGE) {
      parameters.push('allow-downloads', 'allow-storage-access-by-user-activation');
    }
    if (!(App.isNative && App.isIOS)) parameters.push('allow-popups');
    return [...parameters, ...(installation?.sandboxFlags ?? [])];
  },

  /** For frames that cannot say themselves what they know. */
  sandboxSupports: (parameter: string): boolean =>
    ['allow-same-origin', 'allow-scripts', 'allow-forms', 'allow-popups'].includes(parameter),

  setSandboxParams(parameters: string[], frame: HTMLIFrameElement): void {
    const supported = parameters.filter((parameter) => isSupported(parameter, frame));
    if (supported.length > 0) frame.sandbox.add(...supported);
  },

  getSupportedSandboxParams: (pluginId: string, frame: HTMLIFrameElement): string[] =>
    pluginUtil.getSandboxParams(pluginId).filter((parameter) => isSupported(parameter, frame)),

  /** The tenant's sign-in service may write to the clipboard, also from the places that it trusts. */
  getPluginFramePermissions(pluginId: string): string | undefined {
    const origins = pluginId === 'saml' && AuthMgr.getPlugin(pluginId)?.trustedOrigins;
    return Array.isArray(origins) ? ['clipboard-write', ...origins].join(' ') : undefined;
  },
};

function isSupported(parameter: string, { sandbox }: HTMLIFrameElement): boolean {
  return 'supports' in sandbox ? sandbox.supports(parameter) : pluginUtil.sandboxSupports(parameter);
}

register('corvantel.plugin.util', pluginUtil);
