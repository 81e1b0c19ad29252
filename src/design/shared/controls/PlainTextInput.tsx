import styled from 'styled-components';

/** A text input without a look of its own, for fields that draw their frame around it. */
export const PlainTextInput = styled.input`
  min-width: 0;
  margin: 0;
  padding: 0;
  border: 0;
  outline: none;
  background: none;
  color: inherit;
  font: inherit;
  appearance: none;

  &::-webkit-search-cancel-button {
    display: none;
  }
`;
