import { onlineManager } from '@tanstack/react-query';
import { api } from '@/api/legacy/client';
import { onFirstCall } from '@/api/service/on-first-call';
import { appClient } from '@/api/typed/app-client';
import { initializeAuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { ClientErrorReporter } from '@/core/error-reporter';
import { initializeI18n } from '@/core/i18n';
import { formatDate } from '@/core/text/dates';
import { initializeUi } from '@/core/ui/initializeUi';
import { fetchFirstPage } from './first-page';
import { start } from './start';
import './we-helpers';

/** The fixed order of the start: each step relies on those before it. The session is asked for while texts come. */
export async function startClient(): Promise<void> {
  ClientErrorReporter.register();
  initializeAuthMgr();
  fetchFirstPage();
  initializeUi();
  void initializeI18n();
  appClient.baseURL = App.apiBaseUrl;
  followConnection();
  registerServices();
  const started = start();
  // Browsers take long for the first date that they write: here they only wait for the session.
  formatDate(Date.now());
  await started;
}

/** Queries listen from the first page on: what the line took before would not come back with it. */
function followConnection(): void {
  const follow = () => {
    // They heed changes only, and `fetch-retry` tells of a new line also where the device never was offline.
    onlineManager.setOnline(false);
    onlineManager.setOnline(navigator.onLine);
  };
  follow();
  for (const change of ['offline', 'online']) window.addEventListener(change, follow);
}

/** Scripts outside the client reach these services by name. */
function registerServices(): void {
  Object.assign(api, {
    notifications: onFirstCall(
      async () => new (await import('@/notifications/NotificationsApi')).NotificationsApi(),
    ),
    searchApi: onFirstCall(async () => new (await import('@/search/SearchApi')).SearchApi()),
  });
  Object.assign(window, {
    async loadIntegrations() {
      const { ExternalJwtIntegrationsApi } = await import('@/auth/ExternalJwtIntegrationsApi');
      Object.assign(window, { TolvaneIntegrations: ExternalJwtIntegrationsApi.getInstance() });
    },
  });
}
