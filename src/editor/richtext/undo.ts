import type { Editor, EditorEvent } from 'hugerte';

export type UndoLevel = Editor['undoManager']['data'][number];

/** The step that each editor shows at present, unless something was typed since. */
const presentLevels = new WeakMap<Editor, UndoLevel>();
export const presentLevel = (editor: Editor): UndoLevel | undefined => presentLevels.get(editor);

/** Whoever goes on after a while has begun something new. */
const PAUSE = 1000;

export function followUndoLevels(editor: Editor): void {
  let pause: ReturnType<typeof setTimeout> | undefined;
  editor.on('AddUndo Undo Redo', ({ level }) => {
    presentLevels.set(editor, level);
    // What is exchanged tells of itself as if somebody had typed. It is in the step already.
    editor.undoManager.typing = false;
    clearTimeout(pause);
  });
  editor.on('input', () => {
    // The component itself counts keys: what is dictated or corrected could not be taken back.
    editor.undoManager.typing = true;
    clearTimeout(pause);
    pause = setTimeout(() => endTyping(editor), PAUSE);
  });
  editor.on('remove', () => clearTimeout(pause));
}

/** Otherwise an hour of writing would be one step. */
export function endTyping({ undoManager }: Editor): void {
  if (!undoManager.typing) return;
  undoManager.typing = false;
  undoManager.add();
}

/** All steps of a text, and which of them it shows. */
export interface UndoHistory {
  levels: UndoLevel[];
  position: number;
}

export function readHistory(editor: Editor): UndoHistory {
  endTyping(editor);
  const { data } = editor.undoManager;
  return { levels: data, position: Math.max(0, data.indexOf(presentLevels.get(editor) as UndoLevel)) };
}

/** The text has given way to another one: its steps begin anew, or go on where somebody left them. */
export function startHistory(editor: Editor, history?: UndoHistory): void {
  const { undoManager, options } = editor;
  const { levels, position } = history ?? { levels: [], position: 0 };
  const silence = (event: EditorEvent<unknown>) => event.stopImmediatePropagation();
  undoManager.clear();
  if (position > 0) {
    // The component knows where it is only by what it has added itself, or has dropped because of too many steps.
    const dropped = { ...levels[0], type: 'complete', fragments: null, content: '-' } as UndoLevel;
    undoManager.data = [dropped, ...levels.slice(0, position)];
    options.set(MOST_LEVELS, position);
  }
  editor.on('change', silence, true);
  undoManager.add();
  editor.off('change', silence);
  options.set(MOST_LEVELS, 0);
  undoManager.data.push(...levels.slice(position + 1));
}

const MOST_LEVELS = 'custom_undo_redo_levels';

/**
 * Widgets draw when they can, and files arrive when they do. What changes by itself belongs to the step before:
 * a step of its own would undo nothing that anybody has done.
 */
export function absorbIntoUndoLevel(editor: Editor): void {
  const present = presentLevels.get(editor);
  if (!present || editor.removed || editor.undoManager.typing) return;
  const absorb = (event: EditorEvent<{ level: UndoLevel }>) => {
    const { type, fragments, content } = event.level;
    Object.assign(present, { type, fragments, content });
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  editor.on('BeforeAddUndo', absorb, true);
  editor.undoManager.add();
  editor.off('BeforeAddUndo', absorb);
}
