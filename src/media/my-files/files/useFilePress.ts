import type { MouseEvent } from 'react';
import type { MediaEntry } from '../../values';
import { canPreview } from '../details/FilePreview';
import type { ModalState } from '../state/viewState';

/** What a tile or row does with its file. None of it changes while the list scrolls. */
export interface FilePressProps {
  medium: MediaEntry;
  setModalState: ModalState['setModalState'];
  toggleFileSelection: (medium: MediaEntry) => void;
  undoToggle: () => void;
}

/** One press selects a file, two show it and leave the selection as it was. */
export function useFilePress({ medium, setModalState, toggleFileSelection, undoToggle }: FilePressProps) {
  const preview = canPreview(medium)
    ? () => setModalState({ modalType: 'preview', selectedMedium: medium })
    : undefined;
  const onClick = ({ detail }: MouseEvent) => {
    const isSecond = detail > 0 && detail % 2 === 0;
    if (isSecond) undoToggle();
    else toggleFileSelection(medium);
  };
  const onDoubleClick = ({ target }: MouseEvent) => {
    if (!(target as Element).closest('button, input')) preview?.();
  };
  return {
    press: { onClick, onDoubleClick },
    menu: {
      mediumUrl: medium.original.url,
      onFilePreviewClick: preview,
      onVideoInsightsClick: () => setModalState({ modalType: 'insights', selectedMedium: medium }),
    },
  };
}
