import { type KeyboardEvent, type ReactNode, useState } from 'react';
import styled from 'styled-components';
import { useClientAdapter, useTexts } from '@/core/adapters';
import { FocusMgr } from '@/core/focus';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { StyledSwitch } from '@/design/shared/controls/StyledSwitch';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { BadgeNumber } from './BadgeNumber';
import { BlankSlate } from './BlankSlate';
import { ClearAllButton } from './ClearAllButton';
import { FilterModal } from './FilterModal';
import type { DirectoryFilter } from './selection';

export interface OfferedField {
  slug: string;
  title: string;
}

/** Narrows the directory to where the user works, with one press. */
interface OwnValueSwitch {
  title: string;
  status: boolean;
  onToggle: () => void;
}

interface DirectoryFilterPanelProps {
  isVisible: boolean;
  isLoading: boolean;
  fields: OfferedField[];
  switches: OwnValueSwitch[];
  selection: DirectoryFilter;
  openSlug?: string;
  showTitle: string;
  onOpen: (slug?: string) => void;
  onClose: () => void;
  /** Absent while nothing is selected. */
  onClearAll?: () => void;
  onRemove: (slug: string, value: string) => void;
  /** The value list of a field, which stands beside its toggle. */
  renderValues: (field: OfferedField, toggle: HTMLElement | null) => ReactNode;
}

/** The fields to filter by: a bar below the search, or a window of its own on phones. */
export function DirectoryFilterPanel(props: DirectoryFilterPanelProps) {
  const { isVisible, isLoading, fields, selection, openSlug, showTitle } = props;
  const { switches, onOpen, onClose, onClearAll, onRemove, renderValues } = props;
  const { isMobile } = useClientAdapter();
  const texts = useTexts();
  const list = (
    <>
      {isLoading && <LoaderComponent asRelative />}
      {!isLoading && fields.length === 0 && <BlankSlate />}
      {fields.map((field) => (
        <DirectoryFilterToggle
          key={field.slug}
          field={field}
          count={selection[field.slug]?.length ?? 0}
          isOpen={openSlug === field.slug}
          onOpen={onOpen}
          renderValues={renderValues}
        />
      ))}
    </>
  );
  const ownValues = switches.map((each) => <SwitchRow key={each.title} {...each} />);
  if (!isMobile) {
    if (!isVisible) return null;
    return (
      <Bar>
        {list}
        <ClearAllButton disabled={!onClearAll} onPress={onClearAll} />
        {ownValues}
      </Bar>
    );
  }
  return (
    <>
      {isVisible && (
        <FilterModal title={texts.get('network.filters')} {...{ showTitle, onClearAll, onClose }}>
          {ownValues}
          <List>{list}</List>
        </FilterModal>
      )}
      <Chips>
        {Object.entries(selection).flatMap(([slug, values]) =>
          values.map((value) => (
            <Chip key={`${slug} ${value}`} type="button" onClick={() => onRemove(slug, value)}>
              {value.trim() || texts.get('network.no-data')} <IconGlyph char="c" />
            </Chip>
          )),
        )}
      </Chips>
    </>
  );
}

interface DirectoryFilterToggleProps extends Pick<DirectoryFilterPanelProps, 'onOpen' | 'renderValues'> {
  field: OfferedField;
  count: number;
  isOpen: boolean;
}

/** Opens and closes the values of one field. */
function DirectoryFilterToggle({ field, count, isOpen, onOpen, renderValues }: DirectoryFilterToggleProps) {
  const { isMobile } = useClientAdapter();
  const [toggle, setToggle] = useState<HTMLElement | null>(null);
  const { slug, title } = field;
  const Control = isMobile ? Row : Tab;
  return (
    <div>
      <Control
        ref={setToggle}
        type="button"
        aria-expanded={isOpen}
        onClick={() => onOpen(isOpen ? undefined : slug)}
      >
        <Title>
          <BadgeNumber amount={count}>
            <span className="label-title">{title}</span>
          </BadgeNumber>
        </Title>
        <IconGlyph char={isMobile ? '\ue804' : isOpen ? '\ue87e' : 'J'} />
      </Control>
      {renderValues(field, toggle)}
    </div>
  );
}

/** A press on the text counts as well: the switch alone is small for a finger. */
function SwitchRow({ title, status, onToggle }: OwnValueSwitch) {
  const pressKey = (event: KeyboardEvent) => {
    if (!FocusMgr.isTriggerKey(event)) return;
    event.preventDefault();
    onToggle();
  };
  return (
    <OwnValue onClick={onToggle}>
      {title}
      <StyledSwitch status={status} aria-label={title} onKeyDown={pressKey} />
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

const List = styled.div`
  position: relative;
  flex: 1;
  min-height: 0;
  overflow: hidden auto;
`;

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

const Chips = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 8px;

  &:not(:empty) {
    margin-block-end: 15px;
  }
`;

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
