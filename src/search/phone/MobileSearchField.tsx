/*
 * Wraps the search input for phones without keeping any text itself. Typing and clearing both go
 * through onChange, clearing as an empty text, so the caller has a single place where the value
 * changes.
 */
import { useTexts } from '@/core/adapters';
import { blur } from '@/core/ui/forms';
import { SearchInput } from '@/design/system';
import { FIELD_ID } from './PhoneSearchPage';

interface MobileSearchFieldProps {
  value: string;
  onChange: (text: string) => void;
  onSubmit: () => void;
}

/** The results follow what is typed: the search key puts the keyboard away. */
export function MobileSearchField({ value, onChange, onSubmit }: MobileSearchFieldProps) {
  const texts = useTexts();
  // Lets go of the field first, so the keyboard is already leaving when the caller's onSubmit
  // runs.
  const submit = () => {
    blur();
    onSubmit();
  };
  return (
    <SearchInput
      id={FIELD_ID}
      name="search"
      value={value}
      placeholder={texts.get('search.title')}
      aria-label={texts.get('search.input.aria-label')}
      cancelButtonTitle={texts.get('search.cancel.aria-label')}
      enterKeyHint="search"
      autoComplete="off"
      width="100%"
      onChange={(event) => onChange(event.target.value)}
      onClear={() => onChange('')}
      onSubmit={submit}
    />
  );
}
