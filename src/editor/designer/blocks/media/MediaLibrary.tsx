/*
 * Offers a person's own files inside the editor in three ways, all registered when the editor is
 * created: a sidebar panel, a drop handler and a quick action search. Each of them ends in
 * insertLibraryEntries, which turns entries into media items and inserts them. A dragged file
 * travels as JSON under DRAG_TYPE, and the drop handler registered for the same type picks it up.
 */
import type { QueryClient } from '@tanstack/react-query';
import { type Editor, Extension } from '@tiptap/core';
import type { AppApiClient } from '@/api/typed/client';
import { ImageUtils } from '@/core/images';
import { onDemand } from '@/core/react/onDemand';
import { ImageIcon } from '@/design/system';
import type { MediaEntry } from '@/media/values';
import type { Range } from '../../editing';
import { DRAG_DATA_TYPE } from '../../managers/drops';
import {
  type QuickAction,
  registerDropHandler,
  registerQuickActionSearch,
  registerSidebarPanel,
} from '../../storages';
import { insertMediaItems, MEDIA_NODE_NAMES, type MediaItem, placeAtSelection } from './insertMedia';

const MyFilesPanel = onDemand(async () => (await import('@/media/my-files/MyFilesPanel')).MyFilesPanel);

type ApiClient = typeof AppApiClient;

const DRAG_TYPE = 'media-library';

/** People's own files beside the text: to attach, to drag in, and to find from the keyboard. */
export const MediaLibrary = Extension.create<{ apiClient: ApiClient }>({
  name: 'mediaLibrary',
  onCreate() {
    const { editor } = this;
    const { apiClient } = this.options;
    registerSidebarPanel(editor, {
      id: 'mediaLibrary',
      order: 2,
      label: 'extensions.media-library.sidebar-button',
      icon: <ImageIcon />,
      position: 'left',
      // The panel is given just the media types that exist as nodes in this editor's schema. The
      // place for the files is read when they are confirmed, not when the panel opens.
      render: ({ onClose }) => (
        <div className="designer-media-library">
          <MyFilesPanel
            fileRestrictions={{ types: MEDIA_NODE_NAMES.filter((name) => name in editor.schema.nodes) }}
            onClose={onClose}
            onConfirm={(entries) => insertLibraryEntries(editor, placeAtSelection(editor), entries)}
            onFilesDragged={({ dataTransfer }, media) =>
              dataTransfer.setData(DRAG_DATA_TYPE, JSON.stringify({ type: DRAG_TYPE, media }))
            }
          />
        </div>
      ),
    });
    registerDropHandler(editor, {
      type: DRAG_TYPE,
      handleDrop: ({ media }, position) => {
        // Any page can be where the drag began.
        if (Array.isArray(media)) insertLibraryEntries(editor, position, media.filter(isEntry));
      },
    });
    registerQuickActionSearch(editor, {
      type: 'async-page',
      id: 'mediaLibrary',
      label: 'extensions.quick-actions.add-media',
      order: 2,
      getItems: async (queryClient, search) =>
        (await fetchLibraryEntries(apiClient, queryClient, search)).map((entry) => actionOf(editor, entry)),
    });
  },
});

/**
 * The place is a position for a drop, and whatever placeAtSelection returns for the panel and the
 * quick actions.
 */
function insertLibraryEntries(editor: Editor, place: number | Range, entries: MediaEntry[]): void {
  insertMediaItems(editor, place, entries.map(toItem));
}

/**
 * Optional chaining lets null and entries without an original fail the test instead of throwing.
 * The two fields tested are the ones toItem copies unchanged.
 */
const isEntry = (entry: Partial<MediaEntry> | null): entry is MediaEntry =>
  typeof entry?.id === 'string' && typeof entry.original?.url === 'string';

/**
 * The library's raw type is called file among the media items; other type names pass through as
 * they are.
 */
const toItem = ({ id, type, original }: MediaEntry): MediaItem => ({
  id,
  url: original.url,
  type: type === 'raw' ? 'file' : (type as MediaItem['type']),
});

async function fetchLibraryEntries(
  { medialibrary }: ApiClient,
  queryClient: QueryClient,
  search: string,
): Promise<MediaEntry[]> {
  // No number of pages is asked for, so a first fetch loads one page, here at most five entries.
  // The search text is part of the key, which gives each search its own cache entry.
  const { pages } = await queryClient.fetchInfiniteQuery({
    queryKey: ['medialibrary-entries', search],
    // Spreading an empty string adds nothing, so an empty search sends no q at all.
    queryFn: ({ pageParam: cursor }) =>
      medialibrary.list<{ entries: MediaEntry[]; cursor?: string }>(
        { sortBy: 'dateModifiedAsc', filters: [{ id: 'fileTypeCategory', values: ['image', 'video'] }] },
        { cursor, limit: 5, ...(search && { q: search }) },
      ),
    initialPageParam: undefined as string | undefined,
    getNextPageParam: ({ cursor }) => cursor,
  });
  return pages.flatMap(({ entries }) => entries);
}

function actionOf(editor: Editor, entry: MediaEntry): QuickAction {
  const preview = libraryPreviewUrl(entry.original.url);
  return {
    type: 'action',
    id: entry.id,
    label: entry.fileName,
    // The selection is read when the action runs, since it may have moved after the list was
    // built.
    doAction: () => insertLibraryEntries(editor, placeAtSelection(editor), [entry]),
    preview: preview && <img className="designer-library-preview" src={preview} alt={entry.fileName} />,
  };
}

/** A small JPEG of a picture or film. */
export function libraryPreviewUrl(address: string): string | undefined {
  // An address that does not parse, such as a relative path, gives no preview, and actionOf then
  // shows none. Otherwise the first "/upload/" becomes "/upload/t_preview/" before the format is
  // changed; an address without that part only has its format changed.
  if (!URL.canParse(address)) return undefined;
  return ImageUtils.replaceFileFormat(address.replace('/upload/', '/upload/t_preview/'), 'jpg');
}
