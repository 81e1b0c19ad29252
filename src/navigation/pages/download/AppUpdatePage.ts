import { getCustomDownloadLink, getStoreLink } from '@/auth/session/appLinks';
import type { AppUpdate } from '@/auth/session/types';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { openLink } from '@/core/ui/open-link';
import { DomUtil } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';
import { NavigationMgr } from '../../NavigationMgr';
import type { NavigablePage, OverlayOptions } from '../../types';
import '../statePages.css';

/** The platform's own app, which tenants without an app of their own use, and the address that tells them apart. */
const SHARED_SYSTEM = import.meta.env.VITE_SHARED_SYSTEM_URL ?? 'https://app.corvantel.example';
const SHARED_APP = {
  ios: import.meta.env.VITE_SHARED_APP_IOS ?? 'https://apps.corvantel.example/ios',
  android: import.meta.env.VITE_SHARED_APP_ANDROID ?? 'https://apps.corvantel.example/android',
};

/** Asks for a newer version of the native app. Without it, a mandatory update leaves nothing else to do. */
class UpdatePage implements NavigablePage {
  id = 'update';
  title = '';
  widget: HTMLElement | null = null;
  #closeButton?: HTMLElement;

  show(update: AppUpdate): void {
    this.widget ??= this.#build(update);
    // The page may already stand there from an update that could wait.
    if (!update.optional) this.#removeCloseButton();
    // It must not get lost over another overlay that is just opening.
    NavigationMgr.settleTransition();
    NavigationMgr.showOverlay(this);
  }

  closeUpdate = (): void => NavigationMgr.hideOverlay(this);

  /** The device's Back comes without options; pages that open beneath leave the notice where it is. */
  _onClose(_event?: Event | null, options?: OverlayOptions): void {
    if (this.#closeButton && !options) this.closeUpdate();
  }

  dispose(): void {
    this.widget?.remove();
    this.widget = null;
    this.#closeButton = undefined;
  }

  #removeCloseButton(): void {
    this.#closeButton?.remove();
    this.#closeButton = undefined;
  }

  #build(update: AppUpdate): HTMLElement {
    this.title = update.title || i18n.get('update.title');
    const widget = DomUtil.createEl('div', 'page update');
    DomUtil.createEl('h1', null, sanitize(this.title), null, widget);
    DomUtil.createEl('p', null, sanitize(update.text) || i18n.get('update.text'), null, widget);
    if (!App.isDistributionModeMDM(App.distributionType)) addDownloadLink(update, widget);
    if (update.optional) {
      this.#closeButton = DomUtil.createEl('button', 'default light', i18n.get('update.close'), null, widget);
      this.#closeButton.addEventListener('click', this.closeUpdate);
    }
    return widget;
  }
}

export const AppUpdatePage = new UpdatePage();

function addDownloadLink(update: AppUpdate, widget: HTMLElement): void {
  const attributes = { href: getAddress(update), target: '_blank' };
  const link = DomUtil.createEl('a', App.isIOS ? 'default-link-handling' : null, null, attributes, widget);
  const button = DomUtil.createEl(
    'button',
    'default',
    sanitize(update.action) || i18n.get('update.action'),
    null,
    link,
  );
  if (App.isIOS) button.addEventListener('click', (event) => openLink(null, event));
}

function getAddress(update: AppUpdate): string | undefined {
  if (App.apiBaseUrl === SHARED_SYSTEM) return SHARED_APP[App.isIOS ? 'ios' : 'android'];
  if (App.isDistributionModeDownloadPage(App.distributionType)) return getCustomDownloadLink();
  return update.link || getStoreLink();
}
