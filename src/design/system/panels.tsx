import {
  autoUpdate,
  FloatingPortal,
  flip,
  offset,
  type Placement,
  type Strategy,
  safePolygon,
  shift,
  useClick,
  useDismiss,
  useFloating,
  useFocus,
  useHover,
  useInteractions,
  useMergeRefs,
  useRole,
  useTransitionStyles,
} from '@floating-ui/react';
import {
  cloneElement,
  type HTMLAttributes,
  isValidElement,
  type ReactElement,
  type ReactNode,
  type Ref,
  useState,
} from 'react';
import { cx, named } from './classes';
import './moreStyles';

/** The element that a caller gives as the trigger of a layer, with whatever props it has. */
export type Trigger = ReactElement<Record<string, unknown> & { ref?: Ref<Element> }>;

export interface TooltipProps {
  content: ReactNode;
  /** One element, the trigger. */
  children?: ReactNode;
  placement?: Placement;
  /** How long (ms) the pointer has to rest on the trigger. */
  delay?: number;
  className?: string;
}

export interface FlyoutProps extends TooltipProps {
  /** Opens by a press instead of by pointing. */
  onClicking?: boolean;
  openOnFocus?: boolean;
  padding?: string | number;
  strategy?: Strategy;
  tabIndex?: number;
}

/** A panel beside its trigger. */
export const Flyout = named('Flyout', ({ className, ...props }: FlyoutProps) => (
  <Panel className={cx('ds-flyout', className)} {...props} />
));

const BESIDE_TRIGGER = [
  offset(8),
  // On a phone neither side may have room: then above or below.
  flip({ padding: 8, crossAxis: false, fallbackAxisSideDirection: 'end' }),
  shift({ padding: 8 }),
];

const FADE = { duration: 100, common: { transitionTimingFunction: 'cubic-bezier(0, 0, 0.2, 1)' } };

interface TooltipPanelProps extends Omit<HTMLAttributes<HTMLElement>, 'content'> {
  content: ReactNode;
  placement?: Placement;
  anchor: Element;
  isOpen: boolean;
}

/** The panel of a `Tooltip`, which opens and closes it. */
export function TooltipPanel(props: TooltipPanelProps) {
  const { anchor, isOpen, content, placement = 'top', ...attributes } = props;
  const { refs, context, floatingStyles } = useFloating({
    open: isOpen,
    placement,
    elements: { reference: anchor },
    middleware: BESIDE_TRIGGER,
    whileElementsMounted: autoUpdate,
  });
  const { isMounted, styles } = useTransitionStyles(context, FADE);
  if (!isMounted) return null;
  return (
    <FloatingPortal>
      <div role="tooltip" ref={refs.setFloating} style={{ ...floatingStyles, ...styles }} {...attributes}>
        {content}
      </div>
    </FloatingPortal>
  );
}

function Panel(props: FlyoutProps) {
  const { content, children, placement = 'top', strategy, tabIndex = 0, className, padding, delay } = props;
  const { onClicking = false, openOnFocus = false } = props;
  const [isOpen, setIsOpen] = useState(false);
  const { refs, context, floatingStyles } = useFloating({
    open: isOpen,
    onOpenChange: setIsOpen,
    placement,
    strategy,
    middleware: BESIDE_TRIGGER,
    whileElementsMounted: autoUpdate,
  });
  const { getReferenceProps, getFloatingProps } = useInteractions([
    useHover(context, { enabled: !onClicking, delay: { open: delay }, handleClose: safePolygon() }),
    useFocus(context, { enabled: openOnFocus }),
    useClick(context, { enabled: onClicking }),
    // What merely shows on hover leaves Escape to the dialog around it as well.
    useDismiss(context, { bubbles: { escapeKey: !onClicking } }),
    useRole(context, { role: 'tooltip' }),
  ]);
  const { isMounted, styles } = useTransitionStyles(context, FADE);
  const trigger = isValidElement(children) ? (children as Trigger) : null;
  const triggerRef = useMergeRefs([refs.setReference, trigger?.props.ref]);

  return (
    <>
      {trigger &&
        cloneElement(
          trigger,
          getReferenceProps({
            ...trigger.props,
            ref: triggerRef,
            tabIndex,
            'data-state': isOpen ? 'open' : 'closed',
          } as React.HTMLProps<Element>),
        )}
      {isMounted && (
        <FloatingPortal>
          <div
            ref={refs.setFloating}
            className={className}
            style={{ ...floatingStyles, ...styles, padding }}
            {...getFloatingProps()}
          >
            {content}
          </div>
        </FloatingPortal>
      )}
    </>
  );
}
