/*
 * Draws an accessible menu whose entries can open menus of their own, and handles its keys, focus
 * and mouse. `OptionMenu` is the outer shell with the focus trap and the closing by the browser's
 * back step; the recursive `MenuList` inside keeps the focused and the expanded index of its own
 * level. Choices on each level go to the same `onSelect`, while `onEscape` is known to the
 * outermost list alone.
 */
import { type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { useFocusTrap } from '@/core/react/useFocusTrap';
import { readingKey } from '@/core/ui/arrowKeys';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { CaretRightIcon, EnterIcon } from '@/design/system';

/** One entry of a menu. */
export interface MenuOption {
  /**
   * Also the React key, so the labels within one menu have to differ.
   */
  label: string;
  icon?: ReactNode;
  /** What screen readers say in place of the label. */
  accessibleName?: string;
  /**
   * Choosing the entry then does nothing, though it can still have the focus.
   */
  isDisabled?: boolean;
  /** A line stands before it. */
  startsGroup?: boolean;
}

/** An entry may have a menu of its own. */
type WithMenu<Option> = MenuOption & { children?: Option[] };

interface OptionMenuProps<Option> {
  id: string;
  label: string;
  options: Option[];
  /** Also hears of the entries of a menu within. */
  onSelect: (option: Option) => void;
  onEscape?: () => void;
}

/** A menu that holds the focus. The arrow keys lead through it, and into the menus within. */
export function OptionMenu<Option extends WithMenu<Option>>(props: OptionMenuProps<Option>) {
  const trap = useFocusTrap();
  const menu = useRef<HTMLDivElement>(null);
  // Takes part in the history only if there is a way to close.
  useHistoryBackClose(props.onEscape !== undefined, () => props.onEscape?.());
  // Phones do not move the focus, which would do the same.
  useEffect(() => {
    menu.current?.scrollIntoView({ block: 'nearest' });
  }, []);
  return (
    <div ref={menu} className="ai-menu">
      <div ref={trap}>
        <MenuList {...props} />
      </div>
    </div>
  );
}

function MenuList<Option extends WithMenu<Option>>(props: OptionMenuProps<Option>) {
  const { id, label, options, onSelect, onEscape } = props;
  const items = useRef<Array<HTMLElement | null>>([]);
  const [focused, setFocused] = useState(-1);
  // The entry whose inner menu is open, or -1 for none, so at most one is open on a level.
  const [expanded, setExpanded] = useState(-1);

  // Stops at the ends and does not wrap: with 4 entries, -1 leads to 0 and 4 leads to 3.
  const focus = (index: number) => items.current[Math.max(0, Math.min(index, options.length - 1))]?.focus();
  const expand = (index: number) => {
    setExpanded(index);
    // Its menu is there with the next drawing.
    setTimeout(() => items.current[index]?.querySelector<HTMLElement>('[role="menuitem"]')?.focus());
  };
  const choose = (index: number) => {
    const option = options[index];
    if (!option || option.isDisabled) return;
    // An entry with a menu of its own opens it and is still reported, so `onSelect` has to cope
    // with such entries as well.
    if (option.children) expand(index);
    onSelect(option);
  };
  const press = (event: KeyboardEvent<HTMLElement>, index: number) => {
    const actions: Record<string, (() => void) | false | undefined> = {
      ArrowUp: () => focus(index - 1),
      ArrowDown: () => focus(index + 1),
      ArrowRight: options[index]?.children !== undefined && expanded !== index && (() => expand(index)),
      ArrowLeft:
        expanded === index &&
        (() => {
          setExpanded(-1);
          focus(index);
        }),
      Enter: () => choose(index),
      Escape: onEscape,
    };
    const act = actions[readingKey(event)];
    // A key without an action here bubbles on. ArrowLeft on an inner entry that is not expanded
    // thus reaches the parent entry, which closes the inner menu and takes the focus back; Escape
    // gets to the outermost list in the same way.
    if (!act) return;
    event.preventDefault();
    // Otherwise the parent entry would act too, and ArrowDown in an inner menu would also move the
    // focus in the outer one.
    event.stopPropagation();
    act();
  };
  return (
    <div id={id} className="ai-menu-list" role="menu" aria-label={label}>
      {options.map((option, index) => (
        <div key={option.label} role="none" className={option.startsGroup ? 'starts-group' : undefined}>
          <div
            ref={(element) => {
              items.current[index] = element;
            }}
            role="menuitem"
            tabIndex={0}
            className="ai-menu-item"
            data-selected={focused === index || expanded === index || undefined}
            aria-label={option.accessibleName ?? option.label}
            aria-disabled={option.isDisabled}
            aria-haspopup={option.children && 'menu'}
            aria-expanded={option.children && expanded === index}
            aria-controls={option.children && `${id}-sub`}
            onFocus={({ target, currentTarget }) => {
              // In React focus events bubble, so the focus of an inner entry arrives here as well;
              // it must not mark the parent as focused.
              if (target !== currentTarget) return;
              setFocused(index);
              // Moving to a sibling closes the open menu, coming back to its own entry keeps it.
              setExpanded((open) => (open === index ? open : -1));
            }}
            onBlur={() => setFocused(-1)}
            onMouseEnter={({ currentTarget }) => {
              // The menu within may have the focus.
              if (!currentTarget.contains(document.activeElement)) currentTarget.focus();
            }}
            onMouseDown={(event) => {
              // The choice is made at the press, so the browser must not move the focus with it.
              // Without the next line, pressing an inner entry would also choose its parent.
              event.preventDefault();
              event.stopPropagation();
              choose(index);
            }}
            onKeyDown={(event) => press(event, index)}
          >
            <MenuRow option={option} />
            {expanded === index && option.children && (
              <MenuList id={`${id}-sub`} label={option.label} options={option.children} onSelect={onSelect} />
            )}
          </div>
        </div>
      ))}
    </div>
  );
}

/** What an entry shows: its icon and label, and what Enter does there. */
export const MenuRow = ({ option, label }: { option: WithMenu<unknown>; label?: ReactNode }) => (
  <span className="ai-menu-row">
    <span className="ai-menu-icon">{option.icon}</span>
    <span className="ai-menu-label">{label ?? option.label}</span>
    <span className="ai-menu-hint" aria-hidden="true">
      {option.children ? <CaretRightIcon /> : <EnterIcon />}
    </span>
  </span>
);
