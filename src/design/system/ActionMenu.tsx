/*
 * Builds a dropdown menu from parts that share their state through two contexts. `ActionMenu`
 * provides the open state, an id and a ref that the trigger fills with its element. The content
 * mounts `OpenMenu` only while the menu is open, so placement, dismissal and arrow keys cost
 * nothing until then. `OpenMenu` in turn gives its items the active index and a way to close, and
 * each item registers itself in the list that the arrow keys walk through.
 */
import {
  autoUpdate,
  FloatingFocusManager,
  FloatingList,
  FloatingPortal,
  flip,
  offset,
  type Placement,
  shift,
  useDismiss,
  useFloating,
  useInteractions,
  useListItem,
  useListNavigation,
  useMergeRefs,
  useRole,
} from '@floating-ui/react';
import {
  type ComponentPropsWithRef,
  type Context,
  type CSSProperties,
  cloneElement,
  createContext,
  type HTMLProps,
  isValidElement,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type Ref,
  type RefObject,
  useContext,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useHistoryBackClose } from '../shared/hooks';
import { cx, named } from './classes';
import type { Trigger } from './panels';
import './moreStyles';

export interface ActionMenuProps {
  children?: ReactNode;
  placement?: Placement;
  /** With `open` the caller holds the state and hears every wish to change it. */
  open?: boolean;
  onOpenChange?: (open: boolean) => void;
}

interface Menu extends Required<Pick<ActionMenuProps, 'placement'>> {
  trigger: RefObject<Element | null>;
  id: string;
  isOpen: boolean;
  setOpen: (isOpen: boolean) => void;
  isControlled: boolean;
}

/**
 * The annotation lets a bundler drop the call when nothing uses the menu. The null default is what
 * tells `useMenuContext` that a provider is missing.
 */
const MenuContext = /* @__PURE__ */ createContext<Menu | null>(null);

/**
 * Serves both contexts: parts of the menu look for the outer one, items for the one inside the
 * open content. An item outside the content therefore throws too.
 */
function useMenuContext<Value>(context: Context<Value | null>): Value {
  const menu = useContext(context);
  if (!menu) throw new Error('ActionMenu components must be wrapped in <ActionMenu />');
  return menu;
}

/** A menu of actions. Holds its open state unless the caller does. */
export const ActionMenu = named('ActionMenu', (props: ActionMenuProps) => {
  const { children, placement = 'bottom-start', open, onOpenChange } = props;
  const [ownOpen, setOwnOpen] = useState(false);
  // A ref rather than state: filling it causes no render, and it is read only once the menu is
  // open, on placement and on leaving by Tab.
  const trigger = useRef<Element>(null);
  const menu = {
    trigger,
    id: useId(),
    placement,
    isOpen: open ?? ownOpen,
    setOpen: onOpenChange ?? setOwnOpen,
    isControlled: open !== undefined,
  };
  return <MenuContext value={menu}>{children}</MenuContext>;
});

interface ActionMenuTriggerProps extends Omit<HTMLProps<Element>, 'ref'> {
  ref?: Ref<Element>;
}

/** Its child opens the menu. Long lists have one in each row: until then it does next to nothing. */
export const ActionMenuTrigger = named(
  'ActionMenuTrigger',
  ({ children, ref, ...rest }: ActionMenuTriggerProps) => {
    const { trigger, id, isOpen, setOpen, isControlled } = useMenuContext(MenuContext);
    const child = isValidElement(children) ? (children as Trigger) : null;
    // Three parties may want the element: the menu for placement, the user of this component, and
    // the child itself. The hook has to run before the early return below, or the order of hooks
    // would change with the child.
    const mergedRef = useMergeRefs([trigger, ref, child?.props.ref]);
    if (!child) return null;
    // On a clash the child's own props win over those given to the trigger. An `id` among them
    // also replaces the generated one, while the state attributes and handlers further down are
    // set last and cannot be overridden.
    const props = { ...rest, ...child.props } as HTMLProps<Element>;
    return cloneElement(child, {
      id: `${id}-trigger`,
      ...props,
      ref: mergedRef,
      tabIndex: 0,
      'data-state': isOpen ? 'open' : 'closed',
      'aria-haspopup': 'menu',
      'aria-expanded': isOpen,
      'aria-controls': isOpen ? id : undefined,
      onClick(event: MouseEvent<Element>) {
        props.onClick?.(event);
        // The caller's handler has just run. In a controlled menu it is the one to act on the
        // click, and a second change from here could undo its toggle. The arrow keys below call
        // `setOpen` in both modes.
        if (!isControlled) setOpen(!isOpen);
      },
      onKeyDown(event: KeyboardEvent<Element>) {
        props.onKeyDown?.(event);
        // Only a closed menu is opened from here; once open, the keys belong to the list
        // navigation. Preventing the default keeps the page from scrolling under the opening menu.
        if (isOpen || !['ArrowDown', 'ArrowUp'].includes(event.key)) return;
        event.preventDefault();
        setOpen(true);
      },
    });
  },
);

export interface ActionMenuContentProps {
  children?: ReactNode;
  className?: string;
  style?: CSSProperties;
}

/**
 * Closing unmounts `OpenMenu`, so the active index and the list of items start afresh with the
 * next opening.
 */
export const ActionMenuContent = named('ActionMenuContent', (props: ActionMenuContentProps) =>
  useMenuContext(MenuContext).isOpen ? <OpenMenu {...props} /> : null,
);

interface Navigation extends Pick<ReturnType<typeof useInteractions>, 'getItemProps'> {
  activeIndex: number | null;
  close: () => void;
}

const NavigationContext = /* @__PURE__ */ createContext<Navigation | null>(null);

