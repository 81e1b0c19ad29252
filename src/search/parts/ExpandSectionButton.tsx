import { useTexts } from '@/core/adapters';
import { actInPlace } from '@/core/ui/keepPlace';
import { ChevronRightIcon } from '@/design/system';
import './parts.css';

interface ExpandSectionButtonProps {
  expandText: string;
  moreResultsCount: number;
  /** There are more than have been counted. */
  hasMore?: boolean;
  onExpand: () => void;
  showCaret?: boolean;
}

const MOST_SHOWN = 999;

/** Leads from a few results to all of them, and tells how many more there are. */
export function ExpandSectionButton({
  expandText,
  moreResultsCount,
  hasMore = false,
  onExpand,
  showCaret = false,
}: ExpandSectionButtonProps) {
  const texts = useTexts();
  const isCounted = !hasMore && moreResultsCount <= MOST_SHOWN;
  const atLeast = `${Math.min(moreResultsCount, MOST_SHOWN)}+`;
  return (
    <button type="button" className="search-expand-button" onClick={() => actInPlace(onExpand)}>
      <span>{expandText}</span>
      <span className="badge">
        <span aria-hidden="true">{isCounted ? `+${moreResultsCount}` : atLeast}</span>
        <span className="a11y-description">{`(${texts.get('search.sections.more', hasMore ? atLeast : moreResultsCount)})`}</span>
      </span>
      {showCaret && <ChevronRightIcon />}
    </button>
  );
}
