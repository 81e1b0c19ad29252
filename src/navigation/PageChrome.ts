import type { ReactElement } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { Localized } from '@/auth/session/types';
import { UnreadsMgr } from '@/auth/unreads';
import { App } from '@/core/app';
import { Emitter } from '@/core/emitter';
import { i18n } from '@/core/i18n';
import { renderInto } from '@/core/react/render';
import { uiState } from '@/core/ui/state';
import { plainText } from '@/core/util/html';
import type { NavigablePage, PageConfig, PageSubject } from './types';

export interface NavigationEvents {
  /** A page was loaded and shown. */
  onNavigate: [event: { page: NavigablePage; targetURL: string; parentID?: string | null }];
  onOverlayOpened: [];
  onOverlayClosed: [];
  onUpdateQueryString: [search: string | undefined];
  /** A change of the menu made the current page become the home page, or stop being it. */
  onMainPageChange: [page: NavigablePage | null];
  onPagePostChanged: [page: NavigablePage];
}

export interface PageIdentifiers {
  pageType?: string;
  spaceId?: string;
  pluginId?: string;
  installationId?: string;
  menuItemId?: string;
  postId?: string;
}

/** Style sheets, the tenant's too, tell by these attributes of the document element what is shown. */
const IDENTIFIER_ATTRIBUTES: Record<keyof PageIdentifiers, string> = {
  pageType: 'data-current-page-type',
  spaceId: 'data-space-id',
  pluginId: 'data-plugin-id',
  installationId: 'data-installation-id',
  menuItemId: 'data-menu-id',
  postId: 'data-post-id',
};

const TOOLBAR_DELAY = 200;

/** Dresses the document for the shown page: title, identifiers, classes, desktop header and toolbar. */
export abstract class PageChrome extends Emitter<NavigationEvents> {
  page?: NavigablePage;
  docRootEl = document.documentElement;
  pageContainer: HTMLElement = uiState.wrapperEl;
  /** The app header takes this place over on the desktop. */
  pageHeaderContainer = this.pageContainer;
  toolbarContainer?: HTMLElement;
  #toolbarCheck?: number;
  #lateButtons?: MutationObserver;

  abstract getPage(): NavigablePage | null;
  abstract isMainPage(page?: NavigablePage | null): boolean;

  getTitle(page: NavigablePage): string {
    const appTitle = i18n.get('app.title');
    const title = page.title?.trim() ?? '';
    const unread = UnreadsMgr.getGlobalUnreadCount();
    return [
      AuthMgr.isAdminPanel() && `[${i18n.get('tolvane.prefix')}] `,
      unread && `(${unread}) `,
      title,
      title !== appTitle && (title ? ` - ${appTitle}` : appTitle),
    ]
      .filter(Boolean)
      .join('');
  }

  updateTitle(page?: NavigablePage | null): void {
    if (!App.isMobile && page) document.title = this.getTitle(page);
  }

  /** The title of a page and of its header; the home page bears the name of the tenant. */
  getPageTitles(
    page: NavigablePage | null | undefined = this.page,
    localization?: Localized<{ title?: string }> | null,
    fallback?: string,
    isHome = false,
  ): { title: string; headerTitle: string } {
    const ownTitle = i18n.getContent(localization)?.title ?? fallback;
    const branch = AuthMgr.getBranch(true);
    const displayName = branch?.config?.displayName;
    const isNamedHome = (isHome || this.isMainPage(page)) && typeof displayName === 'string';
    return {
      title: plainText(isNamedHome ? displayName || branch?.name || ownTitle : ownTitle),
      headerTitle: plainText(isNamedHome ? displayName : ownTitle),
    };
  }

  _refreshPageTitle(page?: NavigablePage | null): void {
    if (!page) return;
    page.refreshHeader?.();
    if (page === this.getPage()) this.updateTitle(page);
  }

  removeUniqueIdentifier(): void {
    this.setPageIdentifierInfoToRootEl({});
  }

  setPageIdentifierInfoToRootEl(identifiers: PageIdentifiers): void {
    for (const [name, attribute] of Object.entries(IDENTIFIER_ATTRIBUTES)) {
      const value = identifiers[name as keyof PageIdentifiers];
      if (value) this.docRootEl.setAttribute(attribute, value);
      else this.docRootEl.removeAttribute(attribute);
    }
  }

