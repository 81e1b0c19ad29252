/*
 * Renders two kinds of tab strip. The group kind reads the props of its tab elements, tracks the
 * active tab by index in its own state and draws strip and panel itself. The compound kind leaves
 * the markup to the caller: its root holds a string value and shares it by context, and triggers
 * and contents find each other through that value, so they must sit inside the root. In both,
 * arrow keys go through `moveAlong`; in the group, focus merely moves the tab stop and a click
 * selects, while in the compound kind focus selects at once.
 */
import {
  Children,
  type ComponentPropsWithRef,
  createContext,
  isValidElement,
  type ReactElement,
  type ReactNode,
  useContext,
  useId,
  useState,
} from 'react';
import { moveAlong } from '@/core/ui/arrowKeys';
import { cx, named } from './classes';
import { Badge, type BadgeProps } from './indicators';
import './moreStyles';

export interface TabProps {
  title?: ReactNode;
  disabled?: boolean;
  onTabSelect?: () => void;
  /**
   * Has an effect only together with `badgeProps`; without them no badge is drawn.
   */
  showBadge?: boolean;
  badgeProps?: BadgeProps;
  /**
   * The panel's content, rendered by the group while this tab is the active one.
   */
  children?: ReactNode;
}

/** Holds a tab's props for the group around it. */
const Tab = named('TabGroup.Tab', (_props: TabProps) => null);

export interface TabGroupProps {
  children?: ReactNode;
  /** Of the strip, in pixels; so are the paddings. */
  height?: number;
  border?: boolean;
  headerPadding?: number;
  contentPadding?: number;
  className?: string;
  /**
   * Only an explicit `false` takes the panel out of the Tab order; left undefined, it stays
   * reachable.
   */
  tabIndexOnTabPanel?: boolean;
  /**
   * Read once, when the group mounts; a later change of this prop does not switch tabs.
   */
  initialActiveTab?: number;
}

/** A strip of tabs over the content of the active one. */
export const TabGroup = named(
  'TabGroup',
  (props: TabGroupProps) => {
    const { height = 48, border, headerPadding = 0, contentPadding = 0, initialActiveTab = 0 } = props;
    // Tabs are recognised by element type, so a component or fragment wrapped around a tab is
    // skipped along with anything else. Indexes count the tabs that remain after the filter.
    const tabs = Children.toArray(props.children)
      .filter((child): child is ReactElement<TabProps> => isValidElement(child) && child.type === Tab)
      .map((child) => child.props);
    // With 3 tabs, 5 becomes 2 and -1 becomes 0. With no tabs the upper bound is -1, and the outer
    // `max` still gives 0.
    const clamped = (index: number) => Math.max(0, Math.min(index, tabs.length - 1));
    const [activeState, setActive] = useState(() => clamped(initialActiveTab));
    // The one tab that the Tab key reaches. It is kept apart from the active one because arrow
    // keys move the focus without selecting.
    const [focusableState, setFocusable] = useState(activeState);
    // Tabs may go while the group stays.
    const active = clamped(activeState);
    const focusable = clamped(focusableState);
    // Undefined when there are no tabs, hence the optional chaining in the panel. The panel is
    // keyed by the active index, so a switch mounts fresh content and drops the state of the old.
    const activeTab = tabs[active];

    return (
      <div className={cx('ds-tab-group', props.className)}>
        <div
          role="tablist"
          aria-orientation="horizontal"
          aria-label="Tabs"
          className={cx('ds-tab-group__header', border && 'ds-tab-group__header--border')}
          style={{ height, paddingInline: headerPadding }}
          onKeyDown={(event) => moveAlong(event, 'button')}
        >
          {tabs.map(({ title, disabled, onTabSelect, showBadge, badgeProps }, index) => (
            <button
              // biome-ignore lint/suspicious/noArrayIndexKey: tabs have no other identity
              key={index}
              type="button"
              role="tab"
              className={cx('ds-tab-group__button', index === active && 'ds-tab-group__button--current')}
              aria-selected={index === active}
              aria-controls={`panel-id-${index}`}
              disabled={disabled}
              aria-disabled={disabled}
              tabIndex={index === focusable ? 0 : -1}
              onFocus={() => setFocusable(index)}
              onClick={() => {
                // Clicking the tab that is already active changes nothing here, but `onTabSelect`
                // is still called.
                setActive(index);
                onTabSelect?.();
              }}
            >
              <span className="ds-tab-group__button--inner">
                {title}
                {showBadge && badgeProps && <Badge {...badgeProps} />}
              </span>
            </button>
          ))}
        </div>
        <div
          key={active}
          id={`panel-id-${active}`}
          role="tabpanel"
          aria-label={typeof activeTab?.title === 'string' ? activeTab.title : undefined}
          className="ds-tab-group__content-area"
          style={{ paddingInline: contentPadding }}
          tabIndex={props.tabIndexOnTabPanel === false ? -1 : 0}
        >
          {activeTab?.children}
        </div>
      </div>
    );
  },
  { Tab },
);

