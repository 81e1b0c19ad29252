/*
 * Draws the filter controls of the directory and turns presses into new selections, which go up
 * through onChange or onToggle; the selection itself belongs to the parent. DirectoryFilterPanel
 * decides which fields are offered and which one is open, and DirectoryFilterToggle mounts the
 * value list of the open one. The switches for the user's own values and the chips write to the
 * same selection, so they follow what is ticked in the lists. On phones the same parts sit in a
 * FilterModal instead of a bar.
 */
import { useQuery } from '@tanstack/react-query';
import { type KeyboardEvent, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { StyledSwitch } from '@/design/shared/controls/StyledSwitch';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { BadgeNumber } from './BadgeNumber';
import { BlankSlate } from './BlankSlate';
import { ClearAllButton } from './ClearAllButton';
import { FilterModal } from './FilterModal';
import { type DirectoryField, directoryFieldsQuery, offeredFields, ownValues, titleOf } from './fields';
import { countSelected, type DirectoryFilter, toggleValue, withoutValues } from './selection';
import type { usePeople } from './usePeople';
import { DirectoryFilterOptions } from './ValueList';

interface SelectionProps {
  selection: DirectoryFilter;
  onChange: (selection: DirectoryFilter) => void;
}

interface DirectoryFilterPanelProps extends SelectionProps {
  people: ReturnType<typeof usePeople>;
  /** Those who are in the directory. */
  groups?: string[];
  /**
   * Ticks or unticks a single value. It is separate from onChange because DirectoryResults also
   * tracks this press.
   */
  onToggle: (slug: string, value: string) => void;
  onClose: () => void;
}

/** The fields to filter by: a bar below the search, or a window of its own on phones. */
export function DirectoryFilterPanel(props: DirectoryFilterPanelProps) {
  const { people, selection, onChange, onClose } = props;
  const texts = useTexts();
  // The same query options as in DirectoryResults, so both read one cache entry.
  const { data: fields = [], isLoading } = useQuery(directoryFieldsQuery);
  // One slug at most, so opening a field closes the one that was open before.
  const [openSlug, setOpenSlug] = useState<string>();
  const offered = offeredFields(fields, people.suggestions);
  // Doubles as a sign: it is undefined while nothing is selected, and the clear buttons are
  // disabled by its absence.
  const clearAll = countSelected(selection) > 0 ? () => onChange(withoutValues(selection)) : undefined;
  const list = (
    <>
      {isLoading && <LoaderComponent asRelative />}
      {!isLoading && offered.length === 0 && <BlankSlate />}
      {offered.map((field) => (
        <DirectoryFilterToggle
          key={field.slug}
          {...props}
          field={field}
          isOpen={openSlug === field.slug}
          onOpen={(isOpen) => setOpenSlug(isOpen ? field.slug : undefined)}
        />
      ))}
    </>
  );
  const switches = ownValues(fields).map(({ field, value }) => (
    <OwnValueSwitch key={field.slug} {...{ field, value, selection, onChange }} />
  ));
  if (!App.isMobile) {
    return (
      <Bar>
        {list}
        <ClearAllButton disabled={!clearAll} onPress={clearAll} />
        {switches}
      </Bar>
    );
  }
  return (
    <FilterModal
      title={texts.get('network.filters')}
      total={people.total}
      onClearAll={clearAll}
      onClose={onClose}
    >
      {switches}
      <List>{list}</List>
    </FilterModal>
  );
}

/** What phones are narrowed to, each to be removed by a press. */
export function SelectedValues({ selection, onChange }: SelectionProps) {
  // A field with an empty list yields no chip: `{ department: ['Sales', 'IT'], city: [] }` gives
  // two. The slug is part of the key because two fields may hold the same value, and a blank value
  // gets a text so that its chip can be read.
  const texts = useTexts();
  return (
    <Chips>
      {Object.entries(selection).flatMap(([slug, values]) =>
        values.map((value) => (
          <Chip
            key={`${slug} ${value}`}
            type="button"
            onClick={() => onChange(toggleValue(selection, slug, value))}
          >
            {value.trim() || texts.get('network.no-data')} <IconGlyph char="c" />
          </Chip>
        )),
      )}
    </Chips>
  );
}

interface DirectoryFilterToggleProps extends DirectoryFilterPanelProps {
  field: DirectoryField;
  isOpen: boolean;
  /**
   * Opens or closes this field alone. The inherited onClose closes the whole panel, which is why
   * the value list gets onOpen(false) as its onClose and the panel's onClose as its onConfirm.
   */
  onOpen: (isOpen: boolean) => void;
}

/** Opens and closes the values of one field. */
function DirectoryFilterToggle({ field, isOpen, onOpen, onClose, ...panel }: DirectoryFilterToggleProps) {
  // State rather than a ref: setting the element renders again, so the value list receives the
  // real control to stand below.
  const [toggle, setToggle] = useState<HTMLElement | null>(null);
  const title = titleOf(field);
  // A row leads to a window of its own on phones; a tab drops its list below itself.
  const Control = App.isMobile ? Row : Tab;
  return (
    <div>
      <Control ref={setToggle} type="button" aria-expanded={isOpen} onClick={() => onOpen(!isOpen)}>
        <Title>
          <BadgeNumber amount={panel.selection[field.slug]?.length ?? 0}>
            <span className="label-title">{title}</span>
          </BadgeNumber>
        </Title>
        <IconGlyph char={App.isMobile ? '\ue804' : isOpen ? '\ue87e' : 'J'} />
      </Control>
      {isOpen && (
        <DirectoryFilterOptions
          {...panel}
          slug={field.slug}
          title={title}
          toggle={toggle}
          onClose={() => onOpen(false)}
          onConfirm={onClose}
        />
      )}
    </div>
  );
}

interface OwnValueSwitchProps extends SelectionProps {
  field: DirectoryField;
  value: string;
}

/**
 * Narrows the directory to where the user works, with one press. One on the text counts as well: the switch alone is
 * small for a finger.
 */
function OwnValueSwitch({ field, value, selection, onChange }: OwnValueSwitchProps) {
  const title = `${useTexts().get('network.my')} ${titleOf(field)}`;
  const values = selection[field.slug];
  // On only if the own value is the sole one. With Sales as the own value, `['Sales']` is on,
  // while `['Sales', 'IT']` is off and a press narrows it to `['Sales']`.
  const isOn = values?.length === 1 && values[0] === value;
  // Switching off leaves an empty list under the slug instead of removing it, so DirectoryResults
  // still sees the selection as touched and doesn't propose the own values again.
  const toggle = () => onChange({ ...selection, [field.slug]: isOn ? [] : [value] });
  const pressKey = (event: KeyboardEvent) => {
    if (!FocusMgr.isTriggerKey(event)) return;
    // Keeps the browser from its own response to the key, such as scrolling the page at the space
    // bar.
    event.preventDefault();
    toggle();
  };
  return (
    <OwnValue onClick={toggle}>
      {title}
      <StyledSwitch status={isOn} aria-label={title} onKeyDown={pressKey} />
    </OwnValue>
  );
}

const Bar = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 8px 24px;
  align-items: center;
  margin-block-start: 16px;
`;

/**
 * The zero minimum height lets the list shrink below its content, so it scrolls between the header
 * and the footer of the window.
 */
const List = styled.div`
  position: relative;
  flex: 1;
  min-height: 0;
  overflow: hidden auto;
`;

/**
 * The anchor for the badge, which hangs 18px beyond the end of the title without widening it;
 * right-to-left text mirrors the offset.
 */
const Title = styled.span`
  position: relative;
  min-width: 0;

  & > .badge {
    inset: -4px -18px auto auto;

    &:dir(rtl) {
      inset: -4px auto auto -18px;
    }
  }
`;

const Control = styled.button`
  border: 0;
  background: none;
  color: inherit;
  cursor: pointer;
`;

/**
 * With a badge the gap grows from 6px to 24px: the badge covers 18px of it, which leaves the usual
 * 6px before the arrow.
 */
const Tab = styled(Control)`
  display: flex;
  gap: 6px;
  align-items: center;
  min-height: 40px;
  padding: 0;
  font-size: 15px;

  & .badge + span,
  & > .we-icon {
    font-size: 12px;
  }

  &:has(.badge) {
    gap: 24px;
  }

  &[aria-expanded='true'] {
    color: var(--app-primary-strong);

    & .label-title {
      text-decoration: underline;
    }
  }
`;

const Row = styled(Control)`
  display: flex;
  gap: 24px;
  align-items: center;
  justify-content: space-between;
  width: 100%;
  height: 50px;
  padding: 0 16px;
  border-block-start: 1px solid var(--app-line);
  font-size: 16px;
  text-align: start;

  & > .we-icon {
    flex: none;
    color: var(--app-text-quiet);
    font-size: 14px;
  }

  & > .we-icon:dir(rtl) {
    transform: scaleX(-1);
  }
`;

/**
 * The automatic margin pushes the switch to the far end of the bar on desktops; on phones it fills
 * a row like those of the fields.
 */
const OwnValue = styled.div`
  display: flex;
  cursor: pointer;
  gap: 12px;
  align-items: center;
  font-size: 15px;

  .desktop & {
    margin-inline-start: auto;
  }

  .mobile & {
    justify-content: space-between;
    min-height: 50px;
    padding-inline: 16px;
  }
`;

/**
 * The margin depends on there being a chip, so an empty selection takes no space above the list.
 */
const Chips = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 8px;

  &:not(:empty) {
    margin-block-end: 15px;
  }
`;

/**
 * Long values wrap within the chip, even inside a word, instead of running out of a narrow screen.
 */
const Chip = styled.button`
  max-width: 100%;
  min-height: 32px;
  padding: 4px 12px;
  border: 0;
  border-radius: 16px;
  background: var(--app-ground-quiet);
  color: inherit;
  font-size: 14px;
  overflow-wrap: anywhere;
  cursor: pointer;

  & > .we-icon {
    margin-inline-start: 4px;
    font-size: 10px;
  }
`;
