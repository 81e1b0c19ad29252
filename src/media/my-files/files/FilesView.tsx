/*
 * Shows the files of the current list as a grid or as lines, with the uploads ahead of them.
 * Uploads and loaded files form one run of indexes, which `VirtualRows` asks for in stretches and
 * `renderItem` turns into the matching component. When there is nothing to show, one empty state
 * stands for loading, failure, no match and no files. Selection comes from its context, and a drag
 * reports the whole selection to the caller.
 */
import type { Placement } from '@floating-ui/react';
import { useCallback, useMemo } from 'react';
import { EntryBoundary } from '@/design/shared/EntryBoundary';
import { useLatest } from '@/design/shared/hooks';
import { EmptyState, FileIcon, LoadingSpinner, SearchIcon } from '@/design/system';
import type { MediaEntry } from '../../values';
import { loadedEntries, useMediaListQuery } from '../data/queries';
import type { UploadManager } from '../data/uploads';
import { Failure } from '../notices';
import { useFilterSearchSortContext } from '../state/filters';
import { useFileSelectionContext } from '../state/selection';
import type { ListState, ModalState } from '../state/viewState';
import { t } from '../texts';
import { FileListItem } from './FileRow';
import { type DragFile, FileGridItem } from './FileTile';
import { UploadGridItem, UploadListItem } from './UploadItems';
import { VirtualRows } from './VirtualRows';

export type LayoutType = 'grid' | 'list';
export type FilesDragged = (event: React.DragEvent, media: MediaEntry[]) => void;

export interface FilesViewProps {
  viewType: LayoutType;
  listState: ListState;
  setModalState: ModalState['setModalState'];
  padding: number;
  lastOpeningDate: number;
  uploadManager: UploadManager;
  onFilesDragged?: FilesDragged;
}

const GRID = { itemWidth: 164, rowHeight: 174, gap: 14 };
const LIST = { rowHeight: 63 };

/** Files as tiles or lines, behind what is still on its way. */
export function FilesView(props: FilesViewProps) {
  const { viewType, listState, setModalState, padding, lastOpeningDate, uploadManager } = props;
  const query = useMediaListQuery(listState);
  const { isFileSelected, toggleFileSelection, undoToggle } = useFileSelectionContext();
  const dragFile = useDragFile(props.onFilesDragged);
  const { retryUpload, removeUpload } = uploadManager;
  // Only the view of a collection narrows the uploads, to those started in it. Other views show
  // them all, including those that belong to a collection.
  const collectionId = listState.modalType === 'collection' ? listState.selectedCollection.id : undefined;
  const uploads = collectionId
    ? uploadManager.uploads.filter((upload) => upload.collectionId === collectionId)
    : uploadManager.uploads;
  const files = useMemo(() => loadedEntries(query.data), [query.data]);
  const itemCount = uploads.length + files.length;
  // A failure ends the loading state too. Uploads alone are then enough to show the rows, whereas
  // during the first load the spinner hides them.
  const isLoading = !query.data && !query.isError;
  // `retry` is handed on only if no data ever came, and its presence is what makes the empty state
  // show a failure. This return has to stay below all hooks, which must run in the same order on
  // each render.
  if (isLoading || itemCount === 0)
    return <FilesEmptyState showLoading={isLoading} retry={query.data ? undefined : query.refetch} />;

  const isGrid = viewType === 'grid';
  const [UploadView, layout] = isGrid ? [UploadGridItem, GRID] : [UploadListItem, LIST];
  const renderItem = (index: number, columns: number) => {
    const upload = uploads[index];
    if (upload) return <UploadView key={upload.id} {...{ upload, retryUpload, removeUpload }} />;
    // Uploads take the first indexes, so with 2 uploads index 5 is `files[3]`. The cast relies on
    // `VirtualRows` asking only for indexes below `itemCount`.
    const medium = files[index - uploads.length] as MediaEntry;
    const item = {
      medium,
      isSelected: isFileSelected(medium.id),
      ...{ lastOpeningDate, setModalState, toggleFileSelection, undoToggle },
    };
    const menuPlacement = menuPlacementOf(index, itemCount, columns);
    return (
      <EntryBoundary key={medium.id}>
        {isGrid ? <FileGridItem {...item} {...{ menuPlacement, dragFile }} /> : <FileListItem {...item} />}
      </EntryBoundary>
    );
  };
  return (
    <VirtualRows
      // Each layout begins at its top.
      key={viewType}
      {...layout}
      itemCount={itemCount}
      padding={padding}
      query={query}
      label={t('list-view.label', { count: query.data?.pages[0]?.total ?? 0 })}
      renderRow={(start, end, columns) =>
        Array.from({ length: end - start }, (_, offset) => renderItem(start + offset, columns))
      }
    />
  );
}

