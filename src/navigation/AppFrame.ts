import { isKivMobileMenu } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { ErrorRecord } from '@/auth/session/types';
import { UnreadsMgr } from '@/auth/unreads';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { uiState } from '@/core/ui/state';
import { type HeaderMenu, pageHasData, startFramePart } from './frame';
import { PageStack } from './PageStack';
import type { NavigationData } from './types';

/** The menu and the session may change several times in a row. */
const VISIBILITY_DELAY = 10;
const SIGN_IN_PAGE = 'signin';

/** The frame around the pages: header, menus and toolbar. It follows the session, and so does the page. */
export abstract class AppFrame extends PageStack {
  navMenu?: HeaderMenu;
  hasMenu = false;
  hasToolbar = false;

  abstract goTo(url: string, data?: NavigationData): void;
  abstract uncoverPages(): Promise<void>;

  /** Starts the app frame: header, navigation, notifications and toolbar. */
  async initMenuAndSidebar(): Promise<void> {
    const { embedMode, clientEmbedMode } = uiState;
    const isEmbedded = Boolean(embedMode || clientEmbedMode);
    // The style sheet knows how high the frame of the desktop is.
    if (isEmbedded || App.isMobile) this.docRootEl.style.scrollPaddingTop = isEmbedded ? '0' : '44px';
    if (clientEmbedMode) return;
    if (embedMode) {
      if (embedMode === 'sharepoint') (await load('sharePointBridge')).installSharePointBridge();
      return;
    }
    const isSignedIn = AuthMgr.hasUser();
    await startFramePart(async () => (await load('appHeader')).initAppHeader());
    if (isSignedIn || App.isPublic || !App.isMobile) {
      this.clientSidebar = await startFramePart(async () =>
        (await load('appNavigation')).initializeNavigation(this.getPage()),
      );
      this.hasSidebar = true;
    }
    if (isSignedIn) {
      // Nothing waits for the inbox.
      void startFramePart(async () => {
        await pageHasData();
        await (await load('notifications')).initializeNotifications();
      });
    }
    if (this.hasMenu) {
      await startFramePart(async () => {
        this.navMenu = (await load('userMenu')).userMenu;
        await this.navMenu.init();
      });
    }
    if (this.hasToolbar) await startFramePart(async () => (await load('toolbar')).toolbar.init());
    if (!App.isMobile) this.#followHomeLinks();
  }

  async openMenu(): Promise<void> {
    if (!this.hasMenu) return;
    // The button may be pressed before the frame has started all of its parts.
    this.navMenu ??= (await load('userMenu')).userMenu;
    await this.navMenu.open();
  }

  async closeMenu(): Promise<void> {
    if (this.hasMenu) await this.navMenu?.close();
  }

  async openSidebar(event?: Event): Promise<void> {
    if (!App.isMobile || isKivMobileMenu()) return;
    if (App.isIOS && !App.isNative) event?.stopPropagation();
    const page = this.getPage();
    this.clientSidebar = await (await load('appNavigation')).loadClientSidebar(page);
    if (!this.clientSidebar) return;
    this.hasSidebar = true;
    await this.clientSidebar.open();
  }

  canOpenSidebar(): boolean {
    return App.isMobile && this.hasSidebar && this.clientSidebar?.isClosed() === true;
  }

  removeSidebar(): void {
    if (this.hasSidebar) this.clientSidebar?.dispose?.();
  }

  protected startFrame(): void {
    this.hasToolbar = shouldLoadClientToolbar();
    this.#markDocument();
    this.#followSession();
  }

  #markDocument(): void {
    const { embedMode, clientEmbedMode } = uiState;
    const classes = [
      embedMode && 'embed-mode',
      embedMode && `embed-env-${embedMode}`,
      clientEmbedMode && 'client-embed-mode',
      AuthMgr.hasUser() ? 'loggedin' : 'loggedout',
      AuthMgr.getUserId() && `user-${AuthMgr.getUserId()}`,
    ];
    // The address says which host it is, and a class cannot hold a blank.
    for (const name of classes) if (name) this.docRootEl.classList.add(name.replace(/\s+/g, '-'));
  }

  #followSession(): void {
    if (!AuthMgr.isClient()) return;
    if (!App.isMobile && AuthMgr.hasUser()) {
      UnreadsMgr.on('hasUnreadsChanged', () => this.updateTitle(this.page));
    }
    AuthMgr.on('branchConfigChanged', () => this._refreshPageTitle(this.mainPage));
    AuthMgr.on('menuChanged', () => this.#followMenu());
  }

  #followMenu(): void {
    this.hasToolbar ||= shouldLoadClientToolbar();
    const mainPage = this.page && this.isMainPage(this.page) ? this.page : null;
    if (Boolean(mainPage) !== Boolean(this.mainPage)) {
      this.mainPage = mainPage;
      this._refreshMainPageClass(mainPage !== null);
      this._refreshPageTitle(this.page);
      this.emit('onMainPageChange', mainPage);
    }
    setTimeout(() => this.#checkPageVisibility(), VISIBILITY_DELAY);
  }

  /** Leaves a page that the menu, or the session, no longer offers. */
  async #checkPageVisibility(): Promise<void> {
    const { page } = this;
    if (!page) return;
    if (!AuthMgr.getUser() && !App.isPublic && page.id !== SIGN_IN_PAGE) {
      this.hideAllOverlays(null, { skipTransition: true });
      await this.uncoverPages();
      setTimeout(() => this.goTo('/login'), VISIBILITY_DELAY);
      return;
    }
    const { menuItemID, menuItemData } = page;
    if (!menuItemID || !menuItemData) return;
    const isGone =
      menuItemData.level === 1 ? !AuthMgr.getMenuItem(menuItemID) : await isMenuItemGone(menuItemID);
    if (isGone) this.goTo(App.homeLink);
  }

  #followHomeLinks(): void {
    this.pageHeaderContainer.addEventListener('click', (event) => {
      if (!(event.target instanceof Element) || !event.target.closest('header .home-link')) return;
      event.preventDefault();
      this.goTo(App.homeLink);
    });
  }
}

function shouldLoadClientToolbar(): boolean {
  if (FlagMgr.has('MOBILE_QUICKLINKS_V2') || !App.isMobile) return false;
  const isForMembers = AuthMgr.hasUser() && AuthMgr.hasFlag('preview_client_toolbar');
  return isForMembers || (App.isPublic && AuthMgr.hasFlag('preview_client_toolbar_public'));
}

/** Only the platform's own word counts: a lost connection says nothing about the menu. */
async function isMenuItemGone(id: string): Promise<boolean> {
  try {
    const { MenuApi } = await load('menuApi');
    await new MenuApi().getMenuItem(id, undefined, true);
    return false;
  } catch (error) {
    // A reply without a record is none of the platform's.
    return /^40[34]/.test(String((error as ErrorRecord | null)?.identifier));
  }
}
