/*
 * Chooses between the result list of one connected system and a view of its state, which gets the
 * query, the sign-in and the integration's picture.
 */
import { mediaAddress } from '@/core/ui/picture-elements';
import { isIntegrationSignedIn } from '../definitions/queries';
import { IntegrationSearchState } from './IntegrationSearchState';
import { hasFailed, type PageLayout, ResultList } from './ResultList';
import type { SearchResultSets } from './useSearchResults';

interface SystemTabProps {
  search: SearchResultSets;
  target: 'ms365' | 'googleWorkspace' | 'serviceNow';
  layout: PageLayout;
}

/** What a connected system has found, once the person has signed in there. */
export function SystemTab({ search, target, layout }: SystemTabProps) {
  const { integrations, data, query } = search;
  const isSignedIn = isIntegrationSignedIn(integrations, target);
  const set = data[target];
  // A failed set goes to the list as well, because the list is what shows the failure and offers a
  // retry. A search that succeeded with no entries gets the state view instead.
  if (isSignedIn && query && (set?.entries.length || hasFailed(set))) {
    return <ResultList search={search} kind={target} layout={layout} />;
  }
  const imageUrl = mediaAddress(integrations.find((record) => record.target === target)?.imageUrl);
  return <IntegrationSearchState target={target} query={query} isSignedIn={isSignedIn} imageUrl={imageUrl} />;
}
