import { Extension } from '@tiptap/core';
import type { ToolBarPosition } from '../storages';

/** Owners of compact designers add it for a bar above ("top") or below ("bottom") the text. */
export const ToolBar = Extension.create<{ position: ToolBarPosition }>({
  name: 'toolBar',
  addOptions: () => ({ position: 'top' }),
  addStorage() {
    return { position: this.options.position, toolGroups: {}, textFormats: [] };
  },
});
