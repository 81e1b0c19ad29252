/*
 * Lets somebody pick several languages from a searchable list and reports the whole choice after
 * each change. The component itself, not the select, holds the choice and whether the list is
 * open, since the rows around the options act on both. Those rows are drawn by the replaced Menu
 * part, which reaches the state through MenuContext. Most of the care goes into focus: moving
 * between the search input and the added buttons must not close the list, while leaving the field
 * must.
 */
import { createContext, type KeyboardEvent, type ReactNode, useContext, useRef, useState } from 'react';
import Select, {
  type ControlProps,
  components,
  type DropdownIndicatorProps,
  type MenuProps,
  type MultiValueProps,
  type OptionProps,
} from 'react-select';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { isInterfaceRtl } from '@/core/i18n';
import { selectTexts } from '@/design/shared/controls/selectTexts';
import {
  Checkbox,
  ChevronDownIcon,
  ChevronUpIcon,
  cx,
  Divider,
  GhostButton,
  GlobeIcon,
  Pill,
} from '@/design/system';
import { type LanguageOption, languageOptions } from './languageOptions';

interface LocaleMultiSelectProps {
  action: 'add' | 'remove';
  locales: string[];
  /**
   * Gets the full choice each time, not the difference, and an empty array once nothing is chosen.
   */
  onLocalesSelect: (locales: string[]) => void;
}

const NAME = 'multi-language-chooser-multi-select';
const TEXTS = 'selects.locale-select';

/** Several languages at once, or all of them. */
export function LocaleMultiSelect({ action, locales, onLocalesSelect }: LocaleMultiSelectProps) {
  const texts = useTexts();
  const options = languageOptions(locales);
  const [chosen, setChosen] = useState<readonly LanguageOption[]>([]);
  const [isOpen, setIsOpen] = useState(false);
  /** Counts how often everything was taken back: the control then begins anew, without a search. */
  const [round, setRound] = useState(0);
  const field = useRef<HTMLDivElement>(null);
  // Passes word from the select's onBlur to its onMenuClose. The select calls them in this order
  // when its input loses the focus, and the second one is not told where the focus went.
  const keepsOpen = useRef(false);

  // Every change of the choice goes through here, so the state and what the parent knows stay the
  // same.
  const choose = (next: readonly LanguageOption[]) => {
    setChosen(next);
    onLocalesSelect(next.map(({ locale }) => locale));
  };
  const menu: MenuActions = {
    chosenCount: chosen.length,
    count: options.length,
    // A partial choice is completed first: with 2 of 5 chosen a press chooses all 5, and the next
    // press takes all of them back.
    toggleAll: () => choose(chosen.length === options.length ? [] : options),
    clear() {
      choose([]);
      // The number is the key of the select, so a new one mounts it afresh and drops the search
      // text it holds.
      setRound(round + 1);
      setIsOpen(false);
    },
    // Only closes the list. The choice has been reported with each change already, so nothing is
    // sent here.
    apply() {
      setIsOpen(false);
      // The button goes with the list. A phone would show its keys.
      if (!App.isMobile) field.current?.querySelector('input')?.focus();
    },
  };
  return (
    <div
      ref={field}
      role="none"
      className="locale-multi-select"
      onBlur={({ relatedTarget }) => {
        // Also closes when relatedTarget is null, as when the focus leaves the page, because
        // contains(null) is false.
        if (!field.current?.contains(relatedTarget)) setIsOpen(false);
      }}
      // Escape closes the list, not what is around it.
      onKeyDown={(event) => {
        // With the list closed, Escape passes on, so that a surrounding dialog can still react to
        // it.
        if (event.key !== 'Escape' || !isOpen) return;
        event.stopPropagation();
        setIsOpen(false);
      }}
    >
      {/* biome-ignore lint/a11y/noLabelWithoutControl: the control names it */}
      <label id={NAME}>{texts.get(`MultiLanguage.${action}.description`)}</label>
      <MenuContext value={menu}>
        <Select<LanguageOption, true>
          {...selectTexts(texts)}
          key={round}
          // Its code comes after the dialog, which has given the focus to what stands below. A phone would show its keys.
          autoFocus={!App.isMobile}
          isMulti
          options={options}
          value={chosen}
          onChange={choose}
          getOptionValue={({ locale }) => locale}
          menuIsOpen={isOpen}
          onMenuOpen={() => setIsOpen(true)}
          // The rows around the options can have the focus, too.
          onBlur={({ relatedTarget }) => {
            // True when the focus moves to a button of the menu, false when it leaves the field.
            keepsOpen.current = field.current?.contains(relatedTarget) ?? false;
          }}
          onMenuClose={() => {
            // Closing is skipped once for a move within the field. The flag is then taken back, or
            // the next real wish to close, such as a press on the arrow, would be ignored as well.
            if (!keepsOpen.current) setIsOpen(false);
            keepsOpen.current = false;
          }}
          closeMenuOnSelect={false}
          blurInputOnSelect={false}
          hideSelectedOptions={false}
          isClearable={false}
          tabSelectsValue={false}
          isRtl={isInterfaceRtl()}
          noOptionsMessage={() => texts.get(`${TEXTS}.search.not-found`)}
          placeholder={texts.get(`${TEXTS}.placeholder.${action === 'add' ? 'single' : 'plural'}`)}
          classNamePrefix={NAME}
          aria-labelledby={NAME}
          maxMenuHeight={196}
          components={PARTS}
          unstyled
        />
      </MenuContext>
    </div>
  );
}

