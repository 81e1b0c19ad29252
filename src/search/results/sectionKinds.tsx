/*
 * Maps a section to the way its results look: how many show at first, list or grid, which card
 * draws a result and which skeleton stands in for it. SearchResultSection uses the count,
 * SectionResults the rest. A new display type needs an entry in the table here.
 */
import type { ComponentType, MouseEvent, ReactNode } from 'react';
import type { SearchSection } from '../definitions/sections';
import { PersonResultCard } from '../parts/PersonResultCard';
import type { SectionResult } from '../parts/useSectionResults';
import type { PersonRecord, ResultRecord } from '../records';
import { AppResultCard } from './AppResultCard';
import { SearchResultCard } from './SearchResultCard';
import { PeopleCardsSkeleton, ResultCardsSkeleton } from './Skeletons';

/** How the results of a section look. */
export interface SectionKind {
  /** How many show beside those of other sections. */
  initialVisibleCount: number;
  isGrid: boolean;
  renderResult: (
    result: SectionResult,
    section: SearchSection,
    onClick: (event: MouseEvent) => void,
  ) => ReactNode;
  Skeleton: ComponentType;
}

const standard: SectionKind = {
  initialVisibleCount: 3,
  isGrid: false,
  // Results arrive as a general type and are cast to the record that the card expects. Nothing
  // checks this at run time, so the display type has to fit the data of the section.
  renderResult: (result, section, onClick) => (
    <SearchResultCard
      key={result.id}
      result={result as ResultRecord}
      sectionId={section.id}
      datePrefix={section.datePrefix}
      fallbackIcon={section.integration ? section.iconUrl : section.icon}
      onClick={onClick}
    />
  ),
  Skeleton: ResultCardsSkeleton,
};

/**
 * Keyed by displayType. The undefined in the type makes callers deal with unknown kinds, and
 * SearchSectionList renders nothing for them. A connected section never gets here: even with the
 * type "people" it takes the standard look.
 */
const SECTION_KINDS: Record<string, SectionKind | undefined> = {
  standard,
  people: {
    initialVisibleCount: 6,
    isGrid: true,
    renderResult: (result, _section, onClick) => (
      <PersonResultCard key={result.id} person={result as PersonRecord} onClick={onClick} />
    ),
    Skeleton: PeopleCardsSkeleton,
  },
  apps: {
    initialVisibleCount: 10,
    isGrid: true,
    renderResult: (result, _section, onClick) => (
      <AppResultCard key={result.id} result={result as ResultRecord} onClick={onClick} />
    ),
    Skeleton: ResultCardsSkeleton,
  },
};

/** Connected systems all look the same. A kind that is not known here does not show. */
export const kindOf = ({ integration, displayType }: SearchSection): SectionKind | undefined =>
  integration ? standard : SECTION_KINDS[displayType];
