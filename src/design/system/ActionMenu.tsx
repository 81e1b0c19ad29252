import {
  autoUpdate,
  FloatingFocusManager,
  FloatingList,
  FloatingPortal,
  flip,
  offset,
  type Placement,
  shift,
  useClick,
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
  type CSSProperties,
  cloneElement,
  createContext,
  type HTMLProps,
  isValidElement,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type Ref,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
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

function useMenu({ placement = 'bottom-start', open, onOpenChange }: ActionMenuProps) {
  const [ownOpen, setOwnOpen] = useState(false);
  const [activeIndex, setActiveIndex] = useState<number | null>(null);
  const items = useRef<(HTMLElement | null)[]>([]);
  const isOpen = open ?? ownOpen;
  const setOpen = onOpenChange ?? setOwnOpen;
  const { refs, context, floatingStyles } = useFloating({
    open: isOpen,
    onOpenChange: setOpen,
    placement,
    middleware: [offset({ mainAxis: 8, alignmentAxis: 0 }), flip(), shift()],
    whileElementsMounted: autoUpdate,
  });
  // A press into a frame, such as that of a text, reaches no listener of the page.
  const leaveForFrame = useEffectEvent(() => {
    if (document.activeElement?.matches('iframe')) setOpen(false);
  });
  useEffect(() => {
    if (!isOpen) return;
    const leave = () => leaveForFrame();
    window.addEventListener('blur', leave);
    return () => window.removeEventListener('blur', leave);
  }, [isOpen]);
  const interactions = useInteractions([
    useClick(context, { enabled: open === undefined }),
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
  return { ...interactions, refs, context, floatingStyles, items, isOpen, setOpen, activeIndex };
}

const MenuContext = /* @__PURE__ */ createContext<ReturnType<typeof useMenu> | null>(null);

function useMenuContext() {
  const menu = useContext(MenuContext);
  if (!menu) throw new Error('ActionMenu components must be wrapped in <ActionMenu />');
  return menu;
}

/** A menu of actions. Holds its open state unless the caller does. */
export const ActionMenu = named('ActionMenu', (props: ActionMenuProps) => {
  const menu = useMenu(props);
  return (
    <MenuContext value={menu}>
      <FloatingList elementsRef={menu.items}>{props.children}</FloatingList>
    </MenuContext>
  );
});

interface ActionMenuTriggerProps extends Omit<HTMLProps<Element>, 'ref'> {
  ref?: Ref<Element>;
}

/** Its child opens the menu. */
export const ActionMenuTrigger = named(
  'ActionMenuTrigger',
  ({ children, ref, ...rest }: ActionMenuTriggerProps) => {
    const { refs, getReferenceProps, isOpen } = useMenuContext();
    const trigger = isValidElement(children) ? (children as Trigger) : null;
    const mergedRef = useMergeRefs([refs.setReference, ref, trigger?.props.ref]);
    if (!trigger) return null;
    const state = { ref: mergedRef, tabIndex: 0, 'data-state': isOpen ? 'open' : 'closed' };
    return cloneElement(
      trigger,
      getReferenceProps({ ...rest, ...trigger.props, ...state } as HTMLProps<Element>),
    );
  },
);

export interface ActionMenuContentProps {
  children?: ReactNode;
  className?: string;
  style?: CSSProperties;
}

export const ActionMenuContent = named(
  'ActionMenuContent',
  ({ children, className, style }: ActionMenuContentProps) => {
    const { refs, context, floatingStyles, getFloatingProps, isOpen, setOpen } = useMenuContext();
    if (!isOpen) return null;

    /** Tab leaves from the trigger, since the menu itself stands at the end of the document. */
    const leaveByTab = (event: KeyboardEvent) => {
      if (event.key !== 'Tab') return;
      if (event.shiftKey) event.preventDefault();
      (refs.domReference.current as HTMLElement | null)?.focus();
      setOpen(false);
    };
    return (
      <FloatingPortal preserveTabOrder={false}>
        <FloatingFocusManager context={context} modal={false}>
          <div
            {...getFloatingProps({ onKeyDown: leaveByTab })}
            ref={refs.setFloating}
            className={cx('ds-action-menu', className)}
            style={{ ...floatingStyles, width: 'max-content', ...style }}
          >
            {children}
          </div>
        </FloatingFocusManager>
      </FloatingPortal>
    );
  },
);

interface ItemLook {
  icon?: ReactNode;
  variant?: 'default' | 'critical';
  description?: ReactNode;
}

export interface ActionMenuItemProps extends ComponentPropsWithRef<'button'>, ItemLook {}

export const ActionMenuItem = named('ActionMenuItem', (props: ActionMenuItemProps) => {
  const { icon, variant = 'default', description, className, children, ...rest } = props;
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
  const { getItemProps, activeIndex, setOpen } = useMenuContext();
  const { ref, index } = useListItem();
  const isTabStop = activeIndex === null ? index === 0 : index === activeIndex;
  return getItemProps({
    ...props,
    ref: useMergeRefs([ref, props.ref]),
    role: 'menuitem',
    tabIndex: isTabStop ? 0 : -1,
    onClick(event: MouseEvent<Tag>) {
      props.onClick?.(event);
      setOpen(false);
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
