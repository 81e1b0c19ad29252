/*
 * Draws the search field and the rows of groups from the state of the `Memberships` it is given,
 * and keeps no state of its own. A query leads to `load` and a press on a row to `toggle`, and
 * both come back as a new state that renders the list again. Loading, an empty result and a failed
 * first load each have their own part below the search. The reload button calls `load` without a
 * term, which repeats the last one.
 */
import { type MouseEvent, useEffect } from 'react';
import { useObservableStore, useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { retryFocus } from '@/core/ui/retryFocus';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { StyledSearch } from '@/design/shared/controls/StyledSearch';
import { cx } from '@/design/system';
import type { ListedGroup, Memberships } from './Memberships';

interface Props {
  memberships: Memberships;
  /** Called when the list may have grown or shrunk. */
  onResize: () => void;
}

/**
 * Ties the label for screen readers to the search field, so it must be unique in the document.
 */
const SEARCH_ID = 'group-manager-search';
const SEARCH_DELAY = 300;

/** The groups to choose from, with a search above them. */
export function GroupList({ memberships, onResize }: Props) {
  const texts = useTexts();
  // `isReady` stays true once the first groups have arrived. A search that fails later therefore
  // keeps the old rows, and the part with the reload button does not appear.
  const [{ groups, term, isLoading, isReady, isSaving }] = useObservableStore(memberships.state);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list decides the height
  useEffect(onResize, [groups, isReady]);
  return (
    <>
      <div className="search-box">
        <div className="search-field-wrap">
          <label className="sr-only" htmlFor={SEARCH_ID}>
            {texts.get('groupManager.search.description')}
          </label>
          <StyledSearch
            id={SEARCH_ID}
            className="search styledSearch"
            aria-label={undefined}
            placeholder={texts.get('groupManager.search.placeholder')}
            tabIndex={0}
            disabled={!isReady || isSaving}
            enableDebounce
            debounceDelay={SEARCH_DELAY}
            onQuery={(text) => void memberships.load(text.trim())}
            onClear={() => void memberships.load('')}
          />
        </div>
      </div>
      <div
        className={cx('scroller groups', App.isMobile && 'ma-list', term && 'search-results')}
        aria-busy={isLoading}
      >
        {isLoading && <LoaderComponent />}
        {groups.length > 0 && (
          <ul>
            {groups.map((group, index) => (
              <GroupItem
                key={group.id}
                group={group}
                className={cx(
                  term && 'with-match',
                  App.isMobile && index === 0 && 'first',
                  App.isMobile && index === groups.length - 1 && 'last',
                )}
                toggle={() => memberships.toggle(group)}
              />
            ))}
          </ul>
        )}
        {isReady && groups.length === 0 && (
          <p className="blank-slate">{texts.get(`groupManager.blankslate.${term ? 'search' : 'default'}`)}</p>
        )}
        {!isReady && !isLoading && (
          <div className="blank-slate">
            <p>{texts.get('feed.error')}</p>
            <button
              ref={retryFocus}
              type="button"
              className="default"
              onClick={() => void memberships.load()}
            >
              {texts.get('feed.error.reload')}
            </button>
          </div>
        )}
      </div>
    </>
  );
}

interface ItemProps {
  group: ListedGroup;
  className: string;
  /**
   * Bound to the group as last rendered, so the change it asks for is the opposite of what the row
   * shows.
   */
  toggle: () => void;
}

function GroupItem({ group, className, toggle }: ItemProps) {
  const texts = useTexts();
  const { id, title, isMember, isForced } = group;
  // `isForced` is undefined for somebody who has not joined, and that counts as changeable.
  // Unknown membership does not, nor does a member with `isForced` set.
  const isChangeable = isMember !== undefined && !isForced;
  // A finger may press anywhere on the row.
  const press = ({ target }: MouseEvent) => {
    // Elsewhere only the part marked `subscribe` counts, and `closest` finds it from the button
    // inside as well. On mobile `toggle` is also called for rows that cannot change, and
    // `Memberships` ignores those calls.
    if (App.isMobile || (target as Element).closest('.subscribe')) toggle();
  };
  const classes = cx(
    'item channel',
    isMember && 'checked',
    App.isMobile && isChangeable && 'clickable',
    className,
  );
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the button inside takes the keys
    <li className={classes} data-id={id} onClick={press}>
      <span className="title">{title}</span>
      {isMember !== undefined && (
        <div className="actions">
          <div className={cx('action subscribe', isForced && 'forced')}>
            <input
              type="checkbox"
              className="subscribe-input"
              hidden
              readOnly
              checked={isMember}
              disabled={isForced}
            />
            <button
              type="button"
              className="subscribe-icon"
              aria-label={texts.get(`groupManager.action.${isMember ? 'unsubscribe' : 'subscribe'}`, title)}
              disabled={isForced}
            />
          </div>
        </div>
      )}
    </li>
  );
}
