/*
 * Works out the titles of a routed page, reports one to the page context and shows the other in
 * the header bar. The bar is returned in place on phones and sent through a portal into the
 * context's header element on the desktop. Beside that, it follows the unread state and, in the
 * native app, stores the logo.
 */
import { useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { UnreadsMgr } from '@/auth/unreads';
import { App } from '@/core/app';
import { Logger } from '@/core/logger';
import { getAppTheme } from '@/core/theme/app-theme';
import { decodeHTML } from '@/core/util/html';
import { getCurrentAppTheme } from '@/design/shared/theme';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeaderBar, type PageHeaderBarProps } from './PageHeaderBar';
import { hasSidebarUnreads } from './sidebarUnreads';

interface PageHeaderProps extends Omit<PageHeaderBarProps, 'asOverlay' | 'hasUnreads' | 'title'> {
  title?: string;
}

/** The title bar of a routed page: on phones above the page, on the desktop in the app header. */
export function PageHeader({ title, ...props }: PageHeaderProps) {
  // The types already demand a string, so this catches callers that get round them, for instance
  // with an element. Null and undefined pass as "no title".
  if (title !== undefined && title !== null && typeof title !== 'string') {
    throw new TypeError('Can not render header as a string as title was expected!');
  }
  const { header, isOverlay, isMainPage, setTitle } = usePageContext();
  const { headerTitle, documentTitle } = findTitles(title, isMainPage);
  const hasUnreads = useHasUnreads();
  useEffect(() => setTitle(documentTitle), [setTitle, documentTitle]);
  useOfflineLogo();

  const bar = <PageHeaderBar {...props} title={headerTitle} asOverlay={isOverlay} hasUnreads={hasUnreads} />;
  if (App.isMobile) return bar;
  // Without a header element nothing is drawn, yet the hooks above have run, so the document title
  // is set all the same.
  return header ? createPortal(bar, header) : null;
}

/** The home page bears the name of the tenant. */
function findTitles(title: string | undefined, isMainPage: boolean) {
  const branch = AuthMgr.getBranch(false);
  const displayName = branch?.config?.displayName;
  // On the main page, a displayName "Harbour" with a mainPageTitle "Start" gives "Start" in the
  // header and "Harbour" for the document. On other pages both are the given title. An empty
  // displayName still counts as named, and the document then takes the branch's name.
  const isNamed = isMainPage && typeof displayName === 'string';
  const mainPageTitle = getAppTheme()?.components?.navigation?.mainPageTitle;
  return {
    headerTitle: decodeHTML(isNamed ? mainPageTitle || displayName : title),
    documentTitle: decodeHTML((isNamed && (displayName || branch?.name)) || title),
  };
}

/** Phones mark the sidebar's button; the desktop shows the menus themselves. */
export function useHasUnreads(): boolean {
  const [hasUnreads, setHasUnreads] = useState(countsUnreads);
  useEffect(() => UnreadsMgr.on('hasUnreadsChanged', () => setHasUnreads(countsUnreads())), []);
  return hasUnreads;
}

/**
 * On the desktop this is false whatever the sidebar holds, so an event there sets the same state
 * again.
 */
const countsUnreads = (): boolean => App.isMobile && hasSidebarUnreads();

/** The native app shows its pages without a connection, too. */
function useOfflineLogo(): void {
  // Runs once per mount. The native module is imported only past the check, so browsers do not
  // load it, and a failure is logged without disturbing the header.
  useEffect(() => {
    if (!App.isNative) return;
    const keep = async () => {
      const { fetchHeaderImage, storeHeaderImage } = await import('@/native/header-image');
      await storeHeaderImage(await fetchHeaderImage(getCurrentAppTheme().logoURL));
    };
    keep().catch((error) => Logger.error(error));
  }, []);
}
