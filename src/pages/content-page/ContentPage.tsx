/*
 * Renders an intranet page from three records: its menu entry, its installation and the page
 * itself. The route's id starts the loading; the type of the page record then decides where the
 * text comes from and which renderer draws it. The component also offers its refresh to the host,
 * tells it which page is shown, and fills the header with buttons. Errors replace the whole page,
 * while loading and a missing record are shown beneath the header.
 */
import { useEffect, useImperativeHandle } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { usePageAdminButtons } from '@/editor/entrances/adminButtons';
import { PageHeader } from '@/frame/header/PageHeader';
import type { MenuItem } from '@/frame/menu/MenuItem';
import { usePageDisplaySettings } from '@/navigation/pageDisplaySettings';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { NotFoundPage } from '@/navigation/pages/NotFoundPage';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { usePageRouter, useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PageLoadingContent } from '@/navigation/pages/PageLoadingContent';
import { fetchEnricher } from '@/news/richtext';
import { ContentBlockRegistry } from '../blocks/registry';
import { ContentDocumentRenderer } from './ContentDocumentRenderer';
import { getHeaderActions } from './headerActions';
import { LegacyPageRenderer } from './LegacyPageRenderer';
import { getShownText, isContentDocument, type PageInstallation } from './records';
import { useStaticPageData } from './useStaticPageData';
// Draws the blocks, and what stands for widgets on their way: coming later they would move the text.
import '../blocks/BlockView';
import '../legacy-widgets/widgets.css';
import './contentPage.css';

/** Where the radio of the native app opens its player. */
export const mobileAudioPlayerPortal = 'mobile-audio-player-portal-root';

/** A page of the intranet. */
export function ContentPage() {
  const { id = '' } = useRouteParameters<'id'>();
  const { result, isLoading, isError, error, refresh } = useStaticPageData(id);
  const { menuItem, installation, page } = result;
  const isDesigned = isContentDocument(page);
  // A designed page carries its text in the page record, any other in the installation. While the
  // page record is missing, the page counts as not designed.
  const text = getShownText(isDesigned ? page?.contents : installation?.contents);
  const isHome = usePageRouter().path === App.homeLink;
  const { refreshRef } = usePageContext();
  // The host can thereby reload the page without knowing it. The handle is replaced when the
  // function changes, so it does not call an outdated one.
  useImperativeHandle(refreshRef, () => ({ refresh }), [refresh]);
  // The designer's own records are no page yet.
  const isMissing = isError || (isDesigned && text.startsWith('{'));
  usePageIdentity(isMissing, menuItem, installation);
  // While the text is on its way.
  useEffect(() => {
    // Both are started early to save time once the text arrives. A failure of the enricher is
    // ignored here, as nothing is waiting for this call's result.
    void ContentBlockRegistry.loadAhead();
    fetchEnricher().catch(() => {});
  }, []);
  const { left, right = [] } = usePageAdminButtons({
    pluginId: 'page',
    installationId: menuItem?.installationId,
    isCreatedWithNewEditor: isDesigned,
  });

  // Stands below the hooks, since React needs them called in the same order on each render,
  // whether the page is missing or not.
  if (isMissing) return <NotFoundPage refresh={refresh} error={error} />;

  // The content stays undefined until the page record is there; an installation that arrives
  // earlier does not count as the content yet.
  const summary = {
    title: menuItem?.title ?? '',
    pageId: id,
    pageContent: page && text,
    updated: page?.updatedAt,
    showPageBackground: installation?.config?.showPageBackground ?? undefined,
  };
  const actions = getHeaderActions({ isHome, summary, portalKey: mobileAudioPlayerPortal });
  const Renderer = isDesigned ? ContentDocumentRenderer : LegacyPageRenderer;
  // The loading state depends on the absence of the page record, so a refresh leaves a page that
  // is already shown in place. Without a record and without loading, the reader gets a message
  // with a way to reload.
  return (
    <>
      <PageHeader
        title={menuItem?.title}
        left={left}
        right={[...right, ...actions]}
        isLoading={!page && isLoading}
      />
      <AudioPlayerPortal id={mobileAudioPlayerPortal} data-testid={mobileAudioPlayerPortal} />
      {installation && page && <Renderer installation={installation} page={page} refresh={refresh} />}
      {!page && isLoading && <PageLoadingContent />}
      {!page && !isLoading && (
        <PageContent onPullToRefresh={refresh}>
          <FeedErrorDetail onReloadClick={refresh} />
        </PageContent>
      )}
    </>
  );
}

/** Tells the host, and through it menus and style sheets, which page this is. */
function usePageIdentity(isMissing: boolean, menuItem?: MenuItem, installation?: PageInstallation): void {
  const { identify } = usePageContext();
  // Joined into one text because the effect below compares its dependencies by identity: an equal
  // text causes no new run, a new array with the same classes would.
  const displayClasses = usePageDisplaySettings(installation, menuItem?.raw).join(' ');
  useEffect(() => {
    // What stands for it has a class of its own.
    if (isMissing) return;
    // For menu entry "m" with installation "i" this gives plugin-m and plugin-i, so style sheets
    // can address the page by either id.
    const ids = [menuItem?.id, menuItem?.installationId].map((id) => id && `plugin-${id}`);
    identify({
      classes: ['staticPage', ...ids, displayClasses],
      attributes: {
        'data-menu-id': menuItem?.id,
        'data-installation-id': menuItem?.installationId,
        'data-space-id': menuItem?.spaceId,
      },
      properties: { id: 'staticPage', menuItemData: menuItem?.raw, installationData: installation },
    });
  }, [identify, isMissing, menuItem, installation, displayClasses]);
}

/**
 * Lies over the content, 44 pixels below the safe area: an inset of 20 pixels puts it at 64, and
 * without the variable it sits at 44.
 */
const AudioPlayerPortal = styled.div`
  position: absolute;
  inset-inline: 0;
  top: calc(var(--custom-safe-area-inset-top, 0px) + 44px);
  z-index: 99;
`;
