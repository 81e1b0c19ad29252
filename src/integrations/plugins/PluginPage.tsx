/*
 * Shows an installation of a plugin as a page and decides how: in a frame beneath a loader, as a
 * hint to click, or in a tab of the device. The navigation's show notes what was asked for and
 * starts the loading without waiting; the loading fetches the menu item and the installation, then
 * redraws the page if it has been drawn. Render, header and titles read the fields that these two
 * steps fill, so a change to them becomes visible only through a redraw.
 */
import type { ReactNode } from 'react';
import { getPluginLink } from '@/api/legacy/links';
import { api } from '@/api/legacy/operations';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { MenuNode } from '@/auth/session/types';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { register } from '@/core/registry';
import { AnalyticsMgr } from '@/core/tracking';
import { defaultOnError } from '@/core/ui/forms';
import { isWebAddress, parseInternalLink } from '@/core/ui/links';
import { openLink } from '@/core/ui/open-link';
import { getPluginAdminLink } from '@/core/ui/plugin-admin';
import { decodeHTML } from '@/core/util/html';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { closeButton, rootPageButtons } from '@/frame/header/headerButtons';
import type { HeaderEntry } from '@/frame/header/headerOptions';
import { PageObject } from '@/frame/PageObject';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { withoutCredentials } from '@/navigation/navigationUrlUtil';
import { HealingErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PublicLoginHint } from '@/navigation/pages/PageContent';
import type { NavigationData } from '@/navigation/types';
import { getAdminAddress } from './adminAddress';
import { getDeepLink } from './deepLink';
import type { PluginInstallation } from './installation';
import { LoadingFrame } from './LoadingFrame';
import { PluginHint } from './PluginHint';
import { requiresNativeView } from './requiresNativeView';
import '../iframe-page.css';
import './pluginPage.css';

const REDIRECT_DELAY = 10;
const LINK = 'link';

/** Shows what a plugin brings along: in a frame, in a tab of the device, or as a link. One object a navigation. */
export class PluginPage extends PageObject {
  title = '';
  /** Tells the navigation when the same is asked for twice. */
  url?: string;
  menuItemID?: string;
  menuItemData?: MenuNode | null;
  installationID?: string;
  installationData?: PluginInstallation;
  requiresNativeView = false;
  /**
   * The place within the plugin that the navigation asked for; it goes into url, the frame's
   * address and the device's tab.
   */
  #deepLink = '';
  #hasFailed = false;
  /**
   * Requests go on after the page is gone, so #load looks here once their answers are in.
   */
  #isDisposed = false;
  /**
   * Serves as the frame's key: when a refresh takes it from 1 to 2, React drops the old frame and
   * mounts a new one with its loader showing.
   */
  #loadings = 0;

  constructor() {
    super('plugin');
  }

  override async show(data: NavigationData = {}): Promise<void> {
    const { menuItemID, installationID, pluginID } = data;
    if (!menuItemID && !installationID) {
      goHome();
      return;
    }
    Object.assign(this, { menuItemID, installationID });
    this.menuItemData = AuthMgr.getMenuItem(menuItemID ?? '');
    // An empty search counts as given; the parameters of the app's own address step in only when
    // it is missing.
    this.#deepLink = this.getDeepLink(
      data.deepLink,
      data.search ?? String(new URLSearchParams(App.urlParameters)),
    );
    // Plugin 'wiki', item 'm1' and deep link 'a' give 'wiki/m1/a'; without a pluginID the first
    // part is empty, '/m1/a'.
    this.url = [pluginID, menuItemID ?? installationID, this.#deepLink].join('/');
    // Goes by the navigation's pluginID, as the installation has not been fetched yet. In native
    // apps a link leaves the page whatever it points to.
    this.requiresNativeView = (App.isNative && pluginID === LINK) || requiresNativeView(pluginID);
    this.#updateTitle();
    // Must follow the assignments above, which it reads. It is not awaited, so the page can appear
    // with a loader, and it also opens the device's tab when show returns early below.
    void this.#load();
    // What opens outside needs no page of its own beneath, unless it is an entry of the menu's first level.
    if (this.requiresNativeView && this.opensAsOverlay(data)) {
      // Whoever came by a link finds the app there when the tab closes.
      if (!NavigationMgr.page) goHome();
      return;
    }
    await super.show(data);
    // Whoever copies the address leads others to the same place in the plugin.
    const query = withoutCredentials(data.search);
    // An address that already has a query is left alone.
    if (!App.isMobile && query && !location.search) {
      NavigationMgr.showAddress(location.pathname + query, { replace: true });
    }
  }