/** Menus open where the grid goes on. */
export function menuPlacementOf(index: number, itemCount: number, columns: number): Placement {
  // The last row holds the remainder, or a full row if there is none. With 4 columns, 10 items
  // leave 2, so it begins at index 8; 8 items leave 0, so `columns` is used and it begins at index
  // 4.
  const isInLastRow = index >= itemCount - (itemCount % columns || columns);
  // With 4 columns, index 7 gives 8 % 4 = 0 and is in the last column. With a single column each
  // item is.
  const isInLastColumn = (index + 1) % columns === 0;
  return `${isInLastRow ? 'top' : 'bottom'}-${isInLastColumn ? 'end' : 'start'}`;
}

/** A dragged file takes the selected ones along, and is selected with them. */
function useDragFile(onFilesDragged?: FilesDragged): DragFile | undefined {
  const { selectedFiles, isFileSelected, toggleFileSelection } = useFileSelectionContext();
  // Lets the callback read the current selection without depending on it. Otherwise each change of
  // the selection would make a new `dragFile` and redraw all the memoised tiles.
  const latest = useLatest({ selectedFiles, isFileSelected, onFilesDragged });
  const dragFile = useCallback<DragFile>(
    (event, medium) => {
      const { selectedFiles: selected, isFileSelected: isSelected, onFilesDragged: report } = latest.current;
      const isAlone = !isSelected(medium.id);
      if (isAlone) toggleFileSelection(medium);
      // `selected` was read before the toggle and lacks the new file, so it is appended here: with
      // `a` and `b` selected, dragging `c` reports `a`, `b`, `c`, and dragging `a` reports `a`,
      // `b`.
      report?.(event, isAlone ? [...selected, medium] : selected);
    },
    [latest, toggleFileSelection],
  );
  // Without a listener the tiles get `undefined` and do not become draggable at all.
  return onFilesDragged && dragFile;
}

interface FilesEmptyStateProps {
  showLoading: boolean;
  /** After a failure. */
  retry?: () => unknown;
}

function FilesEmptyState({ showLoading, retry }: FilesEmptyStateProps) {
  const { search, filtersSelected } = useFilterSearchSortContext();
  // Tells a search or filter without a match from a list that has no files. It matters only once
  // loading and failure are ruled out, which are checked first.
  const isNarrowed = search !== '' || filtersSelected.length > 0;
  return (
    <div className="my-files-centre">
      {showLoading ? (
        <LoadingSpinner a11yDescription={t('file-view.spinner-label')} />
      ) : retry ? (
        <Failure title={t('no-files.error.title')} body={t('no-files.error.body')} retry={retry} />
      ) : isNarrowed ? (
        <EmptyState
          icon={<SearchIcon />}
          title={t('no-files.search.title')}
          body={t('no-files.search.body')}
        />
      ) : (
        <EmptyState
          icon={<FileIcon />}
          iconSize="96px"
          title={t('no-files.title')}
          body={t('no-files.body')}
        />
      )}
    </div>
  );
}
