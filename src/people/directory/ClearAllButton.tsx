import styled from 'styled-components';
import { useTexts } from '@/core/adapters';

interface ClearAllButtonProps {
  onPress?: () => void;
  disabled?: boolean;
  /** On the ground of the header. */
  inverted?: boolean;
}

export function ClearAllButton({ onPress, disabled = false, inverted = false }: ClearAllButtonProps) {
  const texts = useTexts();
  return (
    <TextButton type="button" disabled={disabled} $inverted={inverted} onClick={onPress}>
      {texts.get('network.clear-all')}
    </TextButton>
  );
}

const TextButton = styled.button<{ $inverted: boolean }>`
  flex: none;
  min-height: 40px;
  /* The text stands where other texts begin and end. */
  margin: 0 ${({ $inverted }) => ($inverted ? 0 : '-8px')};
  padding: 0 8px;
  border: 0;
  border-radius: 6px;
  background: none;
  color: ${({ $inverted }) => ($inverted ? 'inherit' : 'var(--app-primary-strong)')};
  font-weight: 500;
  font-size: 14px;
  cursor: pointer;

  .mouse &:enabled:hover {
    text-decoration: underline;
  }

  &:disabled {
    color: ${({ $inverted }) => ($inverted ? 'inherit' : 'var(--app-text-quiet)')};
    opacity: ${({ $inverted }) => ($inverted ? 0.5 : 1)};
    cursor: default;
  }
`;
