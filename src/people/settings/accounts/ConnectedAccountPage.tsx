/*
 * Shows the account at the system named in the route and lets the user sign in or out.
 * `useIntegration` supplies the account, and whether it has `credentials` decides which of the two
 * the single button does through `useConnection`.
 */
import { useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { showGrowl } from '@/design/legacy/Growl';
import { Spinner } from '@/design/shared/controls/Spinner';
import { useIntegration } from '@/integrations/queries';
import { getIntegrationDisplayName } from '@/integrations/systems';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { DetailRow, EmailAddress, Group } from '../lists';
import { useConnection } from './useConnection';
import '../../linkList.css';

const TEXTS = 'settings.account.connected-accounts.detail';

/** On phones: the user's account at one outside system. */
export function ConnectedAccountPage() {
  const { target = '' } = useRouteParameters<'target'>();
  const { identify } = usePageContext();
  useEffect(() => {
    identify({
      classes: ['settings-integration', 'settings'],
      properties: { id: 'settings-integration' },
    });
  }, [identify]);
  return (
    <>
      <PageHeader title={getIntegrationDisplayName(target)} />
      <PageContent scrollerClassName="user-settings link-lists">
        <Group>
          <ConnectedAccountDetail target={target} />
        </Group>
      </PageContent>
    </>
  );
}

function ConnectedAccountDetail({ target }: { target: string }) {
  const texts = useTexts();
  const { data, isPending, isError } = useIntegration(target);
  const { isBusy, signIn, signOut } = useConnection(target);
  // As an effect, the message comes when the query turns to an error and not with every render.
  useEffect(() => {
    if (isError) showGrowl(texts.get(`${TEXTS}.fetch.error`));
  }, [isError, texts]);
  // Undefined both while loading and when signed out. The button therefore waits for `data`, or it
  // would offer a sign-in before the state is known.
  const credentials = data?.credentials;

  // Neither call rejects when its work fails, since `useConnection` reports that itself; the click
  // handler can drop the promise. The text for a failed sign-out comes from here, while `signIn`
  // looks up its own and takes a title instead.
  const press = () =>
    credentials ? signOut(texts.get(`${TEXTS}.logout.error`)) : signIn(getIntegrationDisplayName(target));
  return (
    <>
      <h2>{texts.get(`${TEXTS}.account.settings.headline`)}</h2>
      {isPending && <Spinner />}
      {credentials?.accountId && (
        <DetailRow title={texts.get(`${TEXTS}.account.settings.email.label`)}>
          <EmailAddress value={credentials.accountId} />
        </DetailRow>
      )}
      {data && (
        <button
          type="button"
          className="item with-arrow clickable"
          disabled={isBusy}
          onClick={() => void press()}
        >
          {texts.get(`${TEXTS}.${credentials ? 'sign-out' : 'sign-in'}.button.label`)}
        </button>
      )}
    </>
  );
}
