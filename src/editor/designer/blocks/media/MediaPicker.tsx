/*
 * Adds a toolbar button that asks the onOpen option for files and inserts them at the selection.
 * The button is registered only if the schema has at least one media node; otherwise a warning is
 * logged.
 */
import { type Editor, Extension } from '@tiptap/core';
import { ImageIcon } from '@/design/system';
import { designerLog } from '../../document/log';
import { registerToolbarItem } from '../../storages';
import { insertMediaItems, MEDIA_NODE_NAMES, type MediaItem, placeAtSelection } from './insertMedia';

interface MediaPickerOptions {
  /** Lets people choose files, in any way the owner has. */
  onOpen: (editor: Editor) => Promise<MediaItem[] | undefined>;
}

/** A tool that puts files into the text which the owner's own picker offers. */
export const MediaPicker = Extension.create<MediaPickerOptions>({
  name: 'mediaPicker',
  // With this default the button inserts nothing until an owner passes its own onOpen.
  addOptions: () => ({ onOpen: async () => [] }),
  onCreate() {
    const { editor, options } = this;
    if (!MEDIA_NODE_NAMES.some((name) => name in editor.schema.nodes)) {
      designerLog(
        'No media extensions (e.g. image, video) have been registered. Media picker has been disabled.',
        'warn',
      );
      return;
    }
    registerToolbarItem(
      editor,
      {
        id: 'media',
        name: 'extensions.media.toolbar.media',
        order: 11,
        icon: <ImageIcon />,
        onClick: () => void pickMedia(editor, options),
      },
      'media',
    );
  },
});

async function pickMedia(editor: Editor, { onOpen }: MediaPickerOptions): Promise<void> {
  try {
    const items = (await onOpen(editor)) ?? [];
    // The editor may be destroyed while the picker is open. The selection is read after the wait,
    // so the files go where it is by then.
    if (items.length > 0 && !editor.isDestroyed) insertMediaItems(editor, placeAtSelection(editor), items);
  } catch (error) {
    designerLog(`Error adding media from media picker: ${error}`, 'error');
  }
}
