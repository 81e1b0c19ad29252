/*
 * Draws the page behind a menu item whose installation is an outside page or a plugin's own
 * element. The route gives the item's id, a hook fetches the item, plugin and installation, and
 * the page then chooses between element, device tab, frame and not-found page. The surrounding
 * page learns through identify which attributes, properties and classes belong to the subject, and
 * reaches the hook's refresh through refreshRef.
 */
import { useEffect, useImperativeHandle } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { isWebAddress } from '@/core/ui/links';
import { decodeHTML } from '@/core/util/html';
import { frameAddress } from '@/core/util/platformActions';
import { showGrowl } from '@/design/legacy/Growl';
import { useMenuItemInstallation } from '@/frame/menu/useMenuItemInstallation';
import { getRuntimeAdapter } from '@/native/runtime';
import { usePageDisplaySettings } from '@/navigation/pageDisplaySettings';
import { NotFoundPage } from '@/navigation/pages/NotFoundPage';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PageLoading } from '@/navigation/pages/PageLoadingContent';
import { OutsideFrame } from '../OutsideFrame';
import type { PluginInstallation } from './installation';
import { PluginWebComponent, type WebComponentConfig } from './PluginWebComponent';
import { pluginUtil } from './pluginUtil';
import { requiresNativeView } from './requiresNativeView';
import '../iframe-page.css';

/** An outside page, or the element that a plugin brings along, as an entry of the menu. */
export function PluginEmbedPage() {
  const { menuItemId = '' } = useRouteParameters<'menuItemId'>();
  const { refreshRef, identify } = usePageContext();
  const subject = useMenuItemInstallation(menuItemId);
  const { menuItem, plugin, isLoading, error, refresh } = subject;
  const installation = subject.installation as PluginInstallation | undefined;
  // Without a dependency list the handle is set after each render, so it calls the latest refresh.
  useImperativeHandle(refreshRef, () => ({ refresh }));
  // Runs while loading too, with the ids still undefined, and again once the records arrive or
  // change.
  useEffect(() => {
    identify({
      attributes: {
        'data-menu-id': menuItem?.id,
        'data-installation-id': installation?.id,
        'data-space-id': installation?.spaceID,
      },
      properties: { menuItemID: menuItemId, menuItemData: menuItem, installationData: installation },
    });
  }, [identify, menuItemId, menuItem, installation]);

  // Hooks must stay above this line, because the returns from here on depend on the state of the
  // loading.
  if (isLoading) return <PageLoading />;
  // What is there stays when it cannot be asked for anew: people may have begun something in it.
  if (!installation || !plugin) return <NotFoundPage refresh={() => refresh()} error={error} />;
  const configs = plugin.webcomponentConfigs as { Client?: WebComponentConfig } | undefined;
  // Decided before the address is looked at: a plugin with its own element needs no targetURL, but
  // it does need a Client configuration.
  if (plugin.webcomponentPlugin) {
    return configs?.Client ? (
      <ElementPage installation={installation} config={configs.Client} />
    ) : (
      <BrokenPage refresh={refresh} />
    );
  }
  const { targetURL } = installation;
  const isInTab = requiresNativeView(plugin.id);
  // A tab is content with a web address; a frame also needs frameAddress to yield something for
  // it. An empty or missing targetURL ends at the not-found page.
  const canShow = targetURL && isWebAddress(targetURL) && (isInTab || frameAddress(targetURL));
  if (!canShow) return <NotFoundPage refresh={() => refresh()} />;
  return isInTab ? (
    <TabPage installation={installation} address={targetURL} />
  ) : (
    <FramePage installation={installation} address={targetURL} />
  );
}

interface PluginProps {
  installation: PluginInstallation;
}

function useTitle({ config }: PluginInstallation): string {
  const texts = useTexts();
  // The fallback uses || because a missing title is decoded from an empty string, which ?? would
  // let through.
  return decodeHTML(i18n.getContent(config?.localization)?.title ?? '') || texts.get('plugin.title');
}

function useClassNames(installation: PluginInstallation, ...own: string[]): void {
  const { identify } = usePageContext();
  // Joined into one string because the rest parameter is a new array at each render and would run
  // the effect each time. 'iframe' with settings 'a' and 'b' becomes 'iframe a b', which compares
  // by value and is split again inside.
  const names = [...own, ...usePageDisplaySettings(installation)].join(' ');
  useEffect(() => identify({ classes: names.split(' ') }), [identify, names]);
}

function ElementPage({ installation, config }: PluginProps & { config: WebComponentConfig }) {
  const { id, pluginID } = installation;
  useClassNames(installation);
  return (
    <>
      <PageHeader title={useTitle(installation)} />
      <PageContent className="plugin-element">
        <PluginWebComponent
          config={config}
          pluginId={pluginID}
          installationId={id}
          scope="client"
          height="100%"
        />
      </PageContent>
    </>
  );
}

function FramePage({ installation, address }: PluginProps & { address: string }) {
  const texts = useTexts();
  useClassNames(installation, 'iframe');
  // With no flags the string is empty and is handed on as undefined, since an empty sandbox
  // attribute would mean the full set of restrictions.
  const sandbox = pluginUtil.getSandboxParams(installation.pluginID, installation).join(' ');
  return (
    <>
      <PageHeader title={useTitle(installation)} />
      <PageContent scrolling={false}>
        <OutsideFrame
          sandbox={sandbox || undefined}
          title={texts.get('plugin.embed')}
          src={address}
          {...(!App.isMobile && { width: '100%', height: '100%' })}
        />
      </PageContent>
    </>
  );
}

/** The device shows the page above this one. */
function TabPage({ installation, address: url }: PluginProps & { address: string }) {
  const title = useTitle(installation);
  // Opens the tab when the page mounts, and again if the address or title changes. After a failure
  // the tabs are closed before the message appears, and an error of null or undefined gets the
  // general text.
  useEffect(() => {
    const runtime = getRuntimeAdapter();
    runtime.openTab({ url, title, navbarEnabled: true }).catch(async (error) => {
      await runtime.closeAllTabs();
      showGrowl(error ?? i18n.get('error.unknown-error'));
    });
  }, [url, title]);
  return <PageHeader title={title} />;
}

function BrokenPage({ refresh }: { refresh: () => unknown }) {
  // Reported from an effect with no dependencies, so that further renders do not report it again.
  useEffect(() => reportError(new Error('Configuration error, client webcomponentConfig is undefined.')), []);
  return <NotFoundPage refresh={() => refresh()} />;
}
