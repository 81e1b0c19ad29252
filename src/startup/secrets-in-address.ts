import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { browserHistory } from '@/navigation/history';
import { urlToPath, withoutCredentials } from '@/navigation/navigationUrlUtil';

/**
 * Runs before the navigation reads the address: neither the history nor a link on the page shall know them, nor a
 * plugin, which is told what the address said.
 */
export function removeSecretsFromAddress(): void {
  const { searchParams: written } = new URL(location.href);
  const address = new URL(location.href);
  if (address.searchParams.has('sessionID')) address.searchParams.delete('sessionID');
  // Links in e-mails bring a password along. Whoever is signed in already has no use for it.
  if (AuthMgr.hasUser()) address.search = withoutCredentials(address.search);
  for (const name of written.keys()) if (!address.searchParams.has(name)) delete App.urlParameters[name];
  if (address.href !== location.href) browserHistory.amend(urlToPath(address));
}
