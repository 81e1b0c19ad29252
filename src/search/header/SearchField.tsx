import {
  type ComponentType,
  type Ref,
  type RefObject,
  useCallback,
  useEffect,
  useRef,
  useState,
} from 'react';
import { cx, SearchIcon } from '@/design/system';
import { HeaderDropdownId, useHeaderKeyboardNavigation } from '@/frame/header/useHeaderKeyboardNavigation';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { readQuery } from '../state/query';

/** What the field tells its panel, each time with the text that stands in it. */
export interface SearchPanel {
  type(text: string): void;
  press(text: string): void;
  submit(text: string): void;
}

export interface SearchPanelProps {
  /** The element around field and panel. */
  container: RefObject<HTMLElement | null>;
  term: string;
  setTerm: (term: string) => void;
  isOpen: boolean;
  setIsOpen: (isOpen: boolean) => void;
  ref: Ref<SearchPanel>;
}

export type FetchPanel = () => Promise<ComponentType<SearchPanelProps>>;

interface SearchFieldProps {
  placeholder: string;
  fetchPanel: FetchPanel;
  /** The arrow keys walk through the hits. */
  hasList: boolean;
}

const LONGEST_TERM = 200;

/**
 * The search of the header as it stands on every page. All that it does is in its panel, which is fetched when
 * somebody turns to the field, and hears then what has been done meanwhile.
 */
export function SearchField({ placeholder, fetchPanel, hasList }: SearchFieldProps) {
  const { ref, isComponentVisible, setIsComponentVisible } = useHeaderKeyboardNavigation({
    eventName: 'mousedown',
  });
  // On the results page the field says what they are results of.
  const [term, setTerm] = useState(() => queryAt(location));
  useEffect(() => NavigationMgr.onLocationChange((place) => setTerm((shown) => queryAt(place) || shown)), []);
  const { Panel, fetch, attach, tell } = usePanel(fetchPanel, ref);
  return (
    <div
      ref={ref}
      className={cx('search-container', term && 'active-search', isComponentVisible && 'kiv-flyout-open')}
      data-menu-item-id={hasList ? HeaderDropdownId.Search : undefined}
    >
      {/* biome-ignore lint/a11y/useSemanticElements: it is a form as well */}
      <form
        role="search"
        aria-label={placeholder}
        className="search-field"
        onSubmit={(event) => {
          event.preventDefault();
          tell((panel) => panel.submit(term));
        }}
      >
        <SearchIcon />
        <input
          type="search"
          name="q"
          dir="auto"
          className="ds-search-input"
          autoComplete="off"
          placeholder={placeholder}
          aria-label={placeholder}
          maxLength={LONGEST_TERM}
          value={term}
          onFocus={fetch}
          onClick={() => tell((panel) => panel.press(term))}
          onChange={({ target: { value } }) => {
            setTerm(value);
            if (!value) setIsComponentVisible(false);
            tell((panel) => panel.type(value));
          }}
        />
      </form>
      {Panel && (
        <Panel
          ref={attach}
          container={ref}
          term={term}
          setTerm={setTerm}
          isOpen={isComponentVisible}
          setIsOpen={setIsComponentVisible}
        />
      )}
    </div>
  );
}

const queryAt = ({ pathname, search }: Pick<Location, 'pathname' | 'search'>): string =>
  (pathname === '/search' && readQuery(search)) || '';

/** Fetches the panel of a field. Until it is there, the last message waits for it, and lapses when people turn away. */
export function usePanel(fetchPanel: FetchPanel, field: RefObject<HTMLElement | null>) {
  const [Panel, setPanel] = useState<ComponentType<SearchPanelProps>>();
  const panel = useRef<SearchPanel>(null);
  const waiting = useRef<(panel: SearchPanel) => void>(undefined);

  const attach = useCallback(
    (arrived: SearchPanel | null) => {
      panel.current = arrived;
      if (!arrived) return;
      if (field.current?.contains(document.activeElement)) waiting.current?.(arrived);
      waiting.current = undefined;
    },
    [field],
  );
  return {
    Panel,
    attach,
    fetch() {
      if (!Panel) fetchPanel().then((component) => setPanel(() => component), reportError);
    },
    tell(message: (panel: SearchPanel) => void) {
      if (panel.current) message(panel.current);
      else waiting.current = message;
    },
  };
}
