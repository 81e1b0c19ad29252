/*
 * Draws a row of chips that switch between the results of all sections and those of one. Totals
 * and the open section come from the shared search state, the number of chosen filters from the
 * query cache. A press changes the open section there, on which the result lists act in turn, and
 * speaks the change through a live region that is hidden from view.
 */
import { useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { CloseIcon, LockIcon } from '@/design/system';
import { inOrder } from '../definitions/inOrder';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import type { SearchSection } from '../definitions/sections';
import { ALL_SECTIONS } from '../state/address';
import { countText, type SectionTotal } from '../state/totals';
import { useAnnouncement } from '../useAnnouncement';
import { FilterPill } from './FilterPill';
import { useMobileSearchState } from './mobileSearchState';
import { countSectionFilters } from './sectionFilters';

const ANNOUNCEMENT_TIME = 1000;

/** The sections in which something was found. The open one stands alone, and leads back to all when pressed. */
export function SectionChips() {
  const texts = useTexts();
  // The filters are counted straight from the cache, as a hook cannot be called for each section
  // inside a filter callback. Such a read does not subscribe: the chips count again when something
  // else renders them.
  const cache = useQueryClient();
  const { sections } = useSearchDefinitions();
  const { activeSection, setActiveSection, results, sum } = useMobileSearchState();
  const [announcement, announce] = useAnnouncement(ANNOUNCEMENT_TIME);

  // A section that has not reported a total counts as 0.
  const countOf = ({ id }: SearchSection) => results[id]?.total?.value ?? 0;
  // What chosen filters have emptied has to be reachable, or nobody could take them back.
  const isOffered = (section: SearchSection) =>
    countOf(section) > 0 || !section.isAuthenticated || countSectionFilters(cache, section.id) > 0;
  // True only for a known sum of 0. While the sum is undefined the usual rule applies.
  const isEmpty = sum?.value === 0;
  // With all sections on display, a search that found nothing keeps just the sections with chosen
  // filters, so locked ones go as well. Otherwise a section needs a hit, a missing sign-in or a
  // chosen filter. With one section open only its own chip is left, even at 0 hits.
  const shown =
    activeSection === ALL_SECTIONS
      ? inOrder(sections).filter(isEmpty ? ({ id }) => countSectionFilters(cache, id) > 0 : isOffered)
      : inOrder(sections).filter(({ id }) => id === activeSection);
  if (shown.length === 0) return null;

  // The setter of the shared state also remembers how far the page was scrolled when a section is
  // opened, so that the way back can return there.
  const press = ({ id, displayTitle }: SearchSection) => {
    const isOpen = id === activeSection;
    setActiveSection(isOpen ? ALL_SECTIONS : id);
    announce(
      isOpen
        ? texts.get('search.section.a11y.showing-all-results')
        : texts.get('search.section.a11y.showing-results-for', displayTitle),
    );
  };
  return (
    <>
      <output className="sr-only" aria-live="assertive" aria-atomic="true">
        {announcement}
      </output>
      <div className="chips">
        {shown.map((section) => (
          <SectionChip
            key={section.id}
            title={section.displayTitle}
            icon={section.icon ?? section.iconUrl}
            total={results[section.id]?.total}
            isActive={section.id === activeSection}
            isLocked={!section.isAuthenticated}
            onClick={() => press(section)}
          />
        ))}
      </div>
    </>
  );
}

interface SectionChipProps {
  title: string;
  /** An icon, or the address of a picture. */
  icon?: ReactNode;
  /**
   * Missing until the section has a total; the chip then shows 0.
   */
  total?: SectionTotal;
  isActive: boolean;
  /**
   * A lock takes the place of the count, both on the chip and in its spoken label.
   */
  isLocked: boolean;
  onClick: () => void;
}

/**
 * Speaks title and state as one label, such as the title followed by the count. The visible title
 * and count are hidden from screen readers, or they would be read twice.
 */
function SectionChip({ title, icon, total, isActive, isLocked, onClick }: SectionChipProps) {
  const texts = useTexts();
  // Fills each gap by itself, so countText gets all three values even without a total.
  const { value = 0, hasMore = false, displayText = '0' } = total ?? {};
  const state = isLocked
    ? texts.get('search.category.locked')
    : countText(texts, { value, hasMore, displayText });
  // A text as icon is taken for the address of a picture, anything else is drawn as it is.
  return (
    <FilterPill
      isActive={isActive}
      icon={typeof icon === 'string' ? <img src={icon} alt="" width={16} height={16} /> : icon}
      aria-label={`${title}, ${state}`}
      onClick={onClick}
    >
      <span aria-hidden="true">{title}</span>
      <span className="count" aria-hidden="true">
        {isLocked ? <LockIcon className="lock-icon" /> : displayText}
      </span>
      {isActive && <CloseIcon className="close" aria-hidden="true" />}
    </FilterPill>
  );
}
