import { AuthMgr } from '@/auth/session/AuthMgr';
import { withoutCredentials } from '@/navigation/navigationUrlUtil';

/** Runs before the navigation reads the address: neither the history nor a link on the page shall know them. */
export function removeSecretsFromAddress(): void {
  const address = new URL(location.href);
  if (address.searchParams.has('sessionID')) address.searchParams.delete('sessionID');
  // Links in e-mails bring a password along. Whoever is signed in already has no use for it.
  if (AuthMgr.hasUser()) address.search = withoutCredentials(address.search);
  if (address.href !== location.href) history.replaceState(history.state, '', address);
}
