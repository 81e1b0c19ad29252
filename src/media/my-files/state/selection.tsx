/*
 * Holds the files picked in the library and hands them to the components below the provider. A
 * press goes through toggleFileSelection to the reducer, which builds a new map and keeps the
 * previous one in before, a single step deep. So undoToggle takes back the latest press and has to
 * come before another toggle replaces that map. The context value is rebuilt when the files or the
 * limit change.
 */
import { createContext, type ReactNode, useMemo, useReducer } from 'react';
import type { MediaEntry } from '../../values';
import { useRequiredContext } from './required';

interface SelectionState {
  /** In the order in which they were picked. */
  files: ReadonlyMap<string, MediaEntry>;
  /** What was selected before the last press. */
  before: ReadonlyMap<string, MediaEntry>;
}

type SelectionAction =
  | { type: 'TOGGLE_FILE_SELECTION'; medium: MediaEntry; maxNumberOfFiles?: number }
  /** The press turned out to be the first half of a double click. */
  | { type: 'UNDO_TOGGLE' }
  | { type: 'RESET_SELECTED_FILES' };

const NONE: ReadonlyMap<string, MediaEntry> = new Map();
export const NOTHING_SELECTED: SelectionState = { files: NONE, before: NONE };

export function fileSelectionReducer(state: SelectionState, action: SelectionAction): SelectionState {
  if (action.type === 'RESET_SELECTED_FILES') return NOTHING_SELECTED;
  // Both fields get the older map, so a second undo in a row changes nothing. With a limit of 1,
  // pressing a and then b leaves b in files and a in before; the undo brings a back.
  if (action.type === 'UNDO_TOGGLE') return { files: state.before, before: state.before };
  const { medium, maxNumberOfFiles } = action;
  const files = new Map(state.files);
  if (!files.delete(medium.id)) {
    const [earliest] = files.keys();
    // A press adds one file at most, so dropping one is enough: with a limit of 2, a, b, c leaves
    // b and c. An absent limit never equals a size.
    if (files.size === maxNumberOfFiles && earliest) files.delete(earliest);
    files.set(medium.id, medium);
  }
  return { files, before: state.files };
}

interface FileSelection {
  isFileSelected: (id: string) => boolean;
  numberOfSelectedFiles: number;
  selectedFiles: MediaEntry[];
  toggleFileSelection: (medium: MediaEntry) => void;
  undoToggle: () => void;
  resetFileSelection: () => void;
}

const FileSelectionContext = createContext<FileSelection | undefined>(undefined);

export const useFileSelectionContext = (): FileSelection =>
  useRequiredContext(
    FileSelectionContext,
    'useFileSelectionContext can only be used in a component nested inside a FileSelectionContextProvider',
  );

interface FileSelectionContextProviderProps {
  /** With more the earliest pick gives way; absent: any number. */
  maxNumberOfFiles?: number;
  children: ReactNode;
}

export function FileSelectionContextProvider(props: FileSelectionContextProviderProps) {
  const { maxNumberOfFiles, children } = props;
  const [{ files }, dispatch] = useReducer(fileSelectionReducer, NOTHING_SELECTED);
  const actions = useMemo(
    () => ({
      toggleFileSelection: (medium: MediaEntry) =>
        dispatch({ type: 'TOGGLE_FILE_SELECTION', medium, maxNumberOfFiles }),
      undoToggle: () => dispatch({ type: 'UNDO_TOGGLE' }),
      resetFileSelection: () => dispatch({ type: 'RESET_SELECTED_FILES' }),
    }),
    [maxNumberOfFiles],
  );
  const value = useMemo(
    () => ({
      ...actions,
      isFileSelected: (id: string) => files.has(id),
      numberOfSelectedFiles: files.size,
      selectedFiles: [...files.values()],
    }),
    [files, actions],
  );
  return <FileSelectionContext value={value}>{children}</FileSelectionContext>;
}
