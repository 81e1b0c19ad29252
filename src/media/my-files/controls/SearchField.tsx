/*
 * Holds the typed text locally and passes it on to the shared search after a pause, so that lists
 * do not send a request for each key. Submitting and clearing take the same path without the
 * pause.
 */
import { useEffect, useRef, useState } from 'react';
import { SearchInput } from '@/design/system';
import { useFilterSearchSortContext } from '../state/filters';
import { t } from '../texts';

/** After this time without a key the lists follow. */
const TYPING_PAUSE = 300;

export function LibrarySearchField({ fullHeight = false }: { fullHeight?: boolean }) {
  const { search, setSearch } = useFilterSearchSortContext();
  // Only the first value comes from the shared search; later changes from outside do not show
  // until the field is mounted anew, which the panel brings about by its key.
  const [text, setText] = useState(search);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Text still waiting when the field goes is dropped, so it cannot change the search of the next
  // view.
  useEffect(() => () => clearTimeout(timer.current), []);
  const change = (value: string, pause: number) => {
    setText(value);
    // Clearing first keeps an older text from arriving after a newer one, also when the value is
    // passed on at once.
    clearTimeout(timer.current);
    if (pause) timer.current = setTimeout(() => setSearch(value), pause);
    else setSearch(value);
  };
  const label = t('control-bar.filters.search-placeholder');
  return (
    <div className="my-files-search">
      <SearchInput
        value={text}
        placeholder={label}
        aria-label={label}
        autoComplete="off"
        width="100%"
        height={fullHeight ? '40px' : '32px'}
        cancelButtonTitle={t('control-bar.filters.clear')}
        onChange={(event) => change(event.target.value, TYPING_PAUSE)}
        onKeyDown={(event) => {
          // Escape empties the field before it closes the library.
          if (event.key === 'Escape' && text) event.stopPropagation();
        }}
        onSubmit={() => change(text, 0)}
        onClear={() => change('', 0)}
      />
    </div>
  );
}
