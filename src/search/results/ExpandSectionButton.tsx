/*
 * Draws the button below a shortened section, with its text, a badge for the remaining results
 * and, on request, an arrow.
 */
import { useTexts } from '@/core/adapters';
import { actInPlace } from '@/core/ui/keepPlace';
import { ChevronRightIcon } from '@/design/system';
import './results.css';

interface ExpandSectionButtonProps {
  expandText: string;
  moreResultsCount: number;
  onExpand: () => void;
  showCaret?: boolean;
}

/**
 * Up to here the badge is exact: 12 gives "+12" and 999 gives "+999", while 1000 gives "999+". The
 * text for screen readers keeps the full number.
 */
const MOST_SHOWN = 999;

/** Leads from a few results to all of them, and tells how many more there are. */
export function ExpandSectionButton({
  expandText,
  moreResultsCount,
  onExpand,
  showCaret = false,
}: ExpandSectionButtonProps) {
  const texts = useTexts();
  return (
    <button type="button" className="search-expand-button" onClick={() => actInPlace(onExpand)}>
      <span>{expandText}</span>
      <span className="badge">
        <span aria-hidden="true">
          {moreResultsCount > MOST_SHOWN ? `${MOST_SHOWN}+` : `+${moreResultsCount}`}
        </span>
        <span className="a11y-description">{`(${texts.get('search.sections.more', moreResultsCount)})`}</span>
      </span>
      {showCaret && <ChevronRightIcon />}
    </button>
  );
}
