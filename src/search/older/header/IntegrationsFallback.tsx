/*
 * Offers the connected systems as further places to search when nothing was found. The hook loads
 * the systems and decides whether they are offered at all, and the component turns the list it is
 * given into buttons. A click hands the target of the system back to the caller, which does the
 * navigating.
 */
import { useQuery } from '@tanstack/react-query';
import { type MouseEvent, useEffect } from 'react';
import type { Integration } from '@/api/service/integrations';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { showGrowl } from '@/design/legacy/Growl';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { searchIntegrationsQuery } from '../../definitions/queries';
import { SearchMoreButton } from '../entries/SearchMoreButton';
import {
  isGoogleDriveSearchAvailable,
  isMs365SearchAvailable,
  isServiceNowKnowledgeAvailable,
  shouldLoadIntegrations,
} from '../integrations';

/** What people call the connected systems. */
const INTEGRATION_DISPLAY_NAMES: Record<string, string | undefined> = {
  googleWorkspace: 'Google Drive',
  ms365: 'Microsoft 365',
  serviceNow: 'Service Now',
  atlassian: 'Confluence',
  box: 'Box',
};

/** The connected systems in which to look for what is not found here. */
export function useSearchableSystems(): Integration[] {
  const texts = useTexts();
  // The empty list meets the condition that nothing is loaded yet, so what decides here is whether
  // the visitor is signed into a non-public app and integrations are possible.
  const { data, isError } = useQuery({ ...searchIntegrationsQuery, enabled: shouldLoadIntegrations([]) });
  // In an effect the message appears when the query turns to failed, and not again with each
  // render that follows.
  useEffect(() => {
    if (isError) showGrowl(texts.get('searchResult.integrations.failure'), { type: 'error' });
  }, [isError, texts]);

  // While loading, or after a failure without data, the list is empty and so is the result.
  const systems = data?.data ?? [];
  const isAvailable =
    FlagMgr.has('ATLASSIAN_INTEGRATION') ||
    [isMs365SearchAvailable, isGoogleDriveSearchAvailable, isServiceNowKnowledgeAvailable].some((isOne) =>
      isOne(systems),
    );
  // The check opens the door for the whole list: if ms365 can be searched, a box record with some
  // feature is offered too. Records without features are left out in any case.
  return isAvailable ? systems.filter(({ features }) => features?.length) : [];
}

interface IntegrationsFallbackProps {
  systems: Integration[];
  open: (event: MouseEvent, system: string) => void;
}

/**
 * A target without an entry in the table of names is shown under its own identifier.
 */
export function IntegrationsFallback({ systems, open }: IntegrationsFallbackProps) {
  const texts = useTexts();
  return (
    <div className="search-integrations">
      <IconGlyph name="search" />
      <p>{texts.get('search.integrations.match-failed')}</p>
      <p>{texts.get('search.integrations.more-results')}</p>
      {systems.map(({ target }) => (
        <SearchMoreButton
          key={target}
          type="button"
          layout="flyout"
          text={INTEGRATION_DISPLAY_NAMES[target] ?? target}
          onClick={(event) => open(event, target)}
        />
      ))}
    </div>
  );
}
