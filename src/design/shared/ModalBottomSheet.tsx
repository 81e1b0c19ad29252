import type { AriaAttributes, ReactNode } from 'react';
import { cx } from '@/design/system/classes';
import { DialogLayer } from './DialogLayer';
import './ModalBottomSheet.css';

interface ModalBottomSheetProps extends Pick<AriaAttributes, 'aria-labelledby' | 'aria-describedby'> {
  isOpen: boolean;
  /** Asked for by Escape and by a press beside the sheet; the caller closes it. */
  onClose: () => void;
  zIndex?: number;
  className?: string;
  'data-testid'?: string;
  children?: ReactNode;
}

const LEAVING_TIME = 200;

/** Rises from the bottom of the screen. */
export function ModalBottomSheet({ zIndex = 999, className, ...props }: ModalBottomSheetProps) {
  return (
    <DialogLayer
      {...props}
      fadeTime={LEAVING_TIME}
      ground={{ className: 'ds-modal-bottom-sheet__overlay', style: { zIndex } }}
      className={cx('ds-modal-bottom-sheet', className)}
    />
  );
}
