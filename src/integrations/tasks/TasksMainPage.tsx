/*
 * Renders the page behind a menu entry: the id in the route leads to the entry and its
 * installation, the entry's localization gives the title, and the container for the list appears
 * only with an installation.
 */
import { useEffect, useLayoutEffect } from 'react';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { AnalyticsMgr } from '@/core/tracking';
import { useMenuItemInstallation } from '@/frame/menu/useMenuItemInstallation';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';

const NAME = 'tasks-main-page';

/** An entry of the menu for tasks. Its list has nothing to show yet. */
export function TasksMainPage() {
  const { menuItemID = '' } = useRouteParameters<'menuItemID'>();
  const { identify } = usePageContext();
  const { menuItem, installation } = useMenuItemInstallation(menuItemID);
  // Runs before the browser paints, and whatever identify returns becomes the clean-up of the
  // effect.
  useLayoutEffect(() => identify({ classes: [NAME], properties: { id: NAME } }), [identify]);
  // Without dependencies the view is reported once per mount, not again when menuItemID changes on
  // a mounted page.
  useEffect(() => AnalyticsMgr.trackSimpleEvent({ name: 'Tasks_MainPageViewed', scope: 'tasks' }), []);
  return (
    <>
      <PageHeader title={i18n.getContent(menuItem?.config?.localization)?.title} />
      <PageContent>
        <div dir={isInterfaceRtl() ? 'rtl' : 'ltr'}>
          {installation && <div className="ext-tasks-task-list-view" />}
        </div>
      </PageContent>
    </>
  );
}
