/*
 * Lists the user's accounts at outside systems, as links on phones and elsewhere as rows with a
 * button of their own. A sign-in can lead away from the page, so a row leaves a mark in
 * `AppStorage` under its target; once the row shows with credentials, its effect announces the
 * success and removes the mark. A sign-out needs no mark, because `press` is still there to report
 * it.
 */
import { useEffect } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { AppStorage } from '@/core/storage';
import { decodeHTML } from '@/core/util/html';
import { showGrowl } from '@/design/legacy/Growl';
import { CheckIcon, cx, Pill } from '@/design/system';
import { type ConnectedIntegration, useIntegrations } from '@/integrations/queries';
import { getIntegrationDisplayName } from '@/integrations/systems';
import { InAppLink } from '@/navigation/InAppLink';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { IntegrationLogo } from './IntegrationLogo';
import { useConnection } from './useConnection';

const TEXTS = 'settings.account.connected-accounts';

/** The user's accounts at outside systems: on phones each has a page of its own. */
export function ConnectedAccountsSection() {
  const texts = useTexts();
  const { data, isError, refetch } = useIntegrations();
  useEffect(() => {
    if (isError) showGrowl(texts.get(`${TEXTS}.fetch.error`));
  }, [isError, texts]);
  const accounts = data?.data ?? [];
  // If a refetch fails while earlier data is at hand, the list stays and only the growl tells of
  // it. The error block is for having nothing to show.
  if (!data && isError) {
    return (
      <>
        <h2>{texts.get(`${TEXTS}.headline`)}</h2>
        <FeedErrorDetail errorMessage={texts.get(`${TEXTS}.fetch.error`)} onReloadClick={refetch} />
      </>
    );
  }
  // Covers loading as well as an empty answer; in both cases the headline is left out too.
  if (accounts.length === 0) return null;
  const Entry = App.isMobile ? ConnectedAccountLink : ConnectedAccountRow;
  return (
    <>
      <h2>{texts.get(`${TEXTS}.headline`)}</h2>
      {accounts.map((account) => (
        <Entry key={account.target} {...account} />
      ))}
    </>
  );
}

function ConnectedAccountLink({ target }: ConnectedIntegration) {
  return (
    <InAppLink
      className="item with-arrow clickable connected-account"
      href={`/settings/integration/${target}`}
    >
      <IntegrationLogo target={target} />
      <span className="account-title">{getIntegrationDisplayName(target)}</span>
    </InAppLink>
  );
}

function ConnectedAccountRow({ target, credentials }: ConnectedIntegration) {
  const texts = useTexts();
  const { isBusy, signIn, signOut } = useConnection(target);
  const isSignedIn = Boolean(credentials);
  const name = getIntegrationDisplayName(target);

  // Does nothing until credentials and mark are both present. Clearing the mark afterwards keeps
  // the message from returning at the next visit.
  useEffect(() => {
    // Stored before the sign-in led away from this page.
    if (!isSignedIn || !AppStorage.getItem(target)) return;
    showGrowl(texts.get(`${TEXTS}.connection.success.${target}`), { type: 'success' });
    AppStorage.setItem(target, null);
  }, [isSignedIn, target, texts]);

  // Signing out reports success here only if `signOut` answered true; a failure has already been
  // told by then.
  const press = async () => {
    if (isSignedIn) {
      const isOut = await signOut(texts.get(`${TEXTS}.logout.error`));
      if (isOut) showGrowl(texts.get(`${TEXTS}.disconnection.success.${target}`), { type: 'success' });
      return;
    }
    // Has to be stored before the sign-in begins, since nothing after the `await` runs if the page
    // is left. A failed sign-in takes the mark back, or a later view with credentials would be
    // greeted for it.
    AppStorage.setItem(target, true);
    if (!(await signIn(''))) AppStorage.setItem(target, null);
  };

  return (
    <div className="item connected-account">
      <IntegrationLogo target={target} />
      <span className="account-title">{name}</span>
      {isSignedIn ? (
        <span className="account-state">
          <Pill variant="green" className="signed-in-pill" role="status">
            <CheckIcon />
            {texts.get(`${TEXTS}.signed-in.badge.label`)}
          </Pill>
          {credentials?.accountId}
        </span>
      ) : (
        <p className="account-state">
          {texts.get(`${TEXTS}.integration.description`, name, decodeHTML(AuthMgr.getBranch()?.name))}
        </p>
      )}
      <button
        type="button"
        className={cx('default', isSignedIn && 'neutral light')}
        disabled={isBusy}
        onClick={() => void press()}
      >
        {texts.get(`${TEXTS}.${isSignedIn ? 'sign-out' : 'sign-in'}.button.label`)}
      </button>
    </div>
  );
}
