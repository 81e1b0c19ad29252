import {
  FloatingFocusManager,
  FloatingOverlay,
  FloatingPortal,
  useDismiss,
  useFloating,
  useInteractions,
  useTransitionStatus,
} from '@floating-ui/react';
import {
  createContext,
  type HTMLAttributes,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import styled from 'styled-components';
import { reach } from '@/core/registry';
import { ModalCounter } from '@/design/legacy/openDialogs';
import { useHeldPage } from '../bodyScroll';
import { useHistoryBackClose } from '../hooks';

interface ModalContainerProps extends HTMLAttributes<HTMLDivElement> {
  render: (closeModal: () => void) => ReactNode;
  /** The modal is asked to close: by its content, by Escape, by a press beside it or by Back. */
  onClose?: () => void;
  /** Escape and Back lead here instead, while the content shows something above the rest of it. */
  onEscape?: () => void;
  /** It has faded; its owner then takes it away. */
  onAfterClose?: () => void;
  /** For the ground around the box. */
  ground?: HTMLAttributes<HTMLDivElement> & { 'data-testid'?: string };
}

const FADE_OUT = 300;

/** A form in which somebody has changed something since it opened. */
export const FILLED_IN = '[role="dialog"]:not([inert]) form[data-filled-in]';

const TitleId = createContext<string | undefined>(undefined);

/** For the heading that names the modal, unless `aria-label` does. One that fades may still have its own. */
export const useModalTitleId = () => useContext(TitleId);

/** The shell of the dialogs that configure something. Open from the start; further attributes name its box. */
export function ModalContainer(props: ModalContainerProps) {
  const { render, onClose, onEscape, onAfterClose, ground, ...attributes } = props;
  const [isOpen, setIsOpen] = useState(true);
  const overlay = useRef<HTMLDivElement>(null);
  const titleId = useId();
  const closeModal = () => {
    setIsOpen(false);
    onClose?.();
  };
  const { refs, context } = useFloating({ open: isOpen, onOpenChange: closeModal });
  const { isMounted, status } = useTransitionStatus(context, { duration: FADE_OUT });
  const { getFloatingProps } = useInteractions([
    useDismiss(context, {
      escapeKey: false,
      // One that misses the form by a little must not cost what was filled in.
      outsidePress: ({ target }) => target === overlay.current && !isFilledIn(),
    }),
  ]);
  const isFilledIn = () => Boolean(refs.floating.current?.querySelector(FILLED_IN));
  const leave = () => {
    if (onEscape) onEscape();
    else if (isFilledIn()) void reach('NavigationMgr').confirmChangeDiscard(closeModal);
    else closeModal();
  };
  useHistoryBackClose(isOpen, leave);
  const reportEnd = useEffectEvent(() => onAfterClose?.());
  useLayoutEffect(() => (isMounted ? countModal() : undefined), [isMounted]);
  useHeldPage(isMounted);
  useEffect(() => {
    if (!isMounted) reportEnd();
  }, [isMounted]);
  if (!isMounted) return null;

  const closeByKey = (event: KeyboardEvent<HTMLElement>) => {
    if (event.key !== 'Escape' || event.currentTarget.querySelector(OPEN_PARTS)) return;
    event.stopPropagation();
    leave();
  };
  return (
    <FloatingPortal>
      <ModalOverlay ref={overlay} data-status={status} {...ground}>
        <FloatingFocusManager context={context}>
          <ModalBox
            role="dialog"
            aria-modal="true"
            aria-labelledby={attributes['aria-label'] ? undefined : titleId}
            // What fades takes no more presses.
            inert={!isOpen}
            {...attributes}
            {...getFloatingProps({ onKeyDown: closeByKey, onClick: keepFocus })}
            ref={refs.setFloating}
          >
            <TitleId value={titleId}>{render(closeModal)}</TitleId>
          </ModalBox>
        </FloatingFocusManager>
      </ModalOverlay>
    </FloatingPortal>
  );
}

/** An open menu or hint takes Escape for itself. */
const OPEN_PARTS = '[role="combobox"][aria-expanded="true"], [data-state="open"]';

/** A pressed button may go with what it deletes. The keys still belong to the dialog then. */
function keepFocus({ currentTarget }: MouseEvent<HTMLElement>): void {
  requestAnimationFrame(() => {
    if (document.activeElement === document.body) currentTarget.focus({ preventScroll: true });
  });
}

/** Who opens an older dialog may ask what is open already. */
function countModal(): () => void {
  ModalCounter.registerModal();
  return () => ModalCounter.unregisterModal();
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
