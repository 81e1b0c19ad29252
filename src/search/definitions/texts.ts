import { i18n, type Localized } from '@/core/i18n';
import type { SearchTexts } from '../types';

/** In a search the language of the interface comes before that of the reader's content. */
export const searchLocalePrecedence = ['url', 'client', 'user', 'branchDefault', 'clientDefault'] as const;

/** A text that the tenant has written for its search. */
export const localizedText = (texts?: Localized<string> | null): string =>
  i18n.getContent(texts, [...searchLocalePrecedence]) ?? '';

/** For tenants that have not said how they call a part of the search: a button has to say what it does. */
const OWN_WORDS: Record<keyof SearchTexts, string> = {
  title: 'search.title',
  searchBy: 'searchResult.filtering.label',
  allResults: 'searchResult.tabs.all',
  integrations: 'search.connected-systems',
  showAll: 'search.more-results',
  showAllResults: 'search.more-results',
  flyoutShowAll: 'search.more-results',
  flyoutTopResults: 'search.top-results',
  flyoutPeopleResults: 'search.users-section',
  flyoutIntegrationResults: 'search.connected-systems',
};

/** One of the tenant's own words for parts of the search. An empty one stays empty. */
export const searchText = (localizations: Localized<SearchTexts>, name: keyof SearchTexts): string =>
  i18n.getContent(localizations, [...searchLocalePrecedence])?.[name] ?? i18n.get(OWN_WORDS[name]);

/** Puts values in place of "{0}", "{1}" and so on. A placeholder without a value stays. */
export const formatPlaceholders = (text: string, ...values: string[]): string =>
  text.replace(/\{(\d+)\}/g, (placeholder, position) => values[Number(position)] ?? placeholder);
