/*
 * Turns the menu entry named by the route into a directory: the entry's installation is looked up,
 * reported to the page context and handed to DirectoryResults. The results wait for the
 * installation; an error shows only when there is none to display, so a failed refresh leaves an
 * existing list in place.
 */
import { useEffect, useImperativeHandle } from 'react';
import { i18n } from '@/core/i18n';
import { decodeHTML } from '@/core/util/html';
import { MenuItem } from '@/frame/menu/MenuItem';
import { useMenuItemInstallation } from '@/frame/menu/useMenuItemInstallation';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { DirectoryResults } from './DirectoryResults';

/** Who is who. The address names the entry of the menu. */
export function DirectoryResultsPage() {
  const { pluginId: menuItemId = '' } = useRouteParameters<'pluginId'>();
  const { locationSearch, refreshRef, identify } = usePageContext();
  const { menuItem, installation, isError, refresh } = useMenuItemInstallation(menuItemId);
  // The handle lets the owner of the ref reload the entry. Without a dependency list it is renewed
  // after each render, so it holds the current refresh.
  useImperativeHandle(refreshRef, () => ({ refresh }));
  // Runs again when the entry or the installation arrives, since the first report may go out
  // without them.
  useEffect(() => {
    identify({
      properties: { menuItemID: menuItemId, menuItemData: menuItem, installationData: installation },
    });
  }, [identify, menuItemId, menuItem, installation]);
  const title = i18n.getContent(installation?.config?.localization)?.title;
  return (
    <>
      <PageHeader title={menuItem ? MenuItem.fromResponseItem(menuItem).title : ''} />
      {installation && (
        <DirectoryResults
          key={installation.id}
          installation={installation}
          title={decodeHTML(title ?? '')}
          search={locationSearch}
        />
      )}
      {isError && !installation && (
        <PageContent>
          <FeedErrorDetail onReloadClick={() => refresh()} />
        </PageContent>
      )}
    </>
  );
}
