/*
 * Answers which connected systems and kinds of content can be searched, from the records of
 * integrations and the discovery data handed in. Nothing is loaded or kept here. Tabs are matched
 * by the beginning of an id, so a tab of type ms365 stays if ms365.site is on offer; while
 * discovery is missing, just the tabs without a type remain.
 */
import type { Integration } from '@/api/service/integrations';
import { App } from '@/core/app';
import { type IntegrationTarget, mayHaveIntegrations } from '@/integrations/systems';
import type { SearchDiscovery } from '../types';

/** Whether the tenant uses a connected system for something. Visitors have none. */
export const hasIntegrationFeature = (
  records: Integration[],
  target: IntegrationTarget,
  feature: string,
): boolean =>
  !App.isPublic && records.some((record) => record.target === target && record.features?.includes(feature));

/**
 * The name of the feature differs from system to system, so a record with the right target but
 * another feature does not count.
 */
export const isMs365SearchAvailable = (records: Integration[]): boolean =>
  hasIntegrationFeature(records, 'ms365', 'search');
export const isGoogleDriveSearchAvailable = (records: Integration[]): boolean =>
  hasIntegrationFeature(records, 'googleWorkspace', 'driveSearch');
export const isServiceNowKnowledgeAvailable = (records: Integration[]): boolean =>
  hasIntegrationFeature(records, 'serviceNow', 'knowledge');

/**
 * Records that are already there make loading needless; an empty list counts as not loaded.
 */
export const shouldLoadIntegrations = (records: Integration[]): boolean =>
  !App.isPublic && records.length === 0 && mayHaveIntegrations();

/**
 * Missing discovery data gives false, so files are not offered before it is known.
 */
export const isFilesSearchAvailable = (discovery?: SearchDiscovery): boolean =>
  discovery?.types?.some(({ id }) => id === 'files') ?? false;

/** Leaves out the tabs of what cannot be searched here. */
export const filterTabsByDiscovery = <Tab extends { type?: string }>(
  tabs: Tab[],
  discovery?: SearchDiscovery,
): Tab[] => tabs.filter(({ type }) => !type || discovery?.types?.some(({ id }) => id.startsWith(type)));
