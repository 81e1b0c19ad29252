/*
 * Draws the search field for contacts. It keeps no query itself: the caller passes the text in as
 * `value` and learns of changes through `onChange`.
 */
import { useRef } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { StyledSearch } from '@/design/shared/controls/StyledSearch';

interface ContactSearchProps {
  value: string;
  onChange: (text: string) => void;
}

export function ContactSearch({ value, onChange }: ContactSearchProps) {
  const texts = useTexts();
  const input = useRef<HTMLInputElement>(null);
  return (
    <SearchContainer>
      <StyledSearch
        ref={input}
        aria-label={texts.get('search-contacts')}
        placeholder={texts.get('search.generic.placeholder')}
        externalValue={value}
        onQuery={onChange}
        onClear={() => {
          // Puts the focus back into the field, so that one can type on straight after clearing
          // it.
          input.current?.focus();
          onChange('');
        }}
      />
    </SearchContainer>
  );
}

const SearchContainer = styled.div`
  flex: none;
  padding: 12px 16px;
  border-bottom: 1px solid #eee;
`;
