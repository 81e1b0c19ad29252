/*
 * Shows one of four states from a single query: a spinner, an error with a retry, a banner when no
 * account offers the feature, or the list of those that do. The filter is the same
 * `accountSupportsFeature` that picks the accounts of a widget's reader.
 */
import { useQuery } from '@tanstack/react-query';
import { useTexts } from '@/core/adapters';
import { Banner, LoadingSpinner, Pill, WarningIcon } from '@/design/system';
import { type AccountFeature, accountSupportsFeature, accountsQuery } from './accounts';
import { WarningEmptyState } from './WarningEmptyState';
import './everywhere.css';

const TEXTS = 'widgets.mergedev.configuration-status';

/** Tells editors which accounts of the tenant feed a widget. */
export function MergeDevConfigurationStatus({ featureName }: { featureName: AccountFeature }) {
  const texts = useTexts();
  const { data, isLoading, refetch } = useQuery(accountsQuery());
  if (isLoading) {
    return (
      <div className="ext-centred">
        <LoadingSpinner a11yDescription={texts.get(`${TEXTS}.loading`)} />
      </div>
    );
  }
  // A query that is switched off is not loading and has no data, so it ends here as well.
  if (!data) return <WarningEmptyState title={texts.get(`${TEXTS}.error`)} retry={refetch} />;
  // A reply without `entries` counts as an empty list, and an account that does not mention the
  // feature as one without it.
  const accounts = data.entries?.filter((account) => accountSupportsFeature(account, featureName)) ?? [];
  if (accounts.length === 0) {
    return (
      <Banner variant="critical" role="alert">
        {texts.get(`${TEXTS}.no-linked-account-has-feature-enabled`)}
      </Banner>
    );
  }
  // An empty name gives way to the kind of system, just as a missing one does.
  return (
    <div className="ext-configuration-status">
      <p>{texts.get(`${TEXTS}.feature-enabled-integrations`)}</p>
      <ul>
        {accounts.map(({ accountId, name, integration, status }) => (
          <li key={accountId}>
            <span>{name || integration}</span>
            {status?.name === 'RELINK_NEEDED' && (
              <Pill variant="yellow">
                <WarningIcon /> {texts.get(`${TEXTS}.linked-account-alert`)}
              </Pill>
            )}
          </li>
        ))}
      </ul>
    </div>
  );
}
