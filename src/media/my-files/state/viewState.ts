/*
 * Keeps track of what the library shows as a current state and a stack of the states left before
 * it. Every change is a step that walk turns into a new history without altering the old arrays.
 * Lists and file details share the stack, so the list behind a detail is found by searching it
 * from the end.
 */
import { useMemo, useReducer } from 'react';
import type { MediaEntry } from '../../values';
import type { Collection } from '../data/queries';

export type ListState =
  | { modalType: 'files' }
  | { modalType: 'collections' }
  | { modalType: 'collection'; selectedCollection: Collection };
export type DetailState = { modalType: 'preview' | 'insights'; selectedMedium: MediaEntry };
type ViewState = ListState | DetailState;

interface History {
  current: ViewState;
  /** The states that were left, the last one at the end. */
  left: ViewState[];
}

type Step = { to: ViewState } | 'back' | 'reset';

const FILES: ListState = { modalType: 'files' };

function walk({ current, left }: History, step: Step): History {
  // The stack stays as it is, and the state that is left here is not added to it.
  if (step === 'reset') return { current: FILES, left };
  // With an empty stack the current state simply stays.
  if (step === 'back') return { current: left.at(-1) ?? current, left: left.slice(0, -1) };
  return { current: step.to, left: [...left, current] };
}

export const isDetail = (state: ViewState): state is DetailState =>
  state.modalType === 'preview' || state.modalType === 'insights';

/** What the library shows, and the way back. */
export function useModalState() {
  const [{ current, left }, dispatch] = useReducer(walk, { current: FILES, left: [FILES] });
  const steps = useMemo(
    () => ({
      setModalState: (to: ViewState) => dispatch({ to }),
      goToPrevState: () => dispatch('back'),
      resetModalState: () => dispatch('reset'),
    }),
    [],
  );
  /** The list on screen, or the one behind a file's details. */
  const listState = [current, ...left.toReversed()].find((state) => !isDetail(state)) ?? FILES;
  return { state: current, listState, ...steps };
}

export type ModalState = ReturnType<typeof useModalState>;
