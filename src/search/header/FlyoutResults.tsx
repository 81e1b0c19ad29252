/*
 * Lays out the answers to one search in up to three sections: content, people and connected
 * systems. The results come from the caller, and apart from a retry no search is started here.
 * Each section has its own skeleton and hits, so a slow answer holds up no other. Clicks on
 * content and people go back through `openResult`, while the chips navigate by themselves and then
 * call `close`. Failure and emptiness are told only once the typed text is the one that was
 * searched for.
 */
import type { MouseEvent } from 'react';
import { FlagMgr } from '@/core/flags';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { searchText } from '../definitions/texts';
import { navigateToSearchUrl } from '../openHit';
import { Bar } from '../parts/Bar';
import { PersonResultCard } from '../parts/PersonResultCard';
import { SearchFailure } from '../parts/SearchFailure';
import { SearchNoResults } from '../parts/SearchNoResults';
import { toPersonResult } from '../records';
import { searchAddress } from '../state/address';
import type { SearchEntry } from '../types';
import { FlyoutContentCard } from './FlyoutContentCard';
import { FlyoutSection } from './FlyoutSection';
import type { IntegrationResult, useFlyoutResults } from './useFlyoutResults';

interface FlyoutResultsProps {
  /**
   * Belongs to `query` and not to what stands in the field, so earlier hits can stay while
   * somebody types on.
   */
  found: ReturnType<typeof useFlyoutResults>;
  /**
   * The text that was searched for. It lags behind the field during typing and is empty before the
   * first search.
   */
  query: string;
  /** Nothing has been typed since. What is said about a text is true of no other one. */
  isSettled: boolean;
  /** `before` counts the hits that stand above the section. */
  openResult: (event: MouseEvent, entry: SearchEntry, link: string, position: number, before: number) => void;
  close: () => void;
}

/** The best of the content, people, and the connected systems that have more. Each shows when it is answered. */
export function FlyoutResults({ found, query, isSettled, openResult, close }: FlyoutResultsProps) {
  const { localizations } = useSearchDefinitions();
  const { content, people, integrationResults, isLoadingIntegrations } = found;
  // Positions start at 0 in each section. With three content hits, the first person is reported as
  // position 0 with `before` 3, which makes 3 in total.
  const entries = content.data?.entries ?? [];
  const persons = people.data?.entries ?? [];
  // Nothing is asked for before the first pause.
  const isWaiting = query === '' || (!isSettled && (found.isEmpty || found.hasFailed));
  // If 'repo' found nothing and the field now says 'repor', `isWaiting` holds and skeletons
  // replace the message, as the longer text has not been asked for yet. If 'repo' had hits, they
  // stay and `isWaiting` adds no skeleton.
  return (
    <>
      {(content.isLoading || isWaiting) && <TopResultsSkeleton />}
      {entries.length > 0 && (
        <FlyoutSection title={searchText(localizations, 'flyoutTopResults')} count={content.data?.total}>
          {entries.map((entry, position) => (
            <FlyoutContentCard
              key={entry.id}
              entry={entry}
              onClick={(event) => openResult(event, entry, entry.link ?? '', position, 0)}
            />
          ))}
        </FlyoutSection>
      )}
      {(people.isLoading || (isWaiting && FlagMgr.has('USERS_IN_SEARCH_RESULTS'))) && <PeopleSkeleton />}
      {persons.length > 0 && (
        <FlyoutSection
          title={searchText(localizations, 'flyoutPeopleResults')}
          count={people.data?.total}
          columns={persons.length > 1 ? 2 : 1}
        >
          {persons.map((entry, position) => (
            <PersonResultCard
              key={entry.id}
              person={toPersonResult(entry)}
              size="compact"
              onClick={(event) => openResult(event, entry, `/profile/${entry.id}`, position, entries.length)}
            />
          ))}
        </FlyoutSection>
      )}
      {isLoadingIntegrations && <ChipSkeleton />}
      {integrationResults.length > 0 && (
        <FlyoutSection
          title={searchText(localizations, 'flyoutIntegrationResults')}
          count={integrationResults.length}
        >
          <div className="chips">
            {integrationResults.map((result) => (
              <IntegrationResultChip
                key={result.integration.id}
                result={result}
                query={query}
                close={close}
              />
            ))}
          </div>
        </FlyoutSection>
      )}
      {isSettled && found.hasFailed && <SearchFailure onRetry={found.retry} />}
      {isSettled && found.isEmpty && (
        <div className="nothing">
          <SearchNoResults query={query} align="center" />
        </div>
      )}
    </>
  );
}

/** As many as are asked for. */
const MOST_COUNTED = 99;

interface IntegrationResultChipProps {
  result: IntegrationResult;
  query: string;
  close: () => void;
}

function IntegrationResultChip({ result, query, close }: IntegrationResultChipProps) {
  const { id, displayTitle, iconUrl } = result.integration;
  // Counts the entries that were fetched: 99 shows as '99', 100 or more as '100+'.
  const count = result.entries.length;
  const open = (event: MouseEvent) => {
    // Otherwise the browser would load the `href` on top of the navigation below.
    event.preventDefault();
    // Takes the searched text, like the `href`, so that the page opened fits the count on the chip
    // even when typing has gone on.
    navigateToSearchUrl(query, id);
    close();
  };
  return (
    <a className="chip" href={searchAddress(query, id)} onClick={open}>
      {iconUrl && <img src={iconUrl} alt="" />}
      {displayTitle}
      <span className="count">{count > MOST_COUNTED ? `${MOST_COUNTED + 1}+` : count}</span>
    </a>
  );
}

const HeadingSkeleton = () => (
  <header>
    <Bar width={114} height={20} />
    <Bar width={24} height={16} />
  </header>
);

const TopResultsSkeleton = () => (
  <section data-testid="top-results-skeleton" aria-hidden="true">
    <HeadingSkeleton />
    {[1, 2, 3].map((position) => (
      <div key={position} className="flyout-card">
        <Bar width={60} height={60} />
        <div className="text">
          <Bar width={240} height={16} />
          <Bar width={400} height={14} />
        </div>
      </div>
    ))}
  </section>
);

/**
 * While waiting, this is shown only if the flag lets people be searched for; without it the space
 * would be held for a section that never comes.
 */
const PeopleSkeleton = () => (
  <section data-testid="people-results-skeleton" aria-hidden="true">
    <HeadingSkeleton />
    <div className="flyout-card">
      <Bar width={60} height={60} isRound />
      <div className="text">
        <Bar width={140} height={16} />
        <Bar width={200} height={14} />
      </div>
    </div>
  </section>
);

/**
 * Follows `isLoadingIntegrations` alone: unlike the other two skeletons it does not react to
 * `isWaiting`.
 */
const ChipSkeleton = () => (
  <section data-testid="integration-results-skeleton" aria-hidden="true">
    <HeadingSkeleton />
    <Bar width={140} height={32} />
  </section>
);
