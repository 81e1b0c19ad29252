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
  type ElementType,
  type HTMLAttributes,
  type KeyboardEvent as ReactKeyboardEvent,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react';
import { reach } from '@/core/registry';
import { isComposing } from '@/core/ui/composing';
import { keepPlace } from '@/core/ui/keepPlace';
import { ModalCounter } from '@/design/legacy/openDialogs';
import { useHeldPage } from './bodyScroll';
import { useHistoryBackClose } from './hooks';

/** The ground around the box of a dialog. */
export type GroundAttributes = HTMLAttributes<HTMLDivElement> & { 'data-testid'?: string };

interface DialogLayerProps extends HTMLAttributes<HTMLDivElement> {
  isOpen: boolean;
  /** Asked for by Escape, by a press beside the box and by Back; the caller then takes back `isOpen`. */
  onClose: () => void;
  /** Escape and Back lead here instead, while the content shows something above the rest of it. */
  onEscape?: () => void;
  /** It has faded. Only for one that is open from the start. */
  onAfterClose?: () => void;
  closesOnPress?: boolean;
  /** How long (ms) it stays after closing; `data-status` on both elements tells styles how far it is. */
  fadeTime?: number;
  ground?: GroundAttributes;
  /** How both elements look, unless classes say so. */
  Ground?: ElementType;
  Box?: ElementType;
}

/** A form in which somebody has changed something since it opened. */
export const FILLED_IN = '[role="dialog"]:not([inert]) form[data-filled-in]';

/** An open menu or hint takes Escape for itself. */
const OPEN_PARTS = '[role="combobox"][aria-expanded="true"], [data-state="open"]';

/**
 * What all dialogs of components have in common: the page beneath stands still, the keyboard stays in the box and
 * finds its place again afterwards. Further attributes (names, classes) go to the box.
 */
export function DialogLayer(props: DialogLayerProps) {
  const { isOpen, onClose, onEscape, onAfterClose, closesOnPress = true, fadeTime = 0, ...others } = props;
  const { ground, Ground = FloatingOverlay, Box = 'div', children, ...attributes } = others;
  const overlay = useRef<HTMLDivElement>(null);
  const { refs, context } = useFloating({ open: isOpen, onOpenChange: onClose });
  const { isMounted: isFading, status } = useTransitionStatus(context, { duration: fadeTime });
  const isMounted = isOpen || (fadeTime > 0 && isFading);
  const isFilledIn = () => Boolean(refs.floating.current?.querySelector(FILLED_IN));
  const { getFloatingProps } = useInteractions([
    useDismiss(context, {
      escapeKey: false,
      // What goes at once would leave the rest of the press to the page.
      outsidePressEvent: 'click',
      // One that misses a form by a little must not cost what was filled in.
      outsidePress: ({ target }) => closesOnPress && target === overlay.current && !isFilledIn(),
    }),
  ]);
  const leave = () => {
    if (onEscape) onEscape();
    else if (isFilledIn()) void reach('NavigationMgr').confirmChangeDiscard(onClose);
    else onClose();
  };
  useHistoryBackClose(isOpen, leave, 'window');
  useLayoutEffect(() => (isMounted ? keepPlace() : undefined), [isMounted]);
  useLayoutEffect(() => (isMounted ? countModal() : undefined), [isMounted]);
  useHeldPage(isMounted);
  const reportEnd = useEffectEvent(() => onAfterClose?.());
  useEffect(() => {
    if (!isMounted) reportEnd();
  }, [isMounted]);
  const isToLeave = (event: KeyboardEvent) =>
    event.key === 'Escape' && !isComposing(event) && !refs.floating.current?.querySelector(OPEN_PARTS);
  const closeByStrayKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.target === document.body && isOnTop(refs.floating.current) && isToLeave(event)) leave();
  });
  useEffect(() => {
    if (!isOpen) return;
    // What had the focus may have gone meanwhile.
    document.addEventListener('keydown', closeByStrayKey);
    return () => document.removeEventListener('keydown', closeByStrayKey);
  }, [isOpen]);
  if (!isMounted) return null;

  const closeByKey = (event: ReactKeyboardEvent) => {
    if (!isToLeave(event.nativeEvent)) return;
    event.stopPropagation();
    leave();
  };
  /** A pressed button may go with what it deletes. The keys still belong to the dialog then. */
  const keepFocus = () =>
    requestAnimationFrame(() => {
      if (document.activeElement === document.body) refs.floating.current?.focus({ preventScroll: true });
    });
  return (
    <FloatingPortal>
      <Ground ref={overlay} data-status={status} onClickCapture={keepFocus} {...ground}>
        <FloatingFocusManager context={context}>
          <Box
            role="dialog"
            aria-modal="true"
            data-status={status}
            // What fades takes no more presses.
            inert={!isOpen}
            {...getFloatingProps({ ...attributes, onKeyDown: closeByKey })}
            ref={refs.setFloating}
          >
            {children}
          </Box>
        </FloatingFocusManager>
      </Ground>
    </FloatingPortal>
  );
}

const isOnTop = (box: HTMLElement | null) =>
  [...document.querySelectorAll('[aria-modal="true"]')].at(-1) === box;

/** Who opens an older dialog may ask what is open already. */
function countModal(): () => void {
  ModalCounter.registerModal();
  return () => ModalCounter.unregisterModal();
}
