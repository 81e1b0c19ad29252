import { App } from '../app';
import { register } from '../registry';
import { extendedSanitizationAttributes, extendedSanitizationElements } from '../util/html';
import type { LinkOptions } from './open-link';

const text = (parameter: string) => App.urlParameters[parameter] ?? '';

/**
 * What the page was opened with. These fields are members of `we.util.ui`, where hosts and scripts change them: read
 * them at the moment of use. The functions there come with the first script.
 */
export const uiState = {
  /** The host that shows the client in a frame, such as "sharepoint". */
  embedMode: text('embedMode'),
  /** Set while the client runs in a host without its own header. */
  clientEmbedMode: text('clientEmbedMode'),
  redirectAfterSignin: text('redirectAfterSignin'),
  signInIdentifier: text('identifier'),
  SSOFlowInPopup: text('SSOFlowInPopup'),
  SSOFlowInTeamsPopup: text('SSOFlowInTeamsPopup'),
  openSSOFlowInTeamsPopup: text('openSSOFlowInTeamsPopup'),
  openSSOFlowInPopup: Boolean(text('openSSOFlowInPopup')),
  isConnectApp: Boolean(text('isConnectApp')),
  connectAppSettingsUrl: App.urlParameters.connectAppSettingsUrl as string | undefined,

  extendedSanitizationElements,
  extendedSanitizationAttributes,
  wrapperEl: document.getElementById('wrapper') ?? document.createElement('div'),
  /** Scripts of the host can veto a link: false keeps it closed. */
  beforeNavigation: undefined as
    | ((address: string, context: { options: LinkOptions; event?: Event }) => unknown)
    | undefined,
};

register('we.util.ui', uiState);

/** The full-screen photo viewer is reachable as a page global while it is open. */
export function openPhotoViewer(): { updateSize(): void; close(): void } | undefined {
  // An element of a text that has this id would answer to the name as well, but is no member of the window's own.
  if (!Object.hasOwn(window, 'activePhotoViewer')) return undefined;
  return (window as unknown as { activePhotoViewer?: ReturnType<typeof openPhotoViewer> }).activePhotoViewer;
}
