import { FloatingOverlay } from '@floating-ui/react';
import { createContext, type HTMLAttributes, type ReactNode, useContext, useId, useState } from 'react';
import styled from 'styled-components';
import { DialogLayer, type GroundAttributes } from '../DialogLayer';

interface ModalContainerProps extends HTMLAttributes<HTMLDivElement> {
  render: (closeModal: () => void) => ReactNode;
  /** The modal is asked to close: by its content, by Escape, by a press beside it or by Back. */
  onClose?: () => void;
  /** Escape and Back lead here instead, while the content shows something above the rest of it. */
  onEscape?: () => void;
  /** It has faded; its owner then takes it away. */
  onAfterClose?: () => void;
  ground?: GroundAttributes;
}

const FADE_OUT = 300;

const TitleId = createContext<string | undefined>(undefined);

/** For the heading that names the modal, unless `aria-label` does. One that fades may still have its own. */
export const useModalTitleId = () => useContext(TitleId);

/** The shell of the dialogs that configure something. Open from the start; further attributes name its box. */
export function ModalContainer({ render, onClose, ...props }: ModalContainerProps) {
  const [isOpen, setIsOpen] = useState(true);
  const titleId = useId();
  const closeModal = () => {
    setIsOpen(false);
    onClose?.();
  };
  return (
    <DialogLayer
      isOpen={isOpen}
      onClose={closeModal}
      fadeTime={FADE_OUT}
      Ground={ModalOverlay}
      Box={ModalBox}
      aria-labelledby={props['aria-label'] ? undefined : titleId}
      {...props}
    >
      <TitleId value={titleId}>{render(closeModal)}</TitleId>
    </DialogLayer>
  );
}

const ModalOverlay = styled(FloatingOverlay)`
  display: flex;
  align-items: flex-start;
  box-sizing: border-box;
  padding: 50px 16px;
  background: rgb(0 0 0 / 25%);
  opacity: 0;
  transition: opacity ${FADE_OUT}ms;

  &[data-status='open'] {
    opacity: 1;
  }

  @media (prefers-reduced-motion: reduce) {
    transition: none;
  }
`;

const ModalBox = styled.div`
  max-width: 100%;
  margin: 0 auto;
  outline: none;
`;
