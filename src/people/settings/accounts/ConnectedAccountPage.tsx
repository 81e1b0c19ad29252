import { type ReactNode, useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { showGrowl } from '@/design/legacy/Growl';
import { Spinner } from '@/design/shared/controls/Spinner';
import { PageObject } from '@/frame/PageObject';
import { getIntegrationDisplayName, useIntegration } from '@/integrations/queries';
import type { NavigationData } from '@/navigation/types';
import { DetailRow, EmailAddress, Group } from '../lists';
import { useConnection } from './useConnection';
import '../../linkList.css';

const TEXTS = 'settings.account.connected-accounts.detail';

/** On phones: the user's account at one outside system. */
export class ConnectedAccountPage extends PageObject {
  title = '';
  override pageClasses = 'settings';
  /** Where the sign-in of the outside system leads back to. */
  url = '';

  constructor() {
    super('settings-integration', 'user-settings link-lists');
  }

  override async show(data: NavigationData = {}): Promise<void> {
    this.title = getIntegrationDisplayName(data.integrationTarget ?? '');
    this.url = `/settings/integration/${data.integrationTarget}`;
    await super.show(data);
  }

  render(): ReactNode {
    const { integrationTarget } = this.data;
    return <Group>{integrationTarget && <ConnectedAccountDetail target={integrationTarget} />}</Group>;
  }
}

function ConnectedAccountDetail({ target }: { target: string }) {
  const texts = useTexts();
  const { data, isPending, isError } = useIntegration(target);
  const { isBusy, signIn, signOut } = useConnection(target);
  useEffect(() => {
    if (isError) showGrowl(texts.get(`${TEXTS}.fetch.error`));
  }, [isError, texts]);
  const credentials = data?.credentials;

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
