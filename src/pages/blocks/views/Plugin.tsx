/*
 * Draws a plugin installation inside a block, either as a web component or as a frame. The id of
 * the installation comes from the block's attributes; the installation found by it yields the
 * plugin id, and with that the plugin's record is asked for, so the two requests run one after the
 * other. The record then decides which way of drawing is taken. Failures are told in the editor
 * and leave nothing for readers, and a spinner of the final height holds the place meanwhile.
 */
import { useQuery } from '@tanstack/react-query';
import { getPluginLink } from '@/api/legacy/links';
import { AppQueryProvider } from '@/api/query/client';
import type { Installation } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { type ErrorRecord, i18n } from '@/core/i18n';
import { reach } from '@/core/registry';
import { Spinner } from '@/design/shared/controls/Spinner';
import { answerPlugin } from '@/integrations/plugins/answerPlugin';
import { PluginFrame } from '@/integrations/plugins/PluginFrame';
import { PluginWebComponent, type WebComponentConfig } from '@/integrations/plugins/PluginWebComponent';
import { useInstallation } from '@/news/data/installations';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';

/**
 * Both fields may be absent. A record without the flag leads to the frame.
 */
interface PluginRecord {
  webcomponentPlugin?: boolean;
  webcomponentConfigs?: { Client?: WebComponentConfig };
}

/** The editor never stores what a plugin shows. */
const BOGUS = { 'data-mce-bogus': 'all' };

/** An application of another maker, as an element of its own or in a frame. */
export const Plugin = (props: ViewProps) => (
  <AppQueryProvider>
    <PluginView {...props} />
  </AppQueryProvider>
);

function PluginView({ block, isInEditor }: ViewProps) {
  const texts = useTexts();
  const settings = parseAttributes(block, blockAttributes['plugin-block']);
  const { installationId, disableInteraction, disableScrolling } = settings;
  const { data: installation, isError } = useInstallation(installationId);
  const pluginId = installation?.pluginID;
  // Waits for the installation: without a plugin id the query stays disabled, so the empty
  // fallback in the call merely satisfies the type. An empty answer becomes an empty object,
  // because the query library treats undefined as a failure.
  const { data: plugin, error } = useQuery({
    queryKey: ['plugins', pluginId],
    queryFn: async () => (await reach('we.api').getPluginType<PluginRecord>(pluginId ?? '')) ?? {},
    enabled: Boolean(pluginId),
  });

  // The first truthy entry wins, so a missing id is told before a failed lookup, and that before a
  // failed plugin record. Without a failure the value is falsy.
  const failure =
    (!installationId && texts.get('widgets.plugin.error.installation-id.missing')) ||
    (isError && texts.get('widgets.plugin.error.installation-id.id-unavailable')) ||
    // The older client fails with the platform's record.
    (error && i18n.getErrorMessage(error as ErrorRecord));
  // Readers cannot do anything about it.
  if (failure) return isInEditor ? <p>{failure}</p> : null;
  // Zero counts as not set. With 300 for phones and 500 in general, a phone gets 300 and a desktop
  // 500; with neither, the default of the block applies.
  const height = (App.isMobile && settings.heightMobile) || settings.height || DEFAULT_HEIGHT;
  if (!installation || !plugin) {
    return (
      <div style={{ display: 'grid', placeItems: 'center', height }} {...BOGUS}>
        <Spinner />
      </div>
    );
  }
  // In the editor a press should reach the block and not the plugin, whatever the settings say.
  const isStill = isInEditor || disableInteraction;
  // The installation id serves as key, so a block that is pointed at another installation gets a
  // fresh frame instead of the old one with a new address.
  if (!plugin.webcomponentPlugin) {
    return (
      <FixedFrame
        key={installationId}
        installation={installation}
        height={height}
        isStill={isStill}
        isFixed={isStill || disableScrolling}
      />
    );
  }
  // From here on the reader is outside the editor, so isStill depends on the block's setting
  // alone.
  if (isInEditor) return <p>{texts.get('widgets.plugin.web-component.placeholder')}</p>;
  const config = plugin.webcomponentConfigs?.Client;
  return config ? (
    // It may hold frames, too. Until its script has come the element takes no room by itself.
    <div ref={answerPlugin} style={{ minHeight: height, pointerEvents: isStill ? 'none' : undefined }}>
      <PluginWebComponent
        config={config}
        pluginId={installation.pluginID}
        installationId={installation.id}
        scope="client"
        height={`${height}px`}
      />
    </div>
  ) : null;
}

/**
 * Read when a view renders, which is after the module has run, so it may stand below its use.
 */
const DEFAULT_HEIGHT = blockAttributes['plugin-block'].height;

interface FixedFrameProps {
  installation: Installation;
  height: number;
  /** Presses go through it. */
  isStill: boolean;
  /** It does not scroll. */
  isFixed: boolean;
}

function FixedFrame({ installation, height, isStill, isFixed }: FixedFrameProps) {
  const texts = useTexts();
  return (
    <PluginFrame
      pluginId={installation.pluginID}
      address={getPluginLink(installation as Parameters<typeof getPluginLink>[0])}
      title={texts.get('iframe.title')}
      data-testid="plugin-widget-iframe"
      scrolling={isFixed ? 'no' : 'auto'}
      width="100%"
      style={{ display: 'block', height, border: 0, pointerEvents: isStill ? 'none' : undefined }}
      {...BOGUS}
    />
  );
}
