/*
 * Offers three ways to order the groups and reports the chosen one to the parent, which owns the
 * order in use. With enough room a select reports each choice at once. In a narrow window an icon
 * button opens a sheet, where a choice is first held in `pending` and reported by the button at
 * the end.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import {
  Button,
  CloseIcon,
  IconButton,
  IconGhostButton,
  RadioGroup,
  SingleSelect,
  SortIcon,
} from '@/design/system';
import { useIsNarrow } from './useIsNarrow';

/**
 * The type below is derived from this list, and both layouts build their options from it in this
 * order. A new entry also needs a text under `my-groups.sorting.` with the same id.
 */
const SORTINGS = ['name_ASC', 'created_DESC', 'updated_DESC'] as const;
export type GroupSorting = (typeof SORTINGS)[number];

interface Props {
  sorting: GroupSorting;
  onChange: (sorting: GroupSorting) => void;
}

/** Orders the groups: a list to choose from, or where there is little room a sheet. */
export function MyGroupsSorting({ sorting, onChange }: Props) {
  const texts = useTexts();
  const isNarrow = useIsNarrow();
  const [isOpen, setOpen] = useState(false);
  // Held apart from `sorting`, so that trying the radio buttons does not reorder the groups behind
  // the sheet.
  const [pending, setPending] = useState<GroupSorting>('name_ASC');
  const label = (id: GroupSorting) => texts.get(`my-groups.sorting.${id}`);
  const title = texts.get('my-groups.sorting');

  // The hooks all stand above this return. Their number must not change when the window is resized
  // from one layout to the other.
  if (!isNarrow) {
    return (
      <div className="sorting">
        <span className="sr-only" id="my-groups-sorting">
          {title}
        </span>
        <SingleSelect
          options={SORTINGS.map((id) => ({ id }))}
          value={{ id: sorting }}
          optionLabel={({ id }) => label(id)}
          onChange={({ id }) => onChange(id)}
          icon={<SortIcon />}
          ariaLabelledBy="my-groups-sorting"
        />
      </div>
    );
  }

  const close = () => setOpen(false);
  const apply = texts.get('my-groups.sorting.apply');
  return (
    <>
      <IconButton
        type="button"
        variant="secondary"
        className="sorting"
        icon={<SortIcon />}
        title={title}
        aria-haspopup="dialog"
        onClick={() => setOpen(true)}
      />
      <ModalBottomSheet
        isOpen={isOpen}
        onClose={close}
        className="my-groups-sheet"
        aria-labelledby="my-groups-sheet-title"
      >
        <div className="heading">
          <SortIcon />
          <h2 id="my-groups-sheet-title">{title}</h2>
          <IconGhostButton
            type="button"
            variant="secondary"
            icon={<CloseIcon />}
            title={texts.get('my-groups.sorting.close')}
            onClick={close}
          />
        </div>
        <RadioGroup
          groupDescription={texts.get('my-groups.sorting.sort-by')}
          options={SORTINGS.map((id) => ({
            name: 'sorting',
            value: id,
            label: label(id),
            checked: id === pending,
          }))}
          onChange={({ target }) => setPending(target.value as GroupSorting)}
        />
        <Button
          type="button"
          title={apply}
          onClick={() => {
            // The only place where the sheet reports an order. The close icon and `onClose` just
            // shut it.
            onChange(pending);
            close();
          }}
        >
          {apply}
        </Button>
      </ModalBottomSheet>
    </>
  );
}
