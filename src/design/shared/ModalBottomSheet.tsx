import {
  FloatingFocusManager,
  FloatingOverlay,
  FloatingPortal,
  useDismiss,
  useFloating,
  useInteractions,
  useTransitionStatus,
} from '@floating-ui/react';
import type { AriaAttributes, ReactNode } from 'react';
import { cx } from '@/design/system/classes';
import { useHeldPage } from './bodyScroll';
import { useHistoryBackClose } from './hooks';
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

/** Holds the page and rises from the bottom of the screen. */
export function ModalBottomSheet({
  isOpen,
  onClose,
  zIndex = 999,
  className,
  children,
  ...attributes
}: ModalBottomSheetProps) {
  const { refs, context } = useFloating({ open: isOpen, onOpenChange: (open) => !open && onClose() });
  useHistoryBackClose(isOpen, onClose);
  const { isMounted, status } = useTransitionStatus(context, { duration: LEAVING_TIME });
  useHeldPage(isMounted);
  const { getFloatingProps } = useInteractions([useDismiss(context)]);
  if (!isMounted) return null;
  return (
    <FloatingPortal>
      <div className="relative">
        <FloatingOverlay className="ds-modal-bottom-sheet__overlay" data-status={status} style={{ zIndex }} />
        <FloatingFocusManager context={context}>
          <div
            ref={refs.setFloating}
            className={cx('ds-modal-bottom-sheet', className)}
            style={{ position: 'fixed', zIndex: zIndex + 1 }}
            data-status={status}
            role="dialog"
            aria-modal="true"
            {...attributes}
            {...getFloatingProps()}
          >
            {children}
          </div>
        </FloatingFocusManager>
      </div>
    </FloatingPortal>
  );
}
