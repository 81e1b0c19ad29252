/*
 * Frames the library with a header, the tabs and a footer, and derives from the view state what
 * the header says and where uploads go. The helpers are pure functions of the state they are
 * given. The tabs and the footer read the shared filter and selection contexts, so both have to be
 * drawn inside those providers; the header gets everything through its props.
 */
import type { ReactNode } from 'react';
import {
  ArrowLeftIcon,
  Button,
  CloseIcon,
  cx,
  GhostButton,
  IconGhostButton,
  PlusIcon,
} from '@/design/system';
import { canUploadToCollection } from './collections/CollectionsView';
import { truncateMiddle } from './files/display';
import { useFilterSearchSortContext } from './state/filters';
import { useFileSelectionContext } from './state/selection';
import type { MyFilesSession } from './state/session';
import { isDetail, type ListState, type ModalState } from './state/viewState';
import { t } from './texts';

const LONGEST_TITLE = 45;

/** What a header says: the collection or file that is open, or the library's own name. */
export function titleOf({ state }: Pick<ModalState, 'state'>): string {
  // A name of up to 45 characters stays whole; one of 60 keeps its first 22 and last 19 around
  // three dots.
  if (state.modalType === 'collection') return truncateMiddle(state.selectedCollection.name, LONGEST_TITLE);
  if (state.modalType === 'preview') return truncateMiddle(state.selectedMedium.fileName, LONGEST_TITLE);
  // Asked after the preview, which has its file name as a title; the details left over share one
  // text.
  return isDetail(state) ? t('file-insights.title') : t('title');
}

export const hasWayBack = ({ state }: Pick<ModalState, 'state'>): boolean =>
  isDetail(state) || state.modalType === 'collection';

/** Where new files go from here; nothing where the person may not add any. */
export function uploadTargetOf(
  state: ListState,
  session: MyFilesSession,
): { collectionId?: string } | undefined {
  // An empty object means that uploads are welcome but belong to no collection, while undefined
  // means that none are. Callers have to test the result itself, not its collectionId.
  if (state.modalType === 'files') return {};
  if (state.modalType === 'collections') return undefined;
  const { selectedCollection } = state;
  return canUploadToCollection(selectedCollection, session)
    ? { collectionId: selectedCollection.id }
    : undefined;
}

interface MyFilesHeaderProps {
  title: string;
  /** 1 in the dialog, 2 in the panel beside a document. */
  level: 1 | 2;
  /**
   * Absent: the header has no back button.
   */
  onBackClick?: () => void;
  onClose: () => void;
  closeTitle: string;
  /**
   * Stands between the title and the close button.
   */
  children?: ReactNode;
}

export function MyFilesHeader({
  title,
  level,
  onBackClick,
  onClose,
  closeTitle,
  children,
}: MyFilesHeaderProps) {
  // The constant assertion keeps the type at "h1" or "h2", which JSX needs for a tag, and the
  // capital letter makes JSX read it as a variable.
  const Heading = `h${level}` as const;
  return (
    <header className={`my-files-header my-files-header--${level}`}>
      {onBackClick && (
        <IconGhostButton
          type="button"
          variant="secondary"
          className="my-files-back"
          icon={<ArrowLeftIcon />}
          title={t('header.back')}
          onClick={onBackClick}
        />
      )}
      <Heading dir="auto">{title}</Heading>
      {children}
      <IconGhostButton
        type="button"
        variant="secondary"
        className="my-files-close"
        icon={<CloseIcon />}
        title={closeTitle}
        aria-label={closeTitle}
        onClick={onClose}
      />
    </header>
  );
}

interface MyFilesTabsProps extends Pick<ModalState, 'state' | 'setModalState'> {
  /**
   * Absent where there are no filters to hide.
   */
  setShowFilters?: (shown: boolean) => void;
}

/** Leads from the files to the collections and back. What was selected stays behind. */
export function MyFilesTabs({ state, setModalState, setShowFilters }: MyFilesTabsProps) {
  const { setSearch, setFiltersSelected } = useFilterSearchSortContext();
  const { resetFileSelection } = useFileSelectionContext();
  const open = (modalType: 'files' | 'collections') => {
    // This is the view being left, not the tab pressed. Leaving the collections hides the filters
    // and clears search and categories, so the files start out unnarrowed; coming from the files
    // or from an open collection, they stay as they are.
    if (state.modalType === 'collections') {
      setShowFilters?.(false);
      setSearch('');
      setFiltersSelected([]);
    }
    // Happens with every press, even on the tab that is already current.
    resetFileSelection();
    setModalState({ modalType });
  };
  // Inside an open collection the type is "collection", which equals neither tab, so neither is
  // marked as selected.
  return (
    <nav className="my-files-tabs">
      {/* biome-ignore lint/a11y/noNoninteractiveElementToInteractiveRole: a list to those who see no tabs */}
      <ul role="tablist">
        {(['files', 'collections'] as const).map((type) => (
          <li key={type} role="presentation">
            <button
              type="button"
              role="tab"
              aria-selected={state.modalType === type}
              className={cx(
                'my-files-nav-button',
                state.modalType === type && 'my-files-nav-button--current',
              )}
              onClick={() => open(type)}
            >
              {t(`tabs.all-${type}`)}
            </button>
          </li>
        ))}
      </ul>
    </nav>
  );
}

interface MyFilesFooterProps {
  /**
   * Shown as 0 as long as it is absent.
   */
  totalNumberOfFiles?: number;
  onAttachClick: () => void;
}

/** What is selected, and what becomes of it. */
export function MyFilesFooter({ totalNumberOfFiles = 0, onAttachClick }: MyFilesFooterProps) {
  // Only a count of exactly 1 takes the singular text; 0 takes the plural.
  const { numberOfSelectedFiles: count, resetFileSelection } = useFileSelectionContext();
  return (
    <footer className="my-files-footer" data-testid="footer">
      <p role="status">
        <span dir="auto" className="my-files-selected">
          {count} {t(`footer.selected-text-${count === 1 ? 'singular' : 'plural'}`)}
        </span>
        <span dir="auto" className="my-files-total">
          {totalNumberOfFiles} {t('footer.total')}
        </span>
      </p>
      <GhostButton type="button" variant="secondary" icon={<CloseIcon />} onClick={resetFileSelection}>
        {t('footer.clear-selection')}
      </GhostButton>
      <Button type="button" icon={<PlusIcon />} onClick={onAttachClick}>
        {t('footer.add')}
      </Button>
    </footer>
  );
}
