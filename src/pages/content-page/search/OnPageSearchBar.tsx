/*
 * Shows a bar on a page that was opened with a search term. It works in two stages: first it
 * announces that the term occurs, then, when the reader asks, it marks the finds in the text and
 * steps through them. The marks are elements put into the page outside of React, so they have to
 * be removed by hand when the bar goes. Another term mounts a new instance and starts again at the
 * first stage.
 */
import { type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { followFocusInAccordions } from '@/core/ui/accordion-panels';
import { scrollToElement } from '@/core/ui/scroll';
import { uiState } from '@/core/ui/state';
import { textToMarkup } from '@/core/util/html';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { Button } from '@/design/system';
import { Markup } from '@/navigation/pages/Markup';
import { BarButton, PageSearchContainer, Separator, Summary } from './barParts';
import { countMatches, findMatchingTextNodes, markMatches } from './textMarks';

interface OnPageSearchBarProps {
  searchTerm: string;
  pageRootRef: RefObject<HTMLElement | null>;
  onClose: () => void;
}

/** Posts and menus are no part of a page's text, and some text is there for machines. */
const IGNORED = [
  ...['news-slider-block', '.news-stage-widget', 'navigation-block', '.navigation-widget'],
  ...['select', 'textarea', '.sr-only'],
].join(', ');

const BODY_CLASS = 'with-on-page-search';
/** An accordion opens before its content has a place. */
const SCROLL_DELAY = 200;

/** Tells that a page contains what was searched for, marks it on demand and leads from find to find. */
export function OnPageSearchBar(props: OnPageSearchBarProps) {
  // An empty term must not get further: it is contained in any text, and the loop that sets the
  // marks would never advance. The key gives each term its own state and lets the cleanup of the
  // former one take its marks away.
  return props.searchTerm ? <Finds key={props.searchTerm} {...props} /> : null;
}

function Finds({ searchTerm, pageRootRef, onClose }: OnPageSearchBarProps) {
  // Searches anew on each call, since text nodes may have been replaced between the announcement
  // and the marking.
  const find = () =>
    pageRootRef.current ? findMatchingTextNodes(pageRootRef.current, searchTerm, IGNORED) : [];
  // Decided once per mount, so the text must already be drawn. PageBody sees to that: it shows the
  // bar after the first render of the text and changes the key with each later one.
  const [hasFinds] = useState(() => find().some(({ data }) => countMatches(data, searchTerm) > 0));
  const [marks, setMarks] = useState<HTMLElement[]>([]);
  const [position, setPosition] = useState(0);
  // A ref lets the cleanup on unmount call the latest remover; a plain variable would leave it
  // with the empty function of the first render.
  const removeMarks = useRef(() => {});
  useEffect(() => () => removeMarks.current(), []);
  // Hooks have to run in each render, so this stands before the early return. Without marks it
  // gets undefined and does nothing.
  useFocusedMark(marks[position]);
  useEffect(() => {
    document.body.classList.toggle(BODY_CLASS, hasFinds);
    return () => document.body.classList.remove(BODY_CLASS);
  }, [hasFinds]);
  if (!hasFinds) return null;

  const showResults = () => {
    const marked = markMatches(find(), searchTerm);
    removeMarks.current = marked.remove;
    setMarks(marked.marks);
  };
  // Wraps around at both ends. Adding the length keeps the remainder from turning negative: with 5
  // marks, a step of -1 from position 0 gives (0 - 1 + 5) % 5 = 4, shown as 5/5.
  const step = (steps: number) => setPosition((position + steps + marks.length) % marks.length);
  const bar = (
    <SearchBar onClose={onClose}>
      {marks.length > 0 ? (
        <Results
          searchTerm={searchTerm}
          position={`${position + 1}/${marks.length}`}
          onPrevious={() => step(-1)}
          onNext={() => step(1)}
        />
      ) : (
        <Announcement searchTerm={searchTerm} onShow={showResults} />
      )}
    </SearchBar>
  );
  return App.isMobile ? bar : createPortal(bar, uiState.wrapperEl);
}

/** Brings one find into view, wherever it lies. */
function useFocusedMark(mark?: HTMLElement): void {
  const previous = useRef<HTMLElement>(undefined);
  useEffect(() => {
    if (!mark) return;
    mark.classList.add('selected');
    // Needs the find that was left as well as the new one, so it runs before the ref is
    // overwritten.
    followFocusInAccordions(mark, previous.current);
    previous.current = mark;
    const timer = setTimeout(() => scrollToElement(mark, window.innerHeight / 2), SCROLL_DELAY);
    // A further step within the delay cancels the scroll to the find just left.
    return () => {
      clearTimeout(timer);
      mark.classList.remove('selected');
    };
  }, [mark]);
}

function SearchBar({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  const texts = useTexts();
  return (
    <PageSearchContainer className="on-page-search" aria-label={texts.get('search.page.overlay.label')}>
      {children}
      <Separator />
      <BarButton name="cancel" label={texts.get('search.page.button.close')} onClick={onClose} />
    </PageSearchContainer>
  );
}

function Announcement({ searchTerm, onShow }: { searchTerm: string; onShow: () => void }) {
  const texts = useTexts();
  const label = texts.get('search.page.button.show-results');
  if (App.isMobile) {
    return (
      <>
        <Summary>
          <small>{texts.get('search.page.results-summary.mobile')}</small>
          <strong>{searchTerm}</strong>
        </Summary>
        <BarButton name="search" label={label} onClick={onShow} />
      </>
    );
  }
  // The term comes from the address and goes into a text drawn as markup, so it is converted
  // first. On phones it is a plain React child and needs no conversion.
  const term = textToMarkup(searchTerm);
  return (
    <>
      <Summary>
        <Markup as="span" text={texts.get('search.page.results-summary.desktop', term)} />
      </Summary>
      <Button variant="secondary" onClick={onShow}>
        {label}
      </Button>
    </>
  );
}

interface ResultsProps {
  searchTerm: string;
  position: string;
  onPrevious: () => void;
  onNext: () => void;
}

function Results({ searchTerm, position, onPrevious, onNext }: ResultsProps) {
  const texts = useTexts();
  // Takes the keyboard focus once, on mount, so that readers can step on at once.
  const next = useRef<HTMLButtonElement>(null);
  // The button that was pressed has gone.
  useEffect(() => next.current?.focus(), []);
  return (
    <>
      {App.isMobile ? <IconGlyph name="search" /> : texts.get('search.page.search-for')}
      <Summary>
        <strong>{searchTerm}</strong>
      </Summary>
      <strong role="status">{position}</strong>
      <Separator />
      <BarButton name="upArrow" label={texts.get('search.page.button.prev')} onClick={onPrevious} />
      <BarButton ref={next} name="down" label={texts.get('search.page.button.next')} onClick={onNext} />
    </>
  );
}
