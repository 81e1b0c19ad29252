/*
 * Draws a search input whose text is held by the caller: typing reports the new text through
 * onChange, and submitting takes the focus away before the caller's onSubmit runs.
 */
import { useTexts } from '@/core/adapters';
import { blur } from '@/core/ui/forms';
import { SearchInput } from '@/design/system';

interface MobileSearchFieldProps {
  id?: string;
  value: string;
  /**
   * Also called with an empty text when the field is cleared, without a call of onSubmit.
   */
  onChange: (text: string) => void;
  onSubmit: () => void;
}

/** The search field of phones. Its search key puts the keyboard away. */
export function MobileSearchField({ id, value, onChange, onSubmit }: MobileSearchFieldProps) {
  const texts = useTexts();
  const submit = () => {
    blur();
    onSubmit();
  };
  return (
    <SearchInput
      id={id}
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
