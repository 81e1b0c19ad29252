import {
  FloatingFocusManager,
  FloatingOverlay,
  FloatingPortal,
  useDismiss,
  useFloating,
  useInteractions,
} from '@floating-ui/react';
import type { HTMLAttributes, ReactNode } from 'react';
import styled from 'styled-components';
import { useHeldPage } from '../bodyScroll';
import { useHistoryBackClose } from '../hooks';
import { colors } from '../theme/colors';

interface SharedModalProps extends Omit<HTMLAttributes<HTMLDivElement>, 'content'> {
  isShown: boolean;
  /** Called by `close`, by Escape, by a press beside the content and by the back button of a phone. */
  onClose: () => void;
  content: (close: () => void) => ReactNode;
  /** For the ground around the box. */
  ground?: HTMLAttributes<HTMLDivElement> & { 'data-testid'?: string };
}

/** Dims the page and centres the content over it; further attributes (role, labels) go to the content's box. */
export function SharedModal({ isShown, onClose, content, ground, ...attributes }: SharedModalProps) {
  useHeldPage(isShown);
  const { refs, context } = useFloating({ open: isShown, onOpenChange: (open) => !open && onClose() });
  const { getFloatingProps } = useInteractions([useDismiss(context, { outsidePressEvent: 'click' })]);
  useHistoryBackClose(isShown, onClose);
  if (!isShown) return null;
  return (
    <FloatingPortal>
      <ModalOverlay {...ground}>
        <FloatingFocusManager context={context}>
          <ModalBox
            ref={refs.setFloating}
            role="dialog"
            aria-modal="true"
            {...attributes}
            {...getFloatingProps()}
          >
            {content(onClose)}
          </ModalBox>
        </FloatingFocusManager>
      </ModalOverlay>
    </FloatingPortal>
  );
}

const ModalOverlay = styled(FloatingOverlay)`
  display: flex;
  background: ${colors.overlay};
  animation: shared-modal-in 200ms ease-out;

  @keyframes shared-modal-in {
    from {
      opacity: 0;
    }
  }

  @media (prefers-reduced-motion: reduce) {
    animation: none;
  }
`;

const ModalBox = styled.div`
  max-width: 100%;
  /* Centred like this, the top of a tall box stays within reach. */
  margin: auto;
  outline: none;
`;
