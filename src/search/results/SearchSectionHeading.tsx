/*
 * Draws the heading of a section, with its name, a short text about the number of results, and the
 * controls that the caller passes as children.
 */
import type { ReactNode } from 'react';
import { type I18nAdapter, useTexts } from '@/core/adapters';
import type { SearchSection } from '../definitions/sections';
import { countText, type SectionTotal } from '../state/totals';

interface SearchSectionHeadingProps {
  section: SearchSection;
  total?: SectionTotal;
  /** How many of the results show, when a button leads to the rest. */
  shownCount?: number;
  children?: ReactNode;
}

export function SearchSectionHeading({ section, total, shownCount, children }: SearchSectionHeadingProps) {
  const texts = useTexts();
  const { id, displayTitle, integration, iconUrl } = section;
  // The id of the title has to match the aria-labelledby that SearchResultSection puts on the
  // surrounding section.
  return (
    <header className="search-section-heading">
      {integration && iconUrl && <img src={iconUrl} alt="" />}
      <h2 id={`${id}-title`}>{displayTitle}</h2>
      <span className="count">{describe(texts, section, total, shownCount)}</span>
      {children}
    </header>
  );
}

/**
 * The first case that fits wins: a missing sign-in, then an unknown total, which gives no text,
 * then a cut list. With 3 shown of "25" both numbers go into the text; otherwise the total stands
 * alone.
 */
function describe(
  texts: I18nAdapter,
  { isAuthenticated }: SearchSection,
  total?: SectionTotal,
  shownCount?: number,
): string {
  if (!isAuthenticated) return texts.get('search.sign-in');
  if (!total) return '';
  if (shownCount) return texts.get('search.results-of', shownCount, total.displayText);
  return countText(texts, total);
}
