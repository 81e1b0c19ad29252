import { useTexts } from '@/core/adapters';
import { StyledSearch } from '@/design/shared/controls/StyledSearch';

interface SearchFieldProps {
  value: string;
  /** What is searched, when it is not the whole directory. */
  subject?: string;
  onChange: (text: string) => void;
}

export function SearchField({ value, subject, onChange }: SearchFieldProps) {
  const texts = useTexts();
  const label = subject ? texts.get('search.placeholder', subject) : texts.get('Search.placeholder');
  return (
    <StyledSearch
      id="searchInput"
      autoComplete="off"
      // Not by a label: it would lead to the first of several fields.
      aria-label={label}
      placeholder={label}
      externalValue={value}
      onQuery={onChange}
      onClear={() => onChange('')}
    />
  );
}