  getDeepLink(deepLink?: string, search?: string): string {
    return getDeepLink(deepLink, search);
  }

  override async initUI(): Promise<void> {
    // The class names are set while the drawing is still under way, so the style sheets need not
    // wait for its end.
    const drawn = super.initUI();
    this.#markWidget();
    await drawn;
  }

  afterShow(): void {
    NavigationMgr.togglePageSpecificStates(this.installationData, { pageEl: this.widget });
  }

  /** The plugin begins anew. */
  refresh(): void {
    void this.#load();
  }

  refreshHeader(): void {
    // The title is kept current even when nothing is drawn; only the header needs a widget.
    this.#updateTitle();
    if (this.widget) this.updateHeader();
  }

  override dispose(): void {
    this.#isDisposed = true;
    super.dispose();
  }

  render(): ReactNode {
    const installation = this.installationData;
    // Looked at first, because the installation of an earlier load stays in its field when a
    // refresh fails.
    if (this.#hasFailed) {
      return (
        <>
          <PublicLoginHint />
          <HealingErrorDetail onReloadClick={() => this.refresh()} />
        </>
      );
    }
    // Seen only until the first installation arrives; during a refresh the old page stays until
    // the redraw.
    if (!installation) return <LoaderComponent />;
    return (
      <>
        <PublicLoginHint />
        {this.#isOutside ? (
          <PluginHint
            title={decodeHTML(i18n.getContent(installation.config?.localization)?.title) || this.title}
            address={installation.pluginID === LINK ? installation.targetURL : undefined}
            onOpen={() => void this.#open().catch(defaultOnError)}
          />
        ) : (
          <LoadingFrame
            // Another address for the same frame would be a step of the browser's history.
            key={this.#loadings}
            pluginId={installation.pluginID}
            address={this.#address}
            title={this.title}
          />
        )}
      </>
    );
  }

  /**
   * Never on desktop. On a mobile device an item beneath a parent opens as an overlay, but the
   * same item from 'quicklinks' as a page. It relies on menuItemData, so show sets that first; an
   * item not yet known counts as one without a parent.
   */
  protected override opensAsOverlay({ forceOverlay, from }: NavigationData): boolean {
    if (!App.isMobile) return false;
    if (forceOverlay || NavigationMgr.hasSearchOverlay()) return true;
    return Boolean(this.menuItemData?.parent) && from !== 'quicklinks';
  }

  protected override headerButtons(): Array<HeaderEntry | null> {
    if (this.isOverlay) return [closeButton((event) => this._onClose(event))];
    // The admin button is null until the installation is known; updateHeader at the end of #load
    // brings it in.
    return App.isMobile ? rootPageButtons() : [this.#createAdminButton()];
  }

  get #isOutside(): boolean {
    return this.requiresNativeView || this.installationData?.pluginID === LINK;
  }

  get #address(): string | null {
    return getPluginLink(this.installationData, 'frontend', this.#deepLink);
  }

  /**
   * Fetches, sets the title, opens the tab if one is needed, then redraws. A failure does not end
   * it: the flag is set and the redraw lets render show the error with its reload button.
   */
  async #load(): Promise<void> {
    this.#loadings++;
    this.#hasFailed = false;
    try {
      await this.#fetchSubject();
      if (this.#isDisposed) return;
      this.#updateTitle();
      // A refresh passes here as well and opens the tab again.
      if (this.requiresNativeView) await this.#open();
    } catch (error) {
      // Once the page has been left, a late failure is neither shown nor reported.
      if (this.#isDisposed) return;
      this.#hasFailed = true;
      defaultOnError(error);
    }
    // Nothing is drawn when show left the plugin to the device, so there is no header or content
    // to update.
    if (!this.widget) return;
    await this.initUI();
    if (this.#isDisposed) return;
    // Header, page states and title depend on the installation, so they follow the redraw.
    this.updateHeader();
    this.afterShow();
    NavigationMgr.updateTitle(this);
    NavigationMgr.identifyPage(this);
  }

  /** Fails when there is nothing that could be shown. */
  async #fetchSubject(): Promise<void> {
    // A navigation that names only the installation borrows the first menu item found for it; if
    // there is none, the load fails.
    if (this.installationID && !this.menuItemID) {
      const items = await api.getInstallationMenuItems<{ data?: MenuNode[] }>(this.installationID);
      this.menuItemData = items.data?.[0];
      if (!this.menuItemData) throw new Error(i18n.get('feed.error'));
    }
    this.menuItemData ??= await api.getMenuItem<MenuNode>(this.menuItemID ?? '');
    // The installation named by the menu item outranks the one from the navigation, and the id
    // used is kept.
    const id = this.menuItemData.installationID ?? this.installationID ?? '';
    const installation = await api.getInstallation<PluginInstallation>(id);
    // Has to be set before #address is read below, which builds on this field.
    this.installationData = installation;
    this.installationID = id;
    const address = installation.pluginID === LINK ? installation.targetURL : this.#address;
    // Failing here leads to the error with its reload button instead of a frame without an
    // address.
    if (!address || !isWebAddress(address)) throw new Error(i18n.get('feed.error'));
  }

  /** Hands the plugin to the device, or to whatever its link leads to. */
  async #open(): Promise<void> {
    const installation = this.installationData;
    // Nothing to open until a load has succeeded once.
    if (!installation) return;
    const { pluginID, targetURL = '', enforceNewWindow } = installation;
    if (pluginID !== LINK) {
      // The module is fetched when a plugin is first opened this way; later calls get the same
      // one.
      const { openPluginTab } = await import('./pluginTab');
      await openPluginTab(installation, { title: this.title, deepLink: this.#deepLink });
      return;
    }
    // A target within the app becomes a navigation; others go to openLink, where enforceNewWindow
    // is passed on as useDefault.
    const path = parseInternalLink(null, targetURL);
    if (path) NavigationMgr.goTo(path);
    else openLink({ title: this.title, useDefault: enforceNewWindow }, targetURL);
  }

  /**
   * Called in show, when only the menu item can supply the texts, and again after loading, when
   * those of the installation take precedence.
   */
  #updateTitle(): void {
    const localization =
      this.installationData?.config?.localization ?? this.menuItemData?.config?.localization;
    this.title = NavigationMgr.getPageTitles(this, localization).title;
  }

  /** Style sheets, the tenant's too, know a plugin by these names. */
  #markWidget(): void {
    // Until the installation is there, the navigation's data supplies the pluginID.
    const { pluginID } = this.installationData ?? this.data;
    const isHint = this.installationData !== undefined && this.#isOutside;
    // Plugin 'wiki', installation 'i1' and item 'm1' give plugin-wiki, plugin-i1 and plugin-m1;
    // missing ids are left out.
    const names = [pluginID ?? 'generic', this.installationID, this.menuItemData?.id].filter(Boolean);
    // A frame scrolls by itself.
    this.content?.classList.toggle('scrolling', isHint);
    // Takes back what a pass before the answer may have set: 'plugin-generic' for an unknown
    // plugin, and 'iframe' for what turns out to be a hint.
    this.widget?.classList.remove('plugin-generic', 'iframe');
    this.widget?.classList.add(
      isHint ? 'incompatible-iframe' : 'iframe',
      ...names.map((name) => `plugin-${name}`),
    );
  }

  #createAdminButton(): HeaderEntry | null {
    const installation = this.installationData;
    // No button while loading, for what the device shows in a tab, or where getAdminAddress gives
    // nothing.
    const address = installation && !this.requiresNativeView && getAdminAddress(installation);
    if (!address) return null;
    const { id, plugin, pluginID } = installation;
    const kind = i18n.getContent(plugin?.config?.localization)?.entity_singular ?? this.title;
    const link = getPluginAdminLink({
      link: address,
      buttonText: i18n.get('plugin.admin-link', kind),
      fullEditorLink: AuthMgr.hasRight('ACCESS_ADMIN') ? `/admin/plugin/${pluginID}/${id}` : undefined,
      trackingEvent: 'EditPluginClient',
      trackingData: { plugin: id, pluginType: pluginID, action: 'start' },
      // Loads the plugin anew, so that a fresh frame shows what was edited.
      callback: () => {
        AnalyticsMgr.trackActivity('EditPluginClient', { action: 'close' });
        this.refresh();
      },
    });
    return link ? { barElement: link.component, position: link.position } : null;
  }
}

/**
 * The timer lets the running show return before the next navigation begins.
 */
const goHome = () => setTimeout(() => NavigationMgr.goTo(App.homeLink), REDIRECT_DELAY);

// Importing this module has an effect: it enters the class in the registry under this name.
register('we.ui.plugin', PluginPage);
