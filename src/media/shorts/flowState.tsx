/*
 * Holds the state of the short film flow in a reducer and hands it down through two contexts, one
 * for reading and one for dispatching. Components below the provider read the step, the film and
 * its address, and change them with actions; outside a provider they get the initial state and a
 * dispatch that does nothing. The address is revoked as soon as another replaces it or the
 * provider unmounts.
 */
import { createContext, type Dispatch, type ReactNode, useContext, useEffect, useReducer } from 'react';
import type { FileHandle } from '@/native/files';

/** The screens of making a short film. */
export type ShortsStep = 'DEFAULT' | 'PREVIEW' | 'FINALISE';

interface ShortsState {
  step: ShortsStep;
  /** The sheet that asks for a film. */
  isOpen: boolean;
  videoFile: FileHandle | null;
  /** Plays the film on this device. */
  videoUrl: string;
  isUploading: boolean;
}

type ShortsAction =
  | { type: 'SET_STEP'; step: ShortsStep; isOpen?: boolean }
  | { type: 'TOGGLE_MODAL' }
  | { type: 'SET_VIDEO'; videoFile: FileHandle; videoUrl: string }
  | { type: 'RESET_STATE' }
  | { type: 'IS_UPLOADING'; isUploading: boolean };

const INITIAL: ShortsState = {
  step: 'DEFAULT',
  isOpen: false,
  videoFile: null,
  videoUrl: '',
  isUploading: false,
};

function shortsReducer(state: ShortsState, { type, ...values }: ShortsAction): ShortsState {
  switch (type) {
    case 'TOGGLE_MODAL':
      return { ...state, isOpen: !state.isOpen };
    case 'RESET_STATE':
      // The upload flag survives the reset, so a film still on its way counts as uploading after
      // the flow starts over.
      return { ...INITIAL, isUploading: state.isUploading };
    default:
      // The remaining actions carry field names of the state and are merged as they are. SET_STEP
      // without an isOpen key leaves the sheet as it was.
      return { ...state, ...values };
  }
}

const StateContext = createContext(INITIAL);
const DispatchContext = createContext<Dispatch<ShortsAction>>(() => {});

export const useShortsState = (): ShortsState => useContext(StateContext);
export const useShortsDispatch = (): Dispatch<ShortsAction> => useContext(DispatchContext);

export function ShortsStateProvider({ children }: { children: ReactNode }) {
  const [state, dispatch] = useReducer(shortsReducer, INITIAL);
  const { videoUrl } = state;
  // All screens play the film: its address ends with the flow.
  useEffect(() => () => URL.revokeObjectURL(videoUrl), [videoUrl]);
  return (
    <DispatchContext value={dispatch}>
      <StateContext value={state}>{children}</StateContext>
    </DispatchContext>
  );
}