  showPageIdentifierToDocRootEl(page: NavigablePage): void {
    const { menuItemData, post } = page;
    const installation = page.installationData ?? page.channelData ?? post?.channel;
    this.setPageIdentifierInfoToRootEl({
      pageType: page.id,
      spaceId: installation?.spaceID ?? menuItemData?.spaceID,
      pluginId: installation?.pluginID ?? menuItemData?.pluginID ?? (post ? 'news' : undefined),
      installationId: installation?.id ?? post?.channelID,
      menuItemId: menuItemData?.id,
      postId: post?.id,
    });
  }

  /** What an installation says of the width and the background of its page. */
  togglePageSpecificStates(
    installation?: PageSubject | null,
    options: { pageEl?: HTMLElement | null } = {},
    reset = false,
  ): void {
    const element = (App.isMobile && options.pageEl) || this.docRootEl;
    const config: PageConfig = (!reset && installation?.config) || {};
    if (!(App.isMobile && App.isCompact)) element.classList.toggle('wide-mode', config.wideMode === true);
    element.classList.toggle('without-page-background', config.showPageBackground === false);
  }

  adjustBannerClass(page: NavigablePage): void {
    if (!AuthMgr.isClient()) this.docRootEl.classList.toggle('has-banner', Boolean(page.hasDraftBanner));
  }

  updatePageHeader(page: NavigablePage, force = false): void {
    if (uiState.embedMode || uiState.clientEmbedMode || AuthMgr.isAdminPanel() || App.isMobile) return;
    if (!page.header || (page !== this.page && !force) || this.pageHeaderContainer.contains(page.header))
      return;
    const shown = this.pageHeaderContainer.querySelector('.page-header');
    if (shown) shown.replaceWith(page.header);
    else this.pageHeaderContainer.prepend(page.header);
  }

  _refreshMainPageClass(on: boolean, element: HTMLElement = this.pageContainer): void {
    element.classList.toggle('on-main-page', on);
  }

  /** Shows the page's actions above it; a toolbar that turns out to be empty goes again. */
  insertContextualToolbar(toolbar: ReactElement): void {
    if (!this.toolbarContainer) {
      this.toolbarContainer = document.createElement('div');
      this.toolbarContainer.className = 'contextual-toolbar-container';
      this.toolbarContainer.hidden = true;
      this.pageContainer.prepend(this.toolbarContainer);
    }
    const container = this.toolbarContainer;
    this.#lateButtons?.disconnect();
    this.docRootEl.classList.add('with-contextual-toolbar');
    clearTimeout(this.#toolbarCheck);
    void renderInto(container, toolbar).then(() => this.#showToolbar());
    this.#toolbarCheck = window.setTimeout(() => {
      if (this.#showToolbar()) return;
      this.removeContextualToolbar();
      // One may still be on its way, with code of its own.
      this.#lateButtons = new MutationObserver(() => this.insertContextualToolbar(toolbar));
      this.#lateButtons.observe(container, { childList: true, subtree: true });
    }, TOOLBAR_DELAY);
  }

  /** Answers whether there are buttons to show. */
  #showToolbar(): boolean {
    const buttons = document.getElementById('contextual-action-toolbar')?.firstElementChild;
    const isWanted = this.docRootEl.classList.contains('with-contextual-toolbar');
    if (!this.toolbarContainer || !isWanted || !buttons?.hasChildNodes()) return false;
    this.toolbarContainer.hidden = false;
    document.getElementById('mega-menu')?.classList.remove('with-box-shadow');
    return true;
  }

  /** Its buttons go with their page. Their place stays until the next one has told of its own. */
  _emptyContextualToolbar(): void {
    if (this.toolbarContainer) this.toolbarContainer.hidden = true;
  }

  removeContextualToolbar(): void {
    if (!this.toolbarContainer) return;
    clearTimeout(this.#toolbarCheck);
    this.#lateButtons?.disconnect();
    this.docRootEl.classList.remove('with-contextual-toolbar');
    this.toolbarContainer.hidden = true;
    document.getElementById('mega-menu')?.classList.add('with-box-shadow');
  }
}
