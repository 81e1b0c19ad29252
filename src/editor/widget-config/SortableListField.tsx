/*
 * Edits an array of records inside the surrounding form. The form library holds the rows, the
 * sortable list changes their order or removes them by index, and the button below appends one. A
 * new row takes the focus in its `title` field: with two rows present, that is `name.2.title`,
 * since the length is read before the row is added. No control is passed in, so a form context
 * must stand around it.
 */
import { nanoid } from 'nanoid';
import type { ReactNode } from 'react';
import { useFieldArray } from 'react-hook-form';
import styled from 'styled-components';
import { PlusIcon } from '@/design/system';
import { FormErrorMessage } from './fields';
import { accent, focusRing } from './frame';
import { SortableList, SortableRow } from './SortableList';

/** What a list begins with, and gets with its button. */
export const newItem = () => ({ id: nanoid() });

interface SortableListFieldProps {
  name: string;
  /** The fields of a row. */
  renderItem: (item: { id: string }, index: number) => ReactNode;
  addItemLabel: string;
}

type Listed = { [name: string]: Array<{ id: string }> };

/** A list of records in their order. */
export function SortableListField({ name, renderItem, addItemLabel }: SortableListFieldProps) {
  // The library writes a generated key into each entry, under `id` unless told otherwise. Under
  // `key` it leaves the record's own `id` alone, which serves as React key and drag id.
  const { fields, append, remove, move } = useFieldArray<Listed, string, 'key'>({ name, keyName: 'key' });
  return (
    <>
      <SortableList items={fields} onMove={move}>
        {fields.map((item, index) => (
          <SortableRow key={item.id} id={item.id} position={index + 1} onRemove={() => remove(index)}>
            {renderItem(item, index)}
          </SortableRow>
        ))}
      </SortableList>
      <FormErrorMessage name={name} />
      <AddItemButton
        type="button"
        data-testid="add-panel-button"
        onClick={() => append(newItem(), { focusName: `${name}.${fields.length}.title` })}
      >
        <PlusIcon />
        {addItemLabel}
      </AddItemButton>
    </>
  );
}

export const AddItemButton = styled.button`
  display: flex;
  gap: 12px;
  align-items: center;
  justify-content: center;
  margin: 4px auto 0;
  padding: 8px 12px;
  border: 0;
  border-radius: 3px;
  background: none;
  color: ${accent};
  font-size: 14px;
  line-height: 21px;
  cursor: pointer;

  &:focus-visible {
    ${focusRing}
  }
`;
