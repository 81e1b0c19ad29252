import {
  autoUpdate,
  type ElementRects,
  FloatingFocusManager,
  FloatingPortal,
  flip,
  hide,
  offset,
  type Side,
  shift,
  size,
  useDismiss,
  useFloating,
  useInteractions,
  useMergeRefs,
  useRole,
} from '@floating-ui/react';
import {
  type ComponentPropsWithRef,
  cloneElement,
  createContext,
  type MouseEvent,
  type ReactNode,
  useContext,
  useEffect,
  useId,
  useLayoutEffect,
  useState,
} from 'react';
import { useHistoryBackClose } from '../shared/hooks';
import { getFocusableElements } from '../shared/keyboard';
import { cx, named } from './classes';
import { CloseIcon } from './icons';
import type { Trigger } from './panels';
import './moreStyles';

interface RootProps {
  open?: boolean;
  defaultOpen?: boolean;
  onOpenChange?: (open: boolean) => void;
  /** An element outside that opens it, for popovers whose code comes with the first press. */
  trigger?: Element;
  children?: ReactNode;
}

function usePopover({ open, defaultOpen = false, onOpenChange, trigger: outside }: RootProps) {
  const [ownOpen, setOwnOpen] = useState(defaultOpen);
  const [trigger, setTrigger] = useState<Element | null>(null);
  const [anchor, setAnchor] = useState<Element | null>(null);
  const setOpen = (next: boolean) => {
    setOwnOpen(next);
    onOpenChange?.(next);
  };
  return {
    contentId: useId(),
    isOpen: open ?? ownOpen,
    setOpen,
    trigger: outside ?? trigger,
    setTrigger,
    anchor,
    setAnchor,
  };
}

const PopoverContext = /* @__PURE__ */ createContext<ReturnType<typeof usePopover> | null>(null);

function usePopoverParts() {
  const popover = useContext(PopoverContext);
  if (!popover) throw new Error('The parts of a Popover must be wrapped in <Popover.Root />');
  return popover;
}

/** Holds the open state of one popover. */
const Root = (props: RootProps) => (
  <PopoverContext value={usePopover(props)}>{props.children}</PopoverContext>
);

/** Its child is the element that the content is placed against, in place of the trigger. */
function Anchor({ children }: { children: Trigger }) {
  const { setAnchor } = usePopoverParts();
  return cloneElement(children, { ref: useMergeRefs([setAnchor, children.props.ref]) });
}

/** Its child opens and closes the popover. */
function TriggerPart({ children }: { children: Trigger }) {
  const { contentId, isOpen, setOpen, setTrigger } = usePopoverParts();
  const { ref, onClick } = children.props as {
    onClick?: (event: MouseEvent) => void;
  } & typeof children.props;
  return cloneElement(children, {
    ref: useMergeRefs([setTrigger, ref]),
    'aria-haspopup': 'dialog',
    'aria-expanded': isOpen,
    'aria-controls': isOpen ? contentId : undefined,
    'data-state': isOpen ? 'open' : 'closed',
    onClick(event: MouseEvent) {
      onClick?.(event);
      setOpen(!isOpen);
    },
  });
}

interface ContentProps extends ComponentPropsWithRef<'div'> {
  side?: Side;
  align?: 'start' | 'center' | 'end';
  /** Distance from the anchor. */
  sideOffset?: number;
  /** Distance that is kept from the edges of the view. */
  collisionPadding?: number;
  hideWhenDetached?: boolean;
}

const Content = (props: ContentProps) => (usePopoverParts().isOpen ? <OpenContent {...props} /> : null);

function OpenContent(props: ContentProps) {
  const {
    side = 'bottom',
    align = 'center',
    sideOffset = 4,
    collisionPadding: padding = 0,
    hideWhenDetached,
    ref,
    className,
    style,
    ...rest
  } = props;
  const { contentId, setOpen, trigger, anchor } = usePopoverParts();
  const { refs, context, floatingStyles, middlewareData } = useFloating({
    open: true,
    onOpenChange: setOpen,
    elements: { reference: trigger },
    placement: align === 'center' ? side : `${side}-${align}`,
    middleware: [
      offset(sideOffset),
      // On a phone neither side may have room: then above or below. What is too tall for its side moves along it.
      flip({ padding, crossAxis: 'alignment', fallbackAxisSideDirection: 'end' }),
      shift({ padding }),
      // For content that scrolls rather than leaves the view, or is as wide as its trigger.
      size({ padding, apply: tellSizes }),
      hide(),
    ],
    whileElementsMounted: autoUpdate,
  });
  useLayoutEffect(() => {
    if (anchor) refs.setPositionReference(anchor);
  }, [anchor, refs]);
  useHistoryBackClose(true, () => setOpen(false));
  const { getFloatingProps } = useInteractions([useDismiss(context), useRole(context)]);
  // What is tall may begin beneath the page's header: the page itself stays where it is.
  useEffect(() => {
    const frame = requestAnimationFrame(() => {
      const box = refs.floating.current;
      if (!box || box.contains(document.activeElement)) return;
      (getFocusableElements(box)[0] ?? box).focus({ preventScroll: true });
    });
    return () => cancelAnimationFrame(frame);
  }, [refs]);
  const isDetached = hideWhenDetached && middlewareData.hide?.referenceHidden;
  return (
    <FloatingPortal>
      <FloatingFocusManager context={context} modal={false} initialFocus={-1}>
        <div
          {...getFloatingProps({ 'aria-label': nameOf(trigger), ...rest })}
          id={contentId}
          ref={useMergeRefs([refs.setFloating, ref])}
          className={cx('ds-popover__content', className)}
          style={{ ...floatingStyles, visibility: isDetached ? 'hidden' : undefined, ...style }}
        />
      </FloatingFocusManager>
    </FloatingPortal>
  );
}

/** Unless it has a name of its own, a popover goes by that of its trigger. */
const nameOf = (trigger: Element | null) =>
  trigger?.getAttribute('aria-label') || trigger?.textContent || undefined;

function tellSizes({ availableHeight, rects, elements: { floating } }: SizeState): void {
  floating.style.setProperty('--available-height', `${Math.round(availableHeight)}px`);
  floating.style.setProperty('--trigger-width', `${rects.reference.width}px`);
}

interface SizeState {
  availableHeight: number;
  rects: ElementRects;
  elements: { floating: HTMLElement };
}

const Close = ({ className, onClick, ...rest }: Omit<ComponentPropsWithRef<'button'>, 'children'>) => {
  const { setOpen } = usePopoverParts();
  return (
    <button
      type="button"
      className={cx('ds-popover__close', className)}
      onClick={(event) => {
        onClick?.(event);
        setOpen(false);
      }}
      {...rest}
    >
      <CloseIcon />
    </button>
  );
};

export const Popover = /* @__PURE__ */ Object.freeze({
  Root: named('Popover.Root', Root),
  Anchor: named('Popover.Anchor', Anchor),
  Trigger: named('Popover.Trigger', TriggerPart),
  Content: named('Popover.Content', Content),
  Close: named('Popover.Close', Close),
});
