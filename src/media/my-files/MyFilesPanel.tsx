/*
 * Lets a host keep the library open beside a document, to drag files out of it or hand over
 * selected ones. MyFilesPanel sets up the shared state and MyFilesPanelBody reads it: the view
 * state decides whether one file's detail or a list is shown. The upload button and the drop area
 * share one upload manager and one target, so both put files in the same place. Selected files
 * leave through onConfirm, after which the selection is emptied.
 */
import { useEffect, useRef, useState } from 'react';
import { cx, IconGhostButton, RefreshIcon } from '@/design/system';
import type { MediaEntry } from '../values';
import { LibrarySearchField } from './controls/SearchField';
import { UploadButton } from './controls/UploadButton';
import { useCollectionsQuery, useMediaListQuery } from './data/queries';
import { useUploadManager } from './data/uploads';
import type { FilesDragged } from './files/FilesView';
import { hasWayBack, MyFilesFooter, MyFilesHeader, MyFilesTabs, titleOf, uploadTargetOf } from './layout';
import { type LibraryProps, MyFilesProviders } from './providers';
import { useFileSelectionContext } from './state/selection';
import { MyFilesFlag, useAuthContext } from './state/session';
import { isDetail, useModalState } from './state/viewState';
import './styles';
import { t } from './texts';
import { useFileDrop } from './useFileDrop';
import { FileDetail, LibraryList } from './views';

interface MyFilesPanelProps extends LibraryProps {
  onClose: () => void;
  /** Receives what is selected; the panel stays open. */
  onConfirm: (entries: MediaEntry[]) => void;
  onFilesDragged: FilesDragged;
}

/** The library beside a document, into which files are dragged. */
export function MyFilesPanel({ fileRestrictions, ...props }: MyFilesPanelProps) {
  return (
    <MyFilesProviders fileRestrictions={fileRestrictions} isOpen onUnavailable={props.onClose}>
      <MyFilesPanelBody {...props} />
    </MyFilesProviders>
  );
}

/**
 * Separate from MyFilesPanel because its hooks read what MyFilesProviders supplies, which reaches
 * only components rendered inside it.
 */
function MyFilesPanelBody({
  onClose,
  onConfirm,
  onFilesDragged,
}: Omit<MyFilesPanelProps, keyof LibraryProps>) {
  const modalState = useModalState();
  const { state, listState, setModalState, goToPrevState } = modalState;
  // Date.now runs once, at mounting, so what counts as new does not shift while the panel renders
  // again.
  const [openingTime] = useState(Date.now);
  const uploadManager = useUploadManager();
  const { numberOfSelectedFiles, selectedFiles, resetFileSelection } = useFileSelectionContext();
  const session = useAuthContext();
  const hasCollections = session.featureFlags.has(MyFilesFlag.FILE_MANAGER);
  const filesQuery = useMediaListQuery(listState);
  const collectionsQuery = useCollectionsQuery(hasCollections);
  const target = uploadTargetOf(listState, session);
  // A detail shows no list that could take files: dropping gets no target there, just as the
  // upload button is left out.
  const drop = useFileDrop(uploadManager, isDetail(state) ? undefined : target);

  // What was pressed may have left with its view: the keyboard stays in the panel all the same.
  const panel = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the view is what has changed
  useEffect(() => {
    // When the focused element is removed, the browser lets focus fall back to the body. Only then
    // does the panel take it; focus that is elsewhere, such as in the document, is left alone.
    if (document.activeElement === document.body) panel.current?.focus({ preventScroll: true });
  }, [state]);

  const isBack = hasWayBack(modalState);
  const header = (
    <MyFilesHeader
      level={2}
      title={titleOf(modalState)}
      onBackClick={isBack ? goToPrevState : undefined}
      onClose={onClose}
      closeTitle={t('my-files-panel.close-button-title')}
    >
      {target && !isDetail(state) && <UploadButton uploadManager={uploadManager} {...target} />}
    </MyFilesHeader>
  );
  // This return has to stay below the hooks, since React needs them called in the same order in
  // each render.
  if (isDetail(state)) {
    return (
      <div ref={panel} tabIndex={-1} className="my-files-panel my-files-panel--detail">
        {header}
        <FileDetail state={state} />
      </div>
    );
  }
  const isCollections = listState.modalType === 'collections';
  // Refresh acts on the list in view, and a press during a running refetch does nothing.
  const { refetch, isRefetching } = isCollections ? collectionsQuery : filesQuery;
  return (
    <div
      ref={panel}
      tabIndex={-1}
      className={cx('my-files-panel', 'kx-my-files', drop.className)}
      {...drop.handlers}
    >
      {header}
      {hasCollections && !isBack && <MyFilesTabs {...{ state, setModalState }} />}
      <div className="my-files-bar my-files-bar--end">
        {!isCollections && <LibrarySearchField key={listState.modalType} fullHeight />}
        <IconGhostButton
          type="button"
          variant="secondary"
          icon={<RefreshIcon />}
          title={t('my-files-panel.refresh-button-title')}
          onClick={() => void (isRefetching || refetch())}
        />
      </div>
      <div className="my-files-list">
        <LibraryList
          viewType="grid"
          {...{ listState, setModalState, uploadManager, onFilesDragged }}
          padding={16}
          lastOpeningDate={openingTime}
        />
        {numberOfSelectedFiles > 0 && !isCollections && (
          <MyFilesFooter
            totalNumberOfFiles={filesQuery.data?.pages[0]?.total}
            onAttachClick={() => {
              // The files are handed over before the selection is emptied; should onConfirm throw,
              // they stay selected.
              onConfirm(selectedFiles);
              resetFileSelection();
            }}
          />
        )}
      </div>
    </div>
  );
}
