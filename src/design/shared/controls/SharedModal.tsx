import { FloatingOverlay } from '@floating-ui/react';
import type { HTMLAttributes, ReactNode } from 'react';
import styled from 'styled-components';
import { DialogLayer, type GroundAttributes } from '../DialogLayer';
import { colors } from '../theme/colors';

interface SharedModalProps extends Omit<HTMLAttributes<HTMLDivElement>, 'content'> {
  isShown: boolean;
  /** Called by `close`, by Escape, by a press beside the content and by the back button of a phone. */
  onClose: () => void;
  content: (close: () => void) => ReactNode;
  ground?: GroundAttributes;
}

/** Dims the page and centres the content over it; further attributes (role, labels) go to the content's box. */
export function SharedModal({ isShown, onClose, content, ...props }: SharedModalProps) {
  return (
    <DialogLayer isOpen={isShown} onClose={onClose} Ground={ModalOverlay} Box={ModalBox} {...props}>
      {isShown && content(onClose)}
    </DialogLayer>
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
