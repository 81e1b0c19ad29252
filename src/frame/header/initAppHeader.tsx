/*
 * Sets up the header when the frame starts. Phones get a class on the root element, while the
 * desktop gets one shared `#header` element in front of the wrapper. Into it go the page header
 * that may already exist, the bar with the logo, the search of the newer design and the menu. The
 * rendered parts are awaited one after another, so the order of the steps is also their order in
 * the DOM.
 */
import { isKivDesktopMenu } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { renderInto } from '@/core/react/render';
import { uiState } from '@/core/ui/state';
import { DomUtil } from '@/core/util/dom';
import { AppProviders } from '@/design/shared/AppProviders';
import { cx } from '@/design/system';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { AppHeader } from './AppHeader';
import { HeaderMenu, HeaderSearch } from './HeaderMenu';
import { SkipLink } from './SkipLink';

/** Builds the header that all pages of the desktop share. Phones have one on each page. */
export async function initAppHeader(): Promise<void> {
  if (App.isMobile) initMobileHeader();
  else await initDesktopHeader(uiState.wrapperEl);
}

function initMobileHeader(): void {
  document.documentElement.classList.add('legacy-header');
  if (AuthMgr.hasUser() && App.isAndroid) NavigationMgr.hasMenu = true;
}

async function initDesktopHeader(wrapper: HTMLElement): Promise<void> {
  const loggedIn = AuthMgr.hasUser();
  // A visitor to a client that is not public gets no header at all.
  if (!loggedIn && !App.isPublic) return;
  const isReskinned = isKivDesktopMenu();
  if (isReskinned) document.documentElement.classList.add('kiv-header-activated');
  await renderInto(getSkipLinkContainer(), <SkipLink />);

  const classes = cx('app-header', isReskinned && 'kiv-app-header');
  const header = DomUtil.createEl('div', classes, null, { id: 'header', role: 'banner' });
  wrapper.parentElement?.insertBefore(header, wrapper);
  // This lookup needs the old container, so it has to come before the container is replaced below.
  // Moving the wrapper into `#header` also ends the fixed position that `desktopBar` gives to a
  // bar outside it.
  const pageHeader = NavigationMgr.pageHeaderContainer.querySelector('.page-header-wrapper');
  if (pageHeader) header.append(pageHeader);
  NavigationMgr.pageHeaderContainer = header;
  const placeholder = DomUtil.createEl('div', 'page-header-placeholder', null, null, header);
  await renderInto(placeholder, <AppHeader withLogo />);

  if (isReskinned) {
    const search = DomUtil.createEl('div', 'search-input-field', null, { id: 'search-input' }, header);
    await renderInto(
      search,
      <AppProviders>
        <HeaderSearch />
      </AppProviders>,
    );
  }
  const menu = DomUtil.createEl('menu', 'with-search with-launchpad', null, { id: 'menu' }, header);
  await renderInto(
    menu,
    <AppProviders>
      <HeaderMenu loggedIn={loggedIn} />
    </AppProviders>,
  );
}

function getSkipLinkContainer(): HTMLElement {
  const id = 'skip-link-container';
  const known = document.getElementById(id);
  // A second call reuses the container, which keeps the id unique in the document.
  if (known) return known;
  const container = DomUtil.createEl('div', null, null, { id });
  document.body.prepend(container);
  return container;
}
