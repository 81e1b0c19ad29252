/*
 * Renders the header's search input and passes what happens in it on to a list of suggestions
 * beneath. The list's code is requested when the input gets the focus, and from then on typing,
 * clicking and submitting reach it through tell. The text travels down as the term, while the open
 * state belongs to the keyboard navigation hook. Submitting sets a flag that silences typing, and
 * a click into the input lifts it again.
 */
import { type SyntheticEvent, useRef, useState } from 'react';
import styled from 'styled-components';
import { FlagMgr } from '@/core/flags';
import { StyledSearch } from '@/design/shared/controls/StyledSearch';
import { cx } from '@/design/system';
import { HeaderDropdownId, useHeaderKeyboardNavigation } from '@/frame/header/useHeaderKeyboardNavigation';
import { usePanel } from '../../header/SearchField';

/**
 * The dynamic import keeps the suggestions out of the code that the header needs at once.
 */
const fetchSuggestions = async () => (await import('./SearchSuggestions')).SearchSuggestions;

/** The search of a header that has not been renewed. After a search it is quiet until somebody clicks into it. */
export function ClassicSearchField({ placeholder }: { placeholder: string }) {
  const { ref, isComponentVisible, setIsComponentVisible } = useHeaderKeyboardNavigation({
    eventName: 'mousedown',
  });
  const input = useRef<HTMLInputElement>(null);
  const [term, setTerm] = useState('');
  const [isSubmitted, setIsSubmitted] = useState(false);
  const { Panel, attach, fetch, tell } = usePanel(fetchSuggestions, ref);
  const readText = () => input.current?.value.trim() ?? '';

  const type = (text: string) => {
    // A query event that arrives after a submit would otherwise set the term anew and have the
    // panel open over the results.
    if (isSubmitted) return;
    setTerm(text);
    if (!text) setIsComponentVisible(false);
    tell((panel) => panel.type(text));
  };
  const press = () => {
    // The text is read from the input itself, because the term in the state can lag behind it
    // while typing is debounced or silenced.
    const text = readText();
    setTerm(text);
    setIsSubmitted(false);
    tell((panel) => panel.press(text));
  };
  const submit = (event: SyntheticEvent) => {
    const text = readText();
    // An empty or blank input closes the list and leaves the event to go on to its other
    // listeners; with a text the event stops here.
    if (!text) {
      setIsComponentVisible(false);
      return;
    }
    event.stopPropagation();
    setTerm(text);
    setIsSubmitted(true);
    tell((panel) => panel.submit(text));
  };
  const clear = () => {
    setTerm('');
    setIsComponentVisible(false);
  };
  // The older results page has a field of its own.
  const isEmptied = isSubmitted && !FlagMgr.has('SEARCH_RESULTS_PAGE_V2');
  return (
    <ClassicContainer
      ref={ref}
      className={cx('search-container', term && 'active-search')}
      data-menu-item-id={HeaderDropdownId.Search}
    >
      <StyledSearch
        ref={input}
        placeholder={placeholder}
        height={32}
        externalValue={isEmptied ? '' : undefined}
        enableDebounce
        onFocus={fetch}
        onClick={press}
        onQuery={type}
        onEnter={submit}
        onClear={clear}
      />
      {Panel && (
        <Panel
          ref={attach}
          container={ref}
          term={term}
          setTerm={() => {}}
          isOpen={isComponentVisible}
          setIsOpen={setIsComponentVisible}
        />
      )}
    </ClassicContainer>
  );
}

const ClassicContainer = styled.div`
  position: relative;
  width: 256px;
  transition: width 350ms;

  &:focus-within {
    width: clamp(256px, 40vw, 441px);
  }
`;
