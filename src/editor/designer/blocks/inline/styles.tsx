/*
 * Gives five text marks of the framework a toolbar item and an entry in the list of shortcuts, and
 * adds a tool that removes them all. `styled` extends each mark, and when the editor is created
 * the mark's name finds its entry in `STYLES`. Superscript and subscript also get toggle commands
 * of their own, so that one takes the place of the other.
 */
import { type Command, type Editor, Extension, type KeyboardShortcutCommand, type Mark } from '@tiptap/core';
import { Bold as BoldMark } from '@tiptap/extension-bold';
import { Italic as ItalicMark } from '@tiptap/extension-italic';
import { Strike as StrikeMark } from '@tiptap/extension-strike';
import { Subscript as SubscriptMark } from '@tiptap/extension-subscript';
import { Superscript as SuperscriptMark } from '@tiptap/extension-superscript';
import type { ReactNode } from 'react';
import { BoldIcon, ItalicIcon, StrikethroughIcon } from '@/design/system';
import { canApplyMark } from '../../editing';
import { EraserIcon, SubscriptIcon, SuperscriptIcon } from '../../icons';
import { registerShortcut, registerToolbarItem } from '../../storages';
import { STYLE_FLAGS } from './stored';

interface Style {
  /** The last part of its text key. */
  text: string;
  order: number;
  icon: ReactNode;
  /**
   * For the list of shortcuts only; the keys that work are those the framework's mark brings
   * along.
   */
  keySequence: string[];
  /**
   * The command is called by this name, so the toolbar also runs the replaced toggles of
   * superscript and subscript.
   */
  toggle: 'toggleBold' | 'toggleItalic' | 'toggleStrike' | 'toggleSuperscript' | 'toggleSubscript';
}

/**
 * Keyed by `STYLE_FLAGS`: a flag added there without an entry here does not compile.
 */
const STYLES: Record<keyof typeof STYLE_FLAGS, Style> = {
  bold: { text: 'bold', order: 1, icon: <BoldIcon />, keySequence: ['{cmd}', 'B'], toggle: 'toggleBold' },
  italic: {
    text: 'italic',
    order: 2,
    icon: <ItalicIcon />,
    keySequence: ['{cmd}', 'I'],
    toggle: 'toggleItalic',
  },
  strike: {
    text: 'strikethrough',
    order: 3,
    icon: <StrikethroughIcon />,
    keySequence: ['{cmd}', 'SHIFT', 'S'],
    toggle: 'toggleStrike',
  },
  superscript: {
    text: 'superscript',
    order: 5,
    icon: <SuperscriptIcon />,
    keySequence: ['{cmd}', '.'],
    toggle: 'toggleSuperscript',
  },
  subscript: {
    text: 'subscript',
    order: 6,
    icon: <SubscriptIcon />,
    keySequence: ['{cmd}', ','],
    toggle: 'toggleSubscript',
  },
};

const TEXTS = 'extensions.styling.toolbar';

function registerStyle(editor: Editor, id: keyof typeof STYLE_FLAGS): void {
  const { text, order, icon, keySequence, toggle } = STYLES[id];
  const name = `${TEXTS}.${text}`;
  const mark = editor.schema.marks[id];
  registerShortcut(editor, { id, label: name, keySequence });
  registerToolbarItem(
    editor,
    {
      id,
      name,
      order,
      icon,
      onClick: () => editor.chain().focus()[toggle]().run(),
      isActiveOnSelection: () => editor.isActive(id),
      // Unlike the other callbacks this one needs the mark type, which is missing if the schema
      // does not have it.
      isAvailable: () => mark !== undefined && canApplyMark(editor.state, mark),
    },
    'styling',
  );
}

/** The framework's mark with its tool and its entry in the list of shortcuts. */
const styled = <Options,>(mark: Mark<Options>) =>
  mark.extend({
    addKeyboardShortcuts() {
      // Where the mark is not allowed, the browser must not format the text in its own way either.
      const claim =
        (run: KeyboardShortcutCommand): KeyboardShortcutCommand =>
        (props) =>
          run(props) || true;
      // The keys stay the same; only their commands are wrapped, so that each counts as handled
      // even when it changed nothing.
      return Object.fromEntries(Object.entries(this.parent?.() ?? {}).map(([key, run]) => [key, claim(run)]));
    },
    onCreate() {
      // The cast holds only for marks whose name is a key of `STYLE_FLAGS`; another name would
      // find no entry.
      registerStyle(this.editor, this.name as keyof typeof STYLE_FLAGS);
    },
  });

export const Bold = styled(BoldMark);
export const Italic = styled(ItalicMark);
export const Strike = styled(StrikeMark);

/** No text stands above and below the line. */
const toggleInstead =
  (name: string, opposite: string): Command =>
  ({ editor, chain }) =>
    (editor.isActive(opposite) ? chain().unsetMark(opposite) : chain()).toggleMark(name).run();

/** Headings take this and the next one only. */
export const Superscript = styled(
  SuperscriptMark.extend({
    group: 'headingMarks',
    addCommands() {
      return {
        ...this.parent?.(),
        // On subscript text this takes subscript off and sets superscript in one chain; on
        // superscript text it only takes superscript off.
        toggleSuperscript: () => toggleInstead('superscript', 'subscript'),
      };
    },
  }),
);

export const Subscript = styled(
  SubscriptMark.extend({
    group: 'headingMarks',
    // The parent's other commands are kept, and only the toggle is replaced.
    addCommands() {
      return {
        ...this.parent?.(),
        toggleSubscript: () => toggleInstead('subscript', 'superscript'),
      };
    },
  }),
);

/** Takes all of these marks off the selected text. Links stay. */
export const RemoveFormatting = Extension.create({
  name: 'removeFormatting',
  onCreate() {
    const { editor } = this;
    // Only marks the schema knows are kept: unsetting an unknown one throws, and the lookup
    // further down relies on each being there.
    const marks = Object.keys(STYLE_FLAGS).filter((name) => editor.schema.marks[name]);
    registerToolbarItem(
      editor,
      {
        id: 'removeFormatting',
        name: `${TEXTS}.remove`,
        order: 7,
        icon: <EraserIcon />,
        // One chain runs through all the names, so the whole removal is a single change.
        onClick: () => marks.reduce((chain, name) => chain.unsetMark(name), editor.chain().focus()).run(),
        isAvailable() {
          const { doc, selection } = editor.state;
          // An empty range has no marks, so a mere cursor in bold text does not make the tool
          // available.
          return marks.some((name) =>
            doc.rangeHasMark(selection.from, selection.to, editor.schema.marks[name]!),
          );
        },
      },
      'styling',
    );
  },
});
