/*
 * Adds a help panel that lists the keyboard shortcuts held in this extension's storage. Each
 * rendering filters them by the search text, sorts them by id and splits them into three columns.
 * The search is local to the panel, so it starts empty whenever the panel is mounted again.
 */
import { type Editor, Extension } from '@tiptap/core';
import { useState } from 'react';
import { CloseIcon, HelpIcon, IconButton, SearchInput } from '@/design/system';
import { registerSidebarPanel, type Shortcut } from '../storages';
import { designerText } from '../texts';
import { isMacPlatform, keyLabel } from './keyLabel';
import './sidebar.css';

/** The help panel: which keys do what. */
export const ShortcutsList = Extension.create({
  name: 'shortcuts-list',
  addStorage: () => ({ shortcuts: [] }),
  onCreate() {
    const { editor } = this;
    registerSidebarPanel(
      editor,
      {
        id: 'help',
        order: 0,
        label: 'extensions.shortcuts-list.sidebar-button',
        icon: <HelpIcon />,
        position: 'bottom',
        render: ({ onClose }) => <ShortcutsListPanel editor={editor} onClose={onClose} />,
      },
      'help',
    );
  },
});

function ShortcutsListPanel({ editor, onClose }: { editor: Editor; onClose: () => void }) {
  const [search, setSearch] = useState('');
  // The key must equal the name of the extension above, under which Tiptap keeps its storage.
  const { shortcuts } = editor.storage['shortcuts-list'] ?? {};
  if (!shortcuts) return null;
  return (
    <section
      className="designer-shortcuts"
      aria-label={designerText('extensions.shortcuts-list.sidebar-button')}
      onKeyDown={(event) => {
        // Escape closes just this panel: stopping the event keeps React handlers further out from
        // acting on it too.
        if (event.key !== 'Escape') return;
        event.stopPropagation();
        onClose();
      }}
    >
      <header className="designer-shortcuts__header">
        <SearchInput
          autoFocus
          value={search}
          placeholder={designerText('extensions.shortcuts-list.search-placeholder')}
          onChange={({ target }) => setSearch(target.value)}
          onClear={() => setSearch('')}
        />
        <IconButton
          icon={<CloseIcon />}
          title={designerText('extensions.shortcuts-list.close-button-title')}
          variant="secondary"
          onClick={onClose}
        />
      </header>
      <div className="designer-shortcuts__columns">
        {columnsOf(matching(shortcuts, search)).map((column, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: columns have no other identity
          <ul key={index}>
            {column.map((shortcut) => (
              <ShortcutRow key={shortcut.id} shortcut={shortcut} />
            ))}
          </ul>
        ))}
      </div>
    </section>
  );
}

/**
 * Each key of the sequence is its own React key, so a sequence should not name the same key twice.
 */
const ShortcutRow = ({ shortcut: { label, keySequence } }: { shortcut: Shortcut }) => (
  <li>
    {designerText(label)}
    <span className="designer-shortcuts__keys">
      {keySequence.map((key) => (
        <kbd key={key}>{keyLabel(key, isMacPlatform())}</kbd>
      ))}
    </span>
  </li>
);

/**
 * Searches the translated label, not the text key, and ignores case; an empty search keeps
 * everything. Sorting in place is fine here because filter has already made a new array, so the
 * storage keeps its order.
 */
function matching(shortcuts: Shortcut[], search: string): Shortcut[] {
  const wanted = search.toLocaleLowerCase();
  return shortcuts
    .filter(({ label }) => designerText(label).toLocaleLowerCase().includes(wanted))
    .sort((a, b) => a.id.localeCompare(b.id));
}

/** Three columns; the first ones are longer when it does not come out even. */
export function columnsOf<Item>(items: Item[]): Item[][] {
  // Seven items give the ends 0, 3, 5 and 7, hence columns of 3, 2 and 2. Two items give 0, 1, 2
  // and 2, which leaves the last column empty; no items give three empty columns.
  const ends = [0, 1, 2, 3].map((column) => Math.ceil((items.length * column) / 3));
  return [0, 1, 2].map((column) => items.slice(ends[column], ends[column + 1]));
}
