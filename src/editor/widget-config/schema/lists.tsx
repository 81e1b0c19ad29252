/*
 * Draws the lists within a settings form: the frame with its add button, and each entry with
 * buttons to move, copy or remove it. The form library owns the entries and passes in the
 * callbacks; ListTemplate places the finished items, which ListItemTemplate has wrapped one by
 * one. What is added here is care for the focus and for how entries are named to assistive
 * technology.
 */
import type { ArrayFieldItemTemplateProps, ArrayFieldTemplateProps } from '@rjsf/utils';
import type { MouseEvent, ReactNode } from 'react';
import { flushSync } from 'react-dom';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { FocusMgr } from '@/core/focus';
import { colors } from '@/design/shared/theme';
import { ArrowDownIcon, ArrowUpIcon, BinIcon, CopyIcon, PlusIcon } from '@/design/system';
import { RowButton, useRowPlace } from '../SortableList';
import { AddItemButton } from '../SortableListField';

const TEXTS = 'widgets.config.list';

/** A list among the settings. Its name stands above it already. */
export function ListTemplate(props: ArrayFieldTemplateProps) {
  const { fieldPathId, title, items, canAdd, disabled, readonly, onAddClick } = props;
  const texts = useTexts();
  // The ref belongs on the element directly around the items, because add takes its last child to
  // be the newest entry.
  const list = useRowPlace(items.map(({ key }) => String(key)));
  const add = (event: MouseEvent) => {
    // Without flushSync React could render after this handler, and the last child below would
    // still be the previous entry.
    flushSync(() => onAddClick(event));
    const added = list.current?.lastElementChild;
    if (added) FocusMgr.focusFirstDescendant(added);
  };
  return (
    <fieldset id={fieldPathId.$id} aria-label={title}>
      <div ref={list} tabIndex={-1}>
        {items}
      </div>
      {canAdd && (
        <AddItemButton type="button" disabled={disabled || readonly} onClick={add}>
          <PlusIcon />
          {texts.get(`${TEXTS}.add`)}
        </AddItemButton>
      )}
    </fieldset>
  );
}

/** One entry, and what can be done with it. */
export function ListItemTemplate({ children, index, buttonsProps }: ArrayFieldItemTemplateProps) {
  const { hasMoveUp, hasMoveDown, hasCopy, hasRemove, disabled, readonly } = buttonsProps;
  const { onMoveUpItem, onMoveDownItem, onCopyItem, onRemoveItem } = buttonsProps;
  const texts = useTexts();
  // There are two ways of being off. A disabled or read-only form really disables the button,
  // while isOff only sets aria-disabled; that does not stop clicks, so the handler has to check
  // isOff itself.
  const button = (text: string, icon: ReactNode, act: () => void, isOff?: boolean) => (
    <RowButton
      type="button"
      title={text}
      aria-label={text}
      disabled={disabled || readonly}
      // It keeps the focus when its own press has led the entry to the end.
      aria-disabled={isOff}
      onClick={() => isOff || act()}
    >
      {icon}
    </RowButton>
  );
  // The index counts from zero, the spoken texts from one. In a list of three, the first entry
  // shows both arrows with "up" switched off; a single entry can move nowhere and shows neither.
  const position = index + 1;
  return (
    <Item>
      <Fields>{children}</Fields>
      <Buttons>
        {(hasMoveUp || hasMoveDown) && (
          <>
            {button(texts.get(`${TEXTS}.up`, position), <ArrowUpIcon />, onMoveUpItem, !hasMoveUp)}
            {button(texts.get(`${TEXTS}.down`, position), <ArrowDownIcon />, onMoveDownItem, !hasMoveDown)}
          </>
        )}
        {hasCopy && button(texts.get(`${TEXTS}.copy`, position), <CopyIcon />, onCopyItem)}
        {hasRemove && button(texts.get(`${TEXTS}.remove`, position), <BinIcon />, onRemoveItem)}
      </Buttons>
    </Item>
  );
}

/**
 * The fields ask for 260px and grow; where the buttons no longer fit beside them, they wrap below
 * and stay at the end of the line.
 */
const Item = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 6px;
  justify-content: flex-end;
  padding-block-end: 12px;
  margin-block-end: 12px;
  border-block-end: 1px solid ${colors.borderSolid};
`;

const Buttons = styled.div`
  display: flex;
  gap: 6px;
`;

/**
 * Clipping hides the labels from sight but keeps them for screen readers, which display: none
 * would not. The min-width of 0 lets the fields shrink below the width of their content.
 */
const Fields = styled.div`
  flex: 1 1 260px;
  min-width: 0;

  .ui-commons__config-input__row {
    flex-wrap: wrap;
    margin-bottom: 12px;

    &:last-child {
      margin-bottom: 0;
    }
  }

  .ui-commons__config-input__label {
    flex-basis: 100%;
    padding-block: 0 8px;
  }

  /* The place of an entry tells what it is; its name is for those who do not see the place. */
  > * > :is(label, .ui-commons__config-input__label),
  > fieldset > legend,
  > * > fieldset > legend {
    position: absolute;
    clip-path: inset(50%);
  }
`;
