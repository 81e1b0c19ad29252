import { setRequestBuilder } from '@/api/service/request-builder';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { tryReach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { parseURLParams } from '@/core/util/url-parameters';
import { _applySessionInfo, getStoredSessionInfo } from './apply';
import { getBranchSnapshot, getUserId } from './record';
import { SessionRequestBuilder } from './requests';

/** Takes up the session that the last page left behind. Complete when it returns, but for the menu. */
export function initializeAuthMgr(): void {
  FlagMgr.setDeployedFlags(getBranchSnapshot()?.config?.flags);
  App.urlParameters = parseURLParams();
  // It is told once there is a page.
  if (App.urlParameters.error) tryReach('we.history')?.amend(location.pathname);
  void _applySessionInfo(getStoredSessionInfo());
  setRequestBuilder(new SessionRequestBuilder());
  window.addEventListener('pageshow', leaveOutdatedPage);
}

/** "Back" may bring this page as it was left, although its person has signed out since. */
function leaveOutdatedPage({ persisted }: PageTransitionEvent): void {
  if (!persisted || AppStorage.getItem(StorageKey.UserId) === getUserId()) return;
  document.body.replaceChildren();
  App.reload();
}
