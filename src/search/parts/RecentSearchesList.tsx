/*
 * Lists earlier searches, each as a link that runs it again beside a button that deletes it. The
 * rows come from the caller, so a deleted one goes when results no longer holds it.
 */
import type { MouseEvent } from 'react';
import { useTexts } from '@/core/adapters';
import { passFocusOn } from '@/core/ui/passFocusOn';
import { ClockIcon, CloseIcon } from '@/design/system';
import type { SearchHistoryItem } from '../history';
import { resultsAddress } from '../state/address';
import { useAnnouncement } from '../useAnnouncement';
import './recentSearches.css';

interface RecentSearchesListProps {
  results: SearchHistoryItem[];
  onClick: (query: string) => void;
  onDelete: (id: string) => void;
}

const ANNOUNCEMENT_TIME = 200;

export function RecentSearchesList({ results, onClick, onDelete }: RecentSearchesListProps) {
  const texts = useTexts();
  const [announcement, announce] = useAnnouncement(ANNOUNCEMENT_TIME);

  // The link has a real address, but a click is handed to the caller instead of loading that page.
  const choose = (event: MouseEvent, query: string) => {
    event.preventDefault();
    onClick(query);
  };
  // The message goes into the output element, which stands outside the list and so outlasts the
  // removed row. Stopping the event keeps the press from click handlers around the list.
  const remove = (event: MouseEvent, id: string) => {
    event.stopPropagation();
    announce(texts.get('search.delete-search-term'));
    onDelete(id);
  };
  return (
    <>
      <ul className="recent-searches">
        {results.map(({ id, query }) => (
          <li key={id} ref={passFocusOn}>
            <a href={resultsAddress(query)} onClick={(event) => choose(event, query)}>
              <ClockIcon />
              <span dir="auto">{query}</span>
            </a>
            <button
              type="button"
              data-testid={`delete-icon-${id}`}
              aria-label={texts.get('search.delete-last-search')}
              onClick={(event) => remove(event, id)}
            >
              <CloseIcon />
            </button>
          </li>
        ))}
      </ul>
      <output className="a11y-description" aria-live="polite">
        {announcement}
      </output>
    </>
  );
}