/**
 * The native `defaultValue` is left out because here it is a plain string that names a tab.
 */
interface TabsRootProps extends Omit<ComponentPropsWithRef<'div'>, 'defaultValue'> {
  /**
   * When given, it decides what shows, and the caller has to update it from `onValueChange`.
   */
  value?: string;
  defaultValue?: string;
  onValueChange?: (value: string) => void;
}

interface TabsState {
  value: string | undefined;
  select: (value: string) => void;
  /** The id that links a trigger and its content. */
  idOf: (part: 'trigger' | 'content', value: string) => string;
}

/**
 * Null stands for "no root above", which `useTabs` turns into an error.
 */
const TabsContext = /* @__PURE__ */ createContext<TabsState | null>(null);

function useTabs(): TabsState {
  const tabs = useContext(TabsContext);
  if (!tabs) throw new Error('The parts of Tabs must be wrapped in <Tabs.Root />');
  return tabs;
}

function TabsRoot({ value, defaultValue, onValueChange, className, ...rest }: TabsRootProps) {
  const id = useId();
  const [ownValue, setOwnValue] = useState(defaultValue);
  // Only null or undefined falls back to the own state; an empty string counts as a given value.
  const shownValue = value ?? ownValue;
  const select = (next: string) => {
    // A mouse press may call this twice, by focus and then by click. Once the first has taken
    // effect, the second stops here and `onValueChange` is not repeated.
    if (next === shownValue) return;
    // Stored even when `value` is given; it stays hidden behind `value` until that becomes
    // undefined.
    setOwnValue(next);
    onValueChange?.(next);
  };
  return (
    <TabsContext value={{ value: shownValue, select, idOf: (part, name) => `${id}-${part}-${name}` }}>
      <div className={cx('ds-tabs', className)} {...rest} />
    </TabsContext>
  );
}

/**
 * The spread comes last, so a caller's `onKeyDown` replaces the arrow keys. Moving the focus to a
 * trigger is enough to select it, through that trigger's `onFocus`.
 */
const TabsList = ({ className, ...rest }: ComponentPropsWithRef<'div'>) => (
  <div
    role="tablist"
    aria-orientation="horizontal"
    className={cx('ds-tabs__list', className)}
    onKeyDown={(event) => moveAlong(event, 'button:enabled')}
    {...rest}
  />
);

interface TabsTriggerProps extends ComponentPropsWithRef<'button'> {
  value: string;
}

/** The tab that has the focus is the one that shows. */
function TabsTrigger({ value, className, children, ...rest }: TabsTriggerProps) {
  const tabs = useTabs();
  const isActive = value === tabs.value;
  // While no value is set, every trigger has tab index 0, so the keyboard can enter the strip;
  // afterwards just the active one has. Props in `rest` win, so a caller's `onFocus` or `onClick`
  // replaces the selecting one.
  return (
    <button
      type="button"
      role="tab"
      id={tabs.idOf('trigger', value)}
      className={cx('ds-tabs__trigger', className)}
      aria-selected={isActive}
      aria-controls={tabs.idOf('content', value)}
      data-state={isActive ? 'active' : 'inactive'}
      tabIndex={isActive || tabs.value === undefined ? 0 : -1}
      onFocus={() => tabs.select(value)}
      onClick={() => tabs.select(value)}
      {...rest}
    >
      <div className="ds-tabs__trigger-inner">{children}</div>
    </button>
  );
}

interface TabsContentProps extends ComponentPropsWithRef<'div'> {
  value: string;
}

function TabsContent({ value, className, children, ...rest }: TabsContentProps) {
  const tabs = useTabs();
  const isActive = value === tabs.value;
  // The wrapper stays in the page while hidden, so the trigger's `aria-controls` has a target. Its
  // children are unmounted and lose their state when another tab is chosen.
  return (
    <div
      role="tabpanel"
      id={tabs.idOf('content', value)}
      className={cx('ds-tabs__content', className)}
      aria-labelledby={tabs.idOf('trigger', value)}
      data-state={isActive ? 'active' : 'inactive'}
      hidden={!isActive}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: a panel of mere text is reached as well
      tabIndex={0}
      {...rest}
    >
      {isActive && children}
    </div>
  );
}

export const Tabs = /* @__PURE__ */ Object.freeze({
  Root: named('Tabs.Root', TabsRoot),
  List: named('Tabs.List', TabsList),
  Trigger: named('Tabs.Trigger', TabsTrigger),
  Content: named('Tabs.Content', TabsContent),
});
