import type { User } from '@/auth/session/types';
import { type BranchProfileField, plainValue } from './fieldValues';

export interface FieldRowData {
  field: BranchProfileField;
  value: string;
  isEditable: boolean;
  /** The field's name, or "fullName" where both names stand in one row. */
  name: string;
  /** Where the row stands: beside the picture, or in one of two columns below it. */
  place: 'aside-avatar' | 'on-left' | 'on-right' | undefined;
}

/** The rows of a profile in their order. Others see what somebody has told, and always the name. */
export function rowsOf(fields: BranchProfileField[], user: User, isMyself: boolean): FieldRowData[] {
  const values = (user.profile ?? {}) as Record<string, unknown>;
  let index = 0;
  return fields.flatMap((field) => {
    const { slug, type, readOnly, visible } = field;
    const isEditable = isMyself && !readOnly;
    const value = plainValue(values[slug]);
    const isShown = isEditable || (slug !== 'lastName' && (value.trim() !== '' || slug === 'firstName'));
    if (!visible || !isShown || type === 'image') return [];
    const place = placeOf(index, isEditable);
    // First and last name share a line.
    const isFirstName = slug === 'firstName';
    if (!isFirstName || !isEditable) index++;
    return [{ field, value, isEditable, name: isFirstName && !isEditable ? 'fullName' : slug, place }];
  });
}

function placeOf(index: number, isEditable: boolean): FieldRowData['place'] {
  if (index === 1 || (index === 0 && !isEditable)) return 'aside-avatar';
  if (index === 0) return undefined;
  return index % 2 === 0 ? 'on-left' : 'on-right';
}
