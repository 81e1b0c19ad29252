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
import { cloneElement, isValidElement, type ReactElement, type ReactNode, type Ref, useState } from 'react';
import { cx, named } from './classes';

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

/** A short text that shows while the pointer or the keyboard focus is on its trigger. */
export const Tooltip = named('Tooltip', ({ className, ...props }: TooltipProps) => (
  <Panel className={cx('ds-tooltip', className)} openOnFocus {...props} />
));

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

function Panel(props: FlyoutProps) {
  const { content, children, placement = 'top', strategy, tabIndex = 0, className, padding, delay } = props;
  const { onClicking = false, openOnFocus = false } = props;
  const [isOpen, setIsOpen] = useState(false);
  const { refs, context, floatingStyles } = useFloating({
    open: isOpen,
    onOpenChange: setIsOpen,
    placement,
    strategy,
    middleware: [
      offset(8),
      // On a phone neither side may have room: then above or below.
      flip({ padding: 8, crossAxis: false, fallbackAxisSideDirection: 'end' }),
      shift({ padding: 8 }),
    ],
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
  const { isMounted, styles } = useTransitionStyles(context, {
    duration: 100,
    common: { transitionTimingFunction: 'cubic-bezier(0, 0, 0.2, 1)' },
  });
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
