/*
 * Looks up the accounts that offer a feature, picks one and hands its id to the function given as
 * `children`. The stored preference only proposes an account; the fetched list decides whether it
 * still counts.
 */
import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import { type AccountFeature, myAccountsQuery } from './accounts';
import { LinkedAccountSelector } from './LinkedAccountSelector';
import { getMergeDevPreference, setMergeDevPreference } from './preferences';
import { GeneralErrorState, NotConfiguredState } from './WarningEmptyState';

interface LinkedAccountGateProps {
  feature: AccountFeature;
  /** The content for an account; null while it is being looked up. */
  children: (accountId: string | null) => ReactNode;
}

/** Finds the account whose data a widget shows, and lets people with several of them choose. */
export function LinkedAccountGate({ feature, children }: LinkedAccountGateProps) {
  const { data: accounts, isPending, refetch } = useQuery(myAccountsQuery(feature));
  // Read once, on mounting; later choices come through `setChosenId`.
  const [chosenId, setChosenId] = useState(() => getMergeDevPreference(feature));
  if (isPending) return <div className="ext-linked-account">{children(null)}</div>;
  if (!accounts) return <GeneralErrorState retry={refetch} />;
  // A stored id that is no longer listed falls back to the first account: with "x" stored and
  // "one" and "two" found, "one" shows. Only an empty list leaves nothing.
  const account = accounts.find(({ accountId }) => accountId === chosenId) ?? accounts[0];
  if (!account) return <NotConfiguredState />;
  return (
    <div className="ext-linked-account">
      {children(account.accountId)}
      {accounts.length > 1 && (
        <LinkedAccountSelector
          accounts={accounts}
          selectedId={account.accountId}
          onSelect={(id) => {
            // The preference serves the next mount, the state redraws this one.
            setMergeDevPreference(feature, id);
            setChosenId(id);
          }}
        />
      )}
    </div>
  );
}
