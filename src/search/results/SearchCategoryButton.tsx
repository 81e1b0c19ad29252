/*
 * Renders one entry of the section list: a toggle with the number of results, and a spinner or a
 * lock beside it. The count and the waiting state are looked up in the shared search state by the
 * section's id, while the caller decides whether the entry is open and what a click does. Open and
 * closed entries are different components, so a hook on the surrounding element carries the
 * keyboard focus across that swap.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { useTexts } from '@/core/adapters';
import { Button, cx, GhostButton, LoadingSpinner, LockIcon, Tooltip } from '@/design/system';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { ALL_SECTIONS } from '../state/address';
import { useSearchState } from '../state/SearchStateProvider';
import { totalOf } from '../state/totals';

interface SearchCategoryButtonProps {
  /** The section whose results are counted. */
  id: string;
  /** An icon, or the address of a picture. */
  icon?: ReactNode;
  isActive: boolean;
  isAuthenticated: boolean;
  isIntegration?: boolean;
  onClick: () => void;
  className?: string;
  children: string;
}

/** Longer names are cut. */
const LONGEST_NAME = 19;

/** Opens a section, and tells how much there is in it. */
export function SearchCategoryButton(props: SearchCategoryButtonProps) {
  const { id, icon, isActive, isAuthenticated, isIntegration = false, onClick, className, children } = props;
  const texts = useTexts();
  const state = useSearchState();
  const isPending = useIsPending(id);
  const place = useFocusOnOpening(isActive);
  // Stays undefined until a total is known. Only the text '0' disables the button, so a section
  // that is still loading or needs a sign-in can be opened.
  const count = isAuthenticated ? totalOf(state, id)?.displayText : '';
  const shared = {
    type: 'button',
    'aria-pressed': isActive,
    'data-count': count,
    className: cx('category-button', className),
    icon: (
      <span className="icon" aria-hidden="true">
        {typeof icon === 'string' ? (
          <img src={icon} alt="" className={isActive && !isIntegration ? 'bright' : undefined} />
        ) : (
          icon
        )}
      </span>
    ),
  } as const;
  // The open entry gets no click handler: pressing it again changes nothing.
  const button = isActive ? (
    <Button {...shared}>{children}</Button>
  ) : (
    <GhostButton {...shared} variant="secondary" disabled={count === '0'} onClick={onClick}>
      {children}
    </GhostButton>
  );
  return (
    <div ref={place} className={cx('search-category', isActive && 'active')}>
      {children.length > LONGEST_NAME ? <Tooltip content={children}>{button}</Tooltip> : button}
      {isAuthenticated && isPending && state.query && (
        <span className="sign" data-testid="loading">
          <LoadingSpinner sizing="12px" a11yDescription={texts.get('search.loading')} />
        </span>
      )}
      {!isAuthenticated && (
        <span className="sign" data-testid="not-signed-in">
          <LockIcon />
        </span>
      )}
    </div>
  );
}

/** The button of an open section is another one. The keyboard stays there where no result takes it. */
function useFocusOnOpening(isActive: boolean) {
  const element = useRef<HTMLDivElement>(null);
  // Starts with the first value, so that an entry that is already open when it mounts does not
  // take the focus.
  const wasActive = useRef(isActive);
  useEffect(() => {
    const isOpening = isActive && !wasActive.current;
    wasActive.current = isActive;
    // When the focused button is replaced, the focus falls back to the body. If anything else
    // holds it, such as the search field, it is left there.
    if (isOpening && document.activeElement === document.body)
      element.current?.querySelector('button')?.focus();
  }, [isActive]);
  return element;
}

/** A section that failed is no longer waited for. */
function useIsPending(id: string): boolean {
  const { sections } = useSearchDefinitions();
  const { results } = useSearchState();
  // For all sections a single missing result is enough: with two of three reported, the spinner
  // stays.
  const ids = id === ALL_SECTIONS ? sections.map((section) => section.id) : [id];
  return ids.some((each) => !results[each]);
}
