/*
 * Registers a sidebar panel with one button for each block in this extension's storage, and a
 * handler for blocks dropped into the text. Pressing a button inserts its block through a command.
 * Dragging it carries the same content as JSON, marked with the type under which the drop handler
 * is registered, and the handler inserts it at the position of the drop.
 */
import { type Editor, Extension } from '@tiptap/core';
import { GridIcon } from '@/design/system';
import type { EditorNode } from '../document/types';
import { keepSelection } from '../frames/tools';
import { DRAG_DATA_TYPE } from '../managers/drops';
import { type BlockLibraryEntry, registerDropHandler, registerSidebarPanel } from '../storages';
import { designerText } from '../texts';
import { SidePanel } from './SidePanel';
import './sidebar.css';

/** Offers new blocks in a panel, to press or to drag into the text. */
export const BlockLibrary = Extension.create({
  name: 'blockLibrary',
  addStorage: () => ({ blocks: [] }),
  onCreate() {
    const { editor } = this;
    registerSidebarPanel(editor, {
      id: 'block-library',
      order: 0,
      label: 'extensions.block-library.sidebar-button',
      icon: <GridIcon />,
      position: 'left',
      render: ({ onClose }) => <BlockLibraryPanel editor={editor} onClose={onClose} />,
    });
    registerDropHandler(editor, {
      type: 'block-insertion',
      // The shape of the dropped content is not known here: a missing one becomes an empty object,
      // and without a string as type nothing is inserted.
      handleDrop: ({ content }, position) => {
        const { type, content: children } = (content ?? {}) as Partial<EditorNode>;
        if (typeof type === 'string') editor.commands.insertAt(position, { type, content: children });
      },
    });
  },
});

/**
 * The block type serves as the React key, so a type should be in the storage just once.
 */
function BlockLibraryPanel({ editor, onClose }: { editor: Editor; onClose: () => void }) {
  return (
    <SidePanel title="extensions.block-library.title" onClose={onClose}>
      <div ref={keepSelection} className="designer-library">
        {editor.storage.blockLibrary?.blocks.map((block) => (
          <BlockLibraryButton key={block.type} editor={editor} block={block} />
        ))}
      </div>
    </SidePanel>
  );
}

function BlockLibraryButton({ editor, block }: { editor: Editor; block: BlockLibraryEntry }) {
  // Shared by press and drag, so both insert the same block. If the entry has no content, JSON
  // leaves that key out and the drop handler passes on undefined.
  const content = { type: block.type, content: block.content };
  return (
    <button
      type="button"
      draggable="true"
      className="designer-library__block"
      onClick={() => editor.commands.insert(content)}
      onDragStart={({ dataTransfer }) =>
        dataTransfer.setData(DRAG_DATA_TYPE, JSON.stringify({ type: 'block-insertion', content }))
      }
    >
      <span className="designer-library__icon">{block.icon}</span>
      {designerText(block.label)}
    </button>
  );
}
