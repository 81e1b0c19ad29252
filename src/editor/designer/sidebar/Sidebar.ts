import { Extension } from '@tiptap/core';

/** Adds the rail at the left edge; in the fullscreen mode alone. */
export const Sidebar = Extension.create({
  name: 'sidebar',
  addStorage: () => ({ panelGroups: { elements: [], system: [], tools: [], help: [] } }),
});