function OpenMenu({ children, className, style }: ActionMenuContentProps) {
  const { trigger, id, placement, setOpen } = useMenuContext(MenuContext);
  const [activeIndex, setActiveIndex] = useState<number | null>(null);
  const items = useRef<(HTMLElement | null)[]>([]);
  const { refs, context, floatingStyles } = useFloating({
    open: true,
    onOpenChange: setOpen,
    placement,
    middleware: [offset({ mainAxis: 8, alignmentAxis: 0 }), flip(), shift()],
    whileElementsMounted: autoUpdate,
  });
  // The trigger was rendered elsewhere and is known only through the ref. A layout effect hands it
  // over before the browser paints, so the menu is not first seen in the wrong place.
  useLayoutEffect(() => refs.setReference(trigger.current), [refs, trigger]);
  // Always `true`, since this component exists only while the menu is open.
  useHistoryBackClose(true, () => setOpen(false));
  const { getFloatingProps, getItemProps } = useInteractions([
    useDismiss(context),
    useRole(context, { role: 'menu' }),
    useListNavigation(context, {
      listRef: items,
      activeIndex,
      onNavigate: setActiveIndex,
      loop: true,
      focusItemOnOpen: true,
    }),
  ]);

  /** Tab leaves from the trigger, since the menu itself stands at the end of the document. */
  const leaveByTab = (event: KeyboardEvent) => {
    if (event.key !== 'Tab') return;
    // Going forwards, the browser's own Tab step then starts from the trigger and lands on what
    // follows it. Going backwards that step is suppressed, and the focus rests on the trigger. The
    // focus has to move before the menu closes and its focused item disappears.
    if (event.shiftKey) event.preventDefault();
    (trigger.current as HTMLElement | null)?.focus();
    setOpen(false);
  };
  return (
    <FloatingPortal preserveTabOrder={false}>
      <FloatingFocusManager context={context} modal={false}>
        <div
          {...getFloatingProps({ onKeyDown: leaveByTab })}
          id={id}
          ref={refs.setFloating}
          className={cx('ds-action-menu', className)}
          style={{ ...floatingStyles, width: 'max-content', ...style }}
        >
          <NavigationContext value={{ getItemProps, activeIndex, close: () => setOpen(false) }}>
            <FloatingList elementsRef={items}>{children}</FloatingList>
          </NavigationContext>
        </div>
      </FloatingFocusManager>
    </FloatingPortal>
  );
}

interface ItemLook {
  icon?: ReactNode;
  variant?: 'default' | 'critical';
  description?: ReactNode;
}

export interface ActionMenuItemProps extends ComponentPropsWithRef<'button'>, ItemLook {}

export const ActionMenuItem = named('ActionMenuItem', (props: ActionMenuItemProps) => {
  const { icon, variant = 'default', description, className, children, ...rest } = props;
  // The caller's props are spread after `type`, so they may replace it; the class names are joined
  // instead.
  const itemProps = useMenuItem(rest);
  return (
    <button
      type="button"
      {...itemProps}
      className={cx(
        'ds-action-menu__item',
        `ds-action-menu__item--${variant}`,
        'ds-action-menu__basic-item',
        `ds-action-menu__basic-item--${variant}`,
        className,
      )}
    >
      <ActionMenuItemIcon icon={icon} variant={variant} />
      <ActionMenuItemLabel description={description}>{children}</ActionMenuItemLabel>
    </button>
  );
});

export interface ActionMenuLinkItemProps extends ComponentPropsWithRef<'a'>, ItemLook {}

export const ActionMenuLinkItem = named('ActionMenuLinkItem', (props: ActionMenuLinkItemProps) => {
  const { icon, variant = 'default', description, className, children, ...rest } = props;
  // The default action of the click is not prevented, so the browser still follows the link while
  // the menu closes.
  const itemProps = useMenuItem(rest);
  return (
    <a
      {...itemProps}
      className={cx(
        'ds-action-menu__item',
        `ds-action-menu__item--${variant}`,
        'ds-action-menu__link-item',
        className,
      )}
    >
      <ActionMenuItemIcon icon={icon} variant={variant} />
      <ActionMenuItemLabel description={description}>{children}</ActionMenuItemLabel>
    </a>
  );
});

/** Takes the item into the menu's navigation. A click first does the caller's work, then closes. */
function useMenuItem<Tag extends HTMLElement>(props: HTMLProps<Tag>) {
  const { getItemProps, activeIndex, close } = useMenuContext(NavigationContext);
  const { ref, index } = useListItem();
  // Exactly one item is reachable by Tab. Before any navigation that is the item with index 0;
  // with an `activeIndex` of 2 only the third has a `tabIndex` of 0, and the others have -1.
  const isTabStop = activeIndex === null ? index === 0 : index === activeIndex;
  return getItemProps({
    ...props,
    ref: useMergeRefs([ref, props.ref]),
    role: props.role ?? 'menuitem',
    tabIndex: isTabStop ? 0 : -1,
    // Closing does not look at the event, so a handler that prevents the default does not keep the
    // menu open.
    onClick(event: MouseEvent<Tag>) {
      props.onClick?.(event);
      close();
    },
  } as HTMLProps<HTMLElement>);
}

const ActionMenuItemIcon = named('ActionMenuItemIcon', ({ icon, variant }: ItemLook) => {
  if (!icon) return null;
  return <span className={cx('ds-action-menu__icon', `ds-action-menu__icon--${variant}`)}>{icon}</span>;
});

const ActionMenuItemLabel = named(
  'ActionMenuItemLabel',
  ({ description, children }: ItemLook & { children?: ReactNode }) => (
    <>
      <span className="ds-action-menu__item-label">{children}</span>
      {description && <span className="ds-action-menu__item-description">{description}</span>}
    </>
  ),
);
