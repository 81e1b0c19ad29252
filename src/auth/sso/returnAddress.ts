import { App } from '@/core/app';
import { PHONE_SIMULATION } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { uiState } from '@/core/ui/state';
import { LOGGED_IN_PAGE } from '../addresses';
import { isAdminPanel } from '../session/record';

/** Where an outside sign-in ends inside the native app: the system's browser needs an address of the app itself. */
export function getNativeSSOReturnURL(): string {
  if (!FlagMgr.has('OPEN_SSO_FLOW_IN_SAFARI_OR_CHROME_TABS_WEBVIEW')) return LOGGED_IN_PAGE;
  return `${App.appId}-corvantel://index.html`;
}

/** The page to which the identity provider sends the person back. */
export function getReturnURL(): string {
  const { embedMode, openSSOFlowInPopup, openSSOFlowInTeamsPopup } = uiState;
  const parameters = new URLSearchParams();
  if (embedMode) parameters.set('embedMode', embedMode);
  if (openSSOFlowInPopup) parameters.set('SSOFlowInPopup', 'true');
  if (openSSOFlowInTeamsPopup) parameters.set('SSOFlowInTeamsPopup', 'true');
  const query = parameters.size > 0 ? `?${parameters}` : '';
  if (App.isNative) return getNativeSSOReturnURL() + query;
  return location.origin + (isAdminPanel() ? '/admin' : '') + query + simulation();
}

/** The client's start, for a page whose popup has signed the person in. */
export function getStartURL(): string {
  const { embedMode } = uiState;
  return `${location.origin}/?${embedMode && `embedMode=${embedMode}`}${simulation()}`;
}

const simulation = () => (App.isInSimulationMode ? PHONE_SIMULATION : '');
