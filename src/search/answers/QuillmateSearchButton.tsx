import { type MouseEvent, useCallback, useEffect, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { useOnNavigate } from '@/core/react/useOnNavigate';
import { isComposing } from '@/core/ui/composing';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { useNetworkStatus } from '@/navigation/pages/useNetworkStatus';
import { QuillmateFlyout } from './QuillmateFlyout';
import { INPUT_ID } from './QuillmateQuestionForm';
import { QuillmateSearchIcon } from './QuillmateSearchIcon';
import type { QuillmateBlacklists } from './quillmateClient';

declare global {
  interface Window {
    focusQuillmateSearch?: () => void;
    closeQuillmateSearch?: () => void;
  }
}

/** The conversation stands there after so long. */
const OPENING_TIME = 100;

/** Where phones have the conversation. */
const OWN_PAGE = '/quillmatesearch';

/** On phones another view of the conversation may lie beneath. */
const focusInput = () => [...document.querySelectorAll<HTMLElement>(`#${INPUT_ID}`)].at(-1)?.focus();
const focusInputSoon = () => setTimeout(focusInput, OPENING_TIME);

/** Floats above every page that is not on one of the lists, and opens the conversation. */
export function QuillmateSearchButton({ lists }: { lists: Required<QuillmateBlacklists> }) {
  const texts = useTexts();
  const { isOfflineMode } = useNetworkStatus();
  const [isOpen, setIsOpen] = useState(false);
  const isHidden = useIsHidden(
    lists,
    useCallback(() => setIsOpen(false), []),
  );
  const toggle = useRef<HTMLButtonElement>(null);
  const isVisible = !isOpen && !isHidden;

  const close = useCallback(() => {
    const hadFocus = document.getElementById('quillmate-search')?.contains(document.activeElement);
    setIsOpen(false);
    // The button is there again with the next drawing.
    if (hadFocus) setTimeout(() => toggle.current?.focus());
  }, []);

  useEffect(() => {
    window.focusQuillmateSearch = () => {
      if (toggle.current?.ariaExpanded === 'true') return focusInput();
      setIsOpen(true);
      focusInputSoon();
    };
    window.closeQuillmateSearch = close;
    const closeOnEscape = (event: KeyboardEvent) => {
      if (event.key === 'Escape' && !isComposing(event)) close();
    };
    document.addEventListener('keydown', closeOnEscape);
    return () => document.removeEventListener('keydown', closeOnEscape);
  }, [close]);
  useEffect(() => {
    if (isOpen && App.isMobile) NavigationMgr.goTo(OWN_PAGE);
  }, [isOpen]);
  useEffect(() => {
    if (!isOfflineMode) document.documentElement.classList.toggle('with-quillmate-search', isVisible);
  }, [isOfflineMode, isVisible]);

  const press = ({ detail }: MouseEvent) => {
    setIsOpen(!isOpen);
    // After a tap the phone's keyboard would cover half of the conversation.
    if (detail === 0 || !App.isMobile) focusInputSoon();
  };
  if (isOfflineMode) return null;
  const label = texts.get('quillmateSearch.toggleButton.label');
  return (
    <>
      <button
        ref={toggle}
        type="button"
        id="quillmate-search-toggle"
        className="quillmate-search-toggle"
        data-testid="quillmate-search__button-open"
        title={label}
        aria-label={label}
        aria-haspopup="dialog"
        aria-controls="quillmate-search"
        aria-expanded={isOpen}
        hidden={!isVisible}
        onClick={press}
      >
        <QuillmateSearchIcon className="quillmate-search-toggle__icon-svg" />
      </button>
      {isOpen && !App.isMobile && <QuillmateFlyout onClose={close} />}
    </>
  );
}

type Lists = Required<QuillmateBlacklists>;

function isListedPage({ fab_id_blacklist: ids, fab_url_blacklist: paths }: Lists, id = '', address = '') {
  // Pages without an address of their own are known by the current one.
  const path = `/${(address || NavigationMgr.getCurrentURL()).replace(/^\//, '')}`;
  return ids.includes(id) || [OWN_PAGE, ...paths].some((start) => path.startsWith(start));
}

/** Follows the pages: whether the one that shows is on a list. */
function useIsHidden(lists: Lists, onHide: () => void): boolean {
  const [isHidden, setIsHidden] = useState(() =>
    isListedPage(lists, undefined, NavigationMgr.places.getPlace()),
  );
  /** What a page opens above itself, such as the languages of a text, is not among them. */
  const [listed] = useState(() => {
    const first = NavigationMgr.getTopPage();
    return new WeakMap(first ? [[first, isHidden]] : []);
  });
  useOnNavigate(
    useCallback(
      ({ page, targetURL }) => {
        const isListed = isListedPage(lists, page.id, targetURL);
        listed.set(page, isListed);
        setIsHidden(isListed);
        if (isListed) onHide();
      },
      [lists, listed, onHide],
    ),
  );
  useEffect(
    () =>
      NavigationMgr.on('onOverlayClosed', () => {
        const shown = NavigationMgr.history.findLast((page) => listed.has(page));
        setIsHidden(Boolean(shown && listed.get(shown)));
      }),
    [listed],
  );
  return isHidden;
}