/**
 * What the rows of the menu need from the component. They cannot get it as props, because the
 * select creates the Menu itself.
 */
interface MenuActions {
  chosenCount: number;
  count: number;
  toggleAll: () => void;
  clear: () => void;
  apply: () => void;
}

const MenuContext = createContext<MenuActions | null>(null);

/**
 * Stands outside the component so that the parts keep their identity. Made anew in each render,
 * they would count as new component types, and React would mount the input and the list again,
 * losing focus and scroll position.
 */
const PARTS = {
  Control: ({ children, ...props }: ControlProps<LanguageOption, true>) => (
    <components.Control {...props}>
      <GlobeIcon />
      {children}
    </components.Control>
  ),
  // Draws just the label, without the button to remove it that the select would put there.
  MultiValue: ({ data }: MultiValueProps<LanguageOption, true>) => <Pill variant="blue">{data.label}</Pill>,
  DropdownIndicator: (props: DropdownIndicatorProps<LanguageOption, true>) => (
    <components.DropdownIndicator {...props}>
      {props.selectProps.menuIsOpen ? <ChevronUpIcon /> : <ChevronDownIcon />}
    </components.DropdownIndicator>
  ),
  IndicatorSeparator: null,
  Option: (props: OptionProps<LanguageOption, true>) => (
    <components.Option {...props}>
      <Mark isChecked={props.isSelected} />
      <span className="name">{props.data.label}</span>
      <span className="key">{props.data.key}</span>
    </components.Option>
  ),
  Menu,
};

/** All at once stands above the options, what ends the choice below them. */
function Menu({ children, ...props }: MenuProps<LanguageOption, true>) {
  const texts = useTexts();
  const menu = useContext(MenuContext);
  // The context has no value outside LocaleMultiSelect, and there is nothing to act on then.
  if (!menu) return null;
  const { chosenCount, count, toggleAll } = menu;
  // True for 2 of 5, false for 0 and for 5. It leads to the pressed state "mixed" and the partial
  // mark. The row is offered only without a search text, because toggleAll takes all languages and
  // not just those found.
  const isPartial = chosenCount > 0 && chosenCount < count;
  return (
    <components.Menu {...props}>
      {props.selectProps.inputValue === '' && (
        <OwnPresses>
          <button
            type="button"
            className={cx('select-all', chosenCount > 0 && 'tinted')}
            aria-pressed={isPartial ? 'mixed' : chosenCount === count}
            onClick={toggleAll}
          >
            <Mark isChecked={chosenCount > 0} isPartial={isPartial} />
            {texts.get('MultiLanguage.select-all')}
          </button>
          <Divider padding={2} fullWidth />
        </OwnPresses>
      )}
      {children}
      <OwnPresses>
        <div className="menu-footer">
          <GhostButton type="button" variant="secondary" disabled={chosenCount === 0} onClick={menu.clear}>
            {texts.get(`${TEXTS}.clear-all`)}
          </GhostButton>
          <GhostButton type="button" disabled={chosenCount === 0} onClick={menu.apply}>
            {texts.get(`${TEXTS}.apply`)}
          </GhostButton>
        </div>
      </OwnPresses>
    </components.Menu>
  );
}

/** What is pressed there is not for the control around it, which would take it for a press beside the list. */
function OwnPresses({ children }: { children: ReactNode }) {
  const keep = (event: KeyboardEvent) => {
    // Enter, space or an arrow on one of these buttons would otherwise reach the key handling of
    // the select and act on the options. Escape is let through, since the field around it closes
    // the list.
    if (event.key !== 'Escape') event.stopPropagation();
  };
  return (
    <div
      role="none"
      onKeyDown={keep}
      onTouchEnd={(event) => event.stopPropagation()}
      onMouseDown={(event) => event.preventDefault()}
    >
      {children}
    </div>
  );
}

/** Shows what the row says already. */
const Mark = ({ isChecked, isPartial = false }: { isChecked: boolean; isPartial?: boolean }) => (
  <span className={cx('mark', isPartial && 'partial')} aria-hidden="true">
    <Checkbox checked={isChecked} readOnly tabIndex={-1} />
  </span>
);
