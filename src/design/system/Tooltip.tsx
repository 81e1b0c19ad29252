import {
  cloneElement,
  type FocusEvent,
  isValidElement,
  type MouseEvent,
  type PointerEvent,
  type SyntheticEvent,
  useEffect,
  useId,
  useRef,
  useState,
} from 'react';
import { onDemand } from '@/core/react/onDemand';
import { cx, named } from './classes';
import type { TooltipProps, Trigger } from './panels';

/** Placing a panel takes a library that no page needs before somebody points at something. */
const TooltipPanel = onDemand(async () => (await import('./panels')).TooltipPanel);

/** The way from the trigger to its tooltip, which may be read and selected. */
const WAY = 100;

/** A short text that shows while the pointer or the keyboard focus is on its trigger. */
export const Tooltip = named('Tooltip', ({ children, delay = 0, className, ...props }: TooltipProps) => {
  const id = useId();
  const [anchor, setAnchor] = useState<Element>();
  const [isOpen, setIsOpen] = useState(false);
  const timer = useRef<number>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  useEffect(() => {
    if (!isOpen) return;
    const closeByKey = ({ key }: KeyboardEvent) => key === 'Escape' && setIsOpen(false);
    const closeByPress = ({ target }: Event) => {
      const layers = [anchor, document.getElementById(id)];
      if (!layers.some((layer) => layer?.contains(target as Node))) setIsOpen(false);
    };
    document.addEventListener('keydown', closeByKey);
    document.addEventListener('pointerdown', closeByPress);
    return () => {
      document.removeEventListener('keydown', closeByKey);
      document.removeEventListener('pointerdown', closeByPress);
    };
  }, [isOpen, anchor, id]);
  if (!isValidElement(children)) return null;

  const trigger = children as Trigger;
  const turn = (open: boolean, wait: number) => {
    clearTimeout(timer.current);
    timer.current = window.setTimeout(() => setIsOpen(open), wait);
  };
  const open = ({ currentTarget }: SyntheticEvent, wait: number) => {
    setAnchor(currentTarget);
    turn(true, wait);
  };
  /** The trigger may listen itself. */
  const on = <Event extends SyntheticEvent>(name: string, listener: (event: Event) => void) => ({
    [name]: (event: Event) => {
      (trigger.props[name] as typeof listener | undefined)?.(event);
      listener(event);
    },
  });
  return (
    <>
      {cloneElement(trigger, {
        ...on('onPointerEnter', (event: PointerEvent) => open(event, delay)),
        ...on('onPointerLeave', () => turn(false, WAY)),
        ...on('onFocus', (event: FocusEvent) => event.target.matches(':focus-visible') && open(event, 0)),
        ...on('onBlur', () => turn(false, 0)),
        // A lifted finger has left the trigger. A tap that does nothing else asks for the text.
        ...on('onClick', (event: MouseEvent<Element>) => {
          if (!trigger.props.onClick && !(event.target as Element).closest('a[href]')) open(event, 0);
        }),
        tabIndex: 0,
        'data-state': isOpen ? 'open' : 'closed',
        'aria-describedby': isOpen ? id : trigger.props['aria-describedby'],
      })}
      {anchor && (
        <TooltipPanel
          {...{ id, anchor, isOpen, ...props }}
          className={cx('ds-tooltip', className)}
          onPointerEnter={() => turn(true, 0)}
          onPointerLeave={() => turn(false, WAY)}
        />
      )}
    </>
  );
});
