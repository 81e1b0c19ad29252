import { CollectionsGridView } from './collections/CollectionsView';
import { FileInsightsView } from './details/FileInsights';
import { FilePreview } from './details/FilePreview';
import { FilesView, type FilesViewProps } from './files/FilesView';
import type { DetailState } from './state/viewState';

/** The list that is open: the collections, the files of one, or all files. */
export function LibraryList(props: FilesViewProps) {
  const { listState } = props;
  if (listState.modalType === 'collections') return <CollectionsGridView {...props} />;
  // Each collection begins at its top.
  const key = listState.modalType === 'collection' ? listState.selectedCollection.id : '';
  return <FilesView key={key} {...props} />;
}

export const FileDetail = ({ state: { modalType, selectedMedium } }: { state: DetailState }) =>
  modalType === 'preview' ? (
    <FilePreview medium={selectedMedium} />
  ) : (
    <FileInsightsView medium={selectedMedium} />
  );
