/*
 * Shows the file library as a dialog and hands the picked files to its host. The body keeps view,
 * layout and uploads and passes them down to the content and its control bar, while selection and
 * filters come from contexts that the providers supply. Tabs and tiles change the modal state, and
 * from it follow the title, the list, the upload target and whether a file's details lie over the
 * list. Closing ends in dismiss, which tells the host and clears what was picked, searched and
 * filtered.
 */
import { type FocusEvent, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { ModalContainer } from '@/design/shared/controls/ModalContainer';
import { cx, FilterIcon, GhostButton, GridIcon, ListIcon } from '@/design/system';
import type { MediaEntry } from '../values';
import { FileTypeFilterBar } from './controls/FilterRow';
import { LibrarySearchField } from './controls/SearchField';
import { SortMenu } from './controls/SortMenu';
import { UploadButton } from './controls/UploadButton';
import { useFilesQuery } from './data/queries';
import { COLLECTIONS_SORT_GROUPS, DEFAULT_SORT, FILES_SORT_GROUPS, USAGE_SORT_GROUP } from './data/sorting';
import { type UploadManager, useUploadManager } from './data/uploads';
import type { LayoutType } from './files/FilesView';
import { hasWayBack, MyFilesFooter, MyFilesHeader, MyFilesTabs, titleOf, uploadTargetOf } from './layout';
import { type LibraryProps, MyFilesProviders } from './providers';
import { useFilterSearchSortContext } from './state/filters';
import { useFileSelectionContext } from './state/selection';
import { isEmailOnlyProduct, MyFilesFlag, useAuthContext } from './state/session';
import { isDetail, type ModalState, useModalState } from './state/viewState';
import './styles';
import { t } from './texts';
import { useFileDrop } from './useFileDrop';
import { FileDetail, LibraryList } from './views';

interface MyFilesOverlayProps extends LibraryProps {
  isOpen: boolean;
  /** The library is to be closed; it stays mounted, so that its uploads are there at the next opening. */
  onDismiss: () => void;
  insertMedia: (entries: MediaEntry[]) => void;
  className?: string;
  /** Hears whether files are still on their way. */
  setUploadInProgress?: (isInProgress: boolean) => void;
}

/** The company's files as a dialog, out of which others are filled. */
export function MyFilesOverlay({ fileRestrictions, ...props }: MyFilesOverlayProps) {
  // isOpen goes to the providers and to the body, whereas fileRestrictions stops at the providers.
  const { isOpen, onDismiss } = props;
  return (
    <MyFilesProviders {...{ fileRestrictions, isOpen }} onUnavailable={onDismiss}>
      <MyFilesOverlayBody {...props} />
    </MyFilesProviders>
  );
}

type MyFilesOverlayBodyProps = Omit<MyFilesOverlayProps, keyof LibraryProps>;

/** Holds what outlives a closing: uploads, layout, and whether filters show. */
function MyFilesOverlayBody({ isOpen, onDismiss, insertMedia, ...props }: MyFilesOverlayBodyProps) {
  const modalState = useModalState();
  const [viewType, setViewType] = useState<LayoutType>('grid');
  const [showFilters, setShowFilters] = useState(false);
  const uploadManager = useUploadManager();
  const { uploadInProgress } = uploadManager;
  // Reads the newest callback without being a dependency, so a host that passes a new function on
  // each render is not told again. The first report comes on mounting, usually false.
  const report = useEffectEvent((isInProgress: boolean) => props.setUploadInProgress?.(isInProgress));
  // At once: whoever sees a file on its way may close the page around the library.
  useLayoutEffect(() => report(uploadInProgress), [uploadInProgress]);

  const { selectedFiles, resetFileSelection } = useFileSelectionContext();
  const { setFiltersSelected, setFilesSortBy, setSearch } = useFilterSearchSortContext();
  // The component stays mounted after closing, so without these resets the next opening would
  // begin with the old file, selection and search.
  const dismiss = () => {
    onDismiss();
    modalState.resetModalState();
    resetFileSelection();
    setFiltersSelected([]);
    setFilesSortBy(DEFAULT_SORT);
    setSearch('');
  };
  const target = uploadTargetOf(modalState.listState, useAuthContext());
  // While details are open there is no target, so a file dropped on them is not uploaded to the
  // list behind.
  const drop = useFileDrop(uploadManager, isDetail(modalState.state) ? undefined : target);
  // This has to follow the hooks, which must run in the same order on each render. The content
  // below does unmount, and begins afresh at the next opening.
  if (!isOpen) return null;
  // Escape leads back while details are open; otherwise no handler is given and the container's
  // own behaviour applies.
  return (
    <ModalContainer
      ground={{
        className: cx('kx-my-files', 'my-files-overlay', drop.className, props.className),
        'data-testid': 'my-files-overlay',
        ...drop.handlers,
      }}
      className="my-files-modal"
      aria-label={t('title')}
      onClose={dismiss}
      onEscape={isDetail(modalState.state) ? modalState.goToPrevState : undefined}
      render={(close) => (
        <MyFilesContent
          {...{ modalState, viewType, setViewType, showFilters, setShowFilters, uploadManager }}
          onClose={close}
          onAttachClick={() => {
            // The host is called with at least one file; an empty selection just closes.
            if (selectedFiles.length > 0) insertMedia(selectedFiles);
            close();
          }}
        />
      )}
    />
  );
}

interface MyFilesContentProps extends Omit<ControlBarProps, 'target'> {
  onClose: () => void;
  onAttachClick: () => void;
}

function MyFilesContent({ onClose, onAttachClick, ...bar }: MyFilesContentProps) {
  const { modalState, viewType, setShowFilters, uploadManager } = bar;
  const { state, listState, setModalState, goToPrevState } = modalState;
  // Date.now is passed uncalled, so React runs it once per mount: the time is that of this opening
  // and does not move with later renders.
  const [openingTime] = useState(Date.now);
  const { numberOfSelectedFiles } = useFileSelectionContext();
  // Decides where the controls stand: with collections inside the list, where they turn inert
  // behind details, and without them above the body. The tabs depend on it too, and give way to
  // the back button.
  const hasCollections = useAuthContext().featureFlags.has(MyFilesFlag.FILE_MANAGER);
  const isBack = hasWayBack(modalState);
  const { detail, list } = useDetailFocus(isDetail(state));
  const controls = <ControlBar {...bar} />;
  return (
    <>
      <MyFilesHeader
        level={1}
        title={titleOf(modalState)}
        onBackClick={isBack ? goToPrevState : undefined}
        onClose={onClose}
        closeTitle={t('modal.close-button')}
      >
        {hasCollections && !isBack && <MyFilesTabs {...{ state, setModalState, setShowFilters }} />}
      </MyFilesHeader>
      {!hasCollections && controls}
      <div className="my-files-body">
        {/* Behind a file's details the list keeps its place. */}
        <div className="my-files-list" inert={isDetail(state)} {...list}>
          {hasCollections && controls}
          <LibraryList
            {...{ viewType, listState, setModalState, uploadManager }}
            padding={24}
            lastOpeningDate={openingTime}
          />
          {numberOfSelectedFiles > 0 && <OverlayFooter onAttachClick={onAttachClick} />}
        </div>
        {isDetail(state) && (
          <div ref={detail} tabIndex={-1} className="my-files-detail">
            <FileDetail state={state} />
          </div>
        )}
      </div>
    </>
  );
}

/** The keyboard follows to a file's details, and from there back to where it was in the list. */
function useDetailFocus(isOpen: boolean) {
  const detail = useRef<HTMLDivElement>(null);
  // The element in the list that last had the focus. A ref, so that noting it causes no render.
  const place = useRef<HTMLElement>(null);
  useEffect(() => {
    if (!isOpen) return;
    detail.current?.focus({ preventScroll: true });
    // A click with the mouse leaves no place behind: the keyboard stays in the library all the same.
    const library = detail.current?.closest<HTMLElement>('[role="dialog"]');
    // Runs when the details close. React has emptied the detail ref by then, which is why the
    // dialog was looked up beforehand.
    return () => {
      // The noted element may have gone from the document, for instance after the list was loaded
      // anew; then the dialog itself takes the focus.
      const target = place.current?.isConnected ? place.current : library;
      target?.focus({ preventScroll: true });
    };
  }, [isOpen]);
  // React lets focus events rise through portals, so a menu opened from a tile is heard here
  // although it lies outside the list.
  const onFocus = ({ currentTarget, target }: FocusEvent<HTMLElement>) => {
    // Menus stand elsewhere in the document.
    if (currentTarget.contains(target)) place.current = target;
  };
  return { detail, list: { onFocus } };
}

/** Counts the whole library, in a collection, too. */
function OverlayFooter({ onAttachClick }: { onAttachClick: () => void }) {
  // The total is read from the first page and is undefined until that has arrived.
  const { data } = useFilesQuery();
  return <MyFilesFooter totalNumberOfFiles={data?.pages[0]?.total} onAttachClick={onAttachClick} />;
}

/**
 * MyFilesContent takes these props as well and passes them on whole, so a new one has to be
 * supplied by the overlay's body.
 */
interface ControlBarProps {
  modalState: ModalState;
  viewType: LayoutType;
  setViewType: (type: LayoutType) => void;
  showFilters: boolean;
  setShowFilters: (shown: boolean) => void;
  uploadManager: UploadManager;
}

/** Finds, narrows and orders what the list shows. */
function ControlBar(props: ControlBarProps) {
  const { modalState, viewType, setViewType, showFilters, setShowFilters, uploadManager } = props;
  const { listState } = modalState;
  const filters = useFilterSearchSortContext();
  const session = useAuthContext();
  // Collections can only be ordered: search, filters, layout and upload belong to files.
  if (listState.modalType === 'collections') {
    return (
      <div className="my-files-bar my-files-bar--end">
        <SortMenu
          sortBy={filters.collectionsSortBy}
          setSortBy={filters.setCollectionsSortBy}
          options={COLLECTIONS_SORT_GROUPS}
        />
      </div>
    );
  }
  // Without a target for this list and session the upload button is left out.
  const target = uploadTargetOf(listState, session);
  // The button shows where a click leads: in the grid it bears the list icon and the text of
  // list-view.
  const otherView = viewType === 'grid' ? 'list' : 'grid';
  return (
    <>
      <div className="my-files-bar">
        <LibrarySearchField />
        <GhostButton
          type="button"
          variant="secondary"
          icon={<FilterIcon />}
          aria-expanded={showFilters}
          onClick={() => setShowFilters(!showFilters)}
        >
          {t('control-bar.show-filters')}
        </GhostButton>
        <SortMenu
          sortBy={filters.filesSortBy}
          setSortBy={filters.setFilesSortBy}
          options={isEmailOnlyProduct(session) ? FILES_SORT_GROUPS : [...FILES_SORT_GROUPS, USAGE_SORT_GROUP]}
        />
        <GhostButton
          type="button"
          variant="secondary"
          icon={otherView === 'list' ? <ListIcon /> : <GridIcon />}
          onClick={() => setViewType(otherView)}
        >
          {t(`control-bar.view-controls.${otherView}-view`)}
        </GhostButton>
        {target && <UploadButton uploadManager={uploadManager} {...target} />}
      </div>
      {showFilters && <FileTypeFilterBar />}
    </>
  );
}
