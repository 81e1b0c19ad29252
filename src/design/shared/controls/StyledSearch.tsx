import {
  type ChangeEvent,
  type FormEvent,
  type InputHTMLAttributes,
  type KeyboardEvent,
  type MouseEvent,
  type Ref,
  type SyntheticEvent,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { isComposing } from '@/core/ui/composing';
import { useLatest } from '../hooks';
import { IconGlyph } from '../icons/IconGlyph';
import { colors } from '../theme/colors';
import { IconFontButton } from './IconFontButton';
import { PlainTextInput } from './PlainTextInput';

interface StyledSearchProps extends Omit<InputHTMLAttributes<HTMLInputElement>, 'height'> {
  initialValue?: string;
  /** Replaces the text whenever it changes to a defined value. */
  externalValue?: string;
  onQuery?: (text: string) => void;
  onEnter?: (event: SyntheticEvent) => void;
  onClear?: (event: MouseEvent) => void;
  /** The magnifier is a button. */
  desktop?: boolean;
  enableDebounce?: boolean;
  debounceDelay?: number;
  height?: number;
  ref?: Ref<HTMLInputElement>;
}

/** The older search field, with its magnifier at the start and a button that empties it at the end. */
export function StyledSearch({
  initialValue = '',
  externalValue,
  onQuery,
  onEnter,
  onClear,
  desktop = false,
  enableDebounce = false,
  debounceDelay = 200,
  height = 40,
  className,
  ref,
  ...attributes
}: StyledSearchProps) {
  const texts = useTexts();
  const input = useRef<HTMLInputElement>(null);
  const [text, setText] = useState(externalValue ?? initialValue);
  const [lastExternalValue, setLastExternalValue] = useState(externalValue);
  const report = useReport(onQuery, enableDebounce ? debounceDelay : 0);
  useImperativeHandle(ref, () => input.current as HTMLInputElement);

  if (externalValue !== lastExternalValue) {
    setLastExternalValue(externalValue);
    if (externalValue !== undefined) setText(externalValue);
  }

  const onChange = (event: ChangeEvent<HTMLInputElement>) => {
    setText(event.target.value);
    report(event.target.value);
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    // A phone's own keys would go on covering what was found.
    if (App.isMobile) input.current?.blur();
    onEnter?.(event);
  };
  const clear = (event: MouseEvent) => {
    report.cancel();
    setText('');
    onClear?.(event);
  };
  // Some phones tell of their search key in this way alone.
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    event.stopPropagation();
    input.current?.blur();
  };

  return (
    <SearchForm
      role="search"
      action="."
      className={className}
      $height={height}
      onSubmit={onSubmit}
      onClick={() => input.current?.focus()}
    >
      {desktop ? (
        <SearchButtonStyled
          type="button"
          char="S"
          label={texts.get('search-glass-button')}
          onClick={onEnter}
        />
      ) : (
        <SearchIconStyled char="S" label={texts.get('search-glass-icon')} />
      )}
      <SearchInput
        type="search"
        name="search"
        autoComplete="off"
        aria-label={texts.get('search-input')}
        onKeyDown={onKeyDown}
        {...attributes}
        ref={input}
        value={text}
        onChange={onChange}
      />
      {text && (
        <CancelButtonStyled
          type="button"
          char="c"
          label={texts.get('search-clear-button')}
          onMouseDown={(event) => event.preventDefault()}
          onClick={clear}
        />
      )}
    </SearchForm>
  );
}

/** Reports at once without a delay; with one only the last text of a burst, and nothing after the field is gone. */
function useReport(onQuery: StyledSearchProps['onQuery'], delay: number) {
  const latest = useLatest(onQuery);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const cancel = () => clearTimeout(timer.current);
  useEffect(() => () => clearTimeout(timer.current), []);
  const report = (text: string) => {
    cancel();
    if (delay > 0) timer.current = setTimeout(() => latest.current?.(text), delay);
    else latest.current?.(text);
  };
  return Object.assign(report, { cancel });
}

const SearchForm = styled.form<{ $height: number }>`
  display: flex;
  align-items: center;
  height: ${({ $height }) => $height}px;
  border: 1px solid ${colors.borderSolid};
  border-radius: 4px;
  background: ${colors.backgroundPrimary};
  color: ${colors.textPrimary};
  cursor: text;
  transition:
    border-color 150ms,
    box-shadow 150ms;

  &:hover {
    border-color: ${colors.grey};
  }

  &:focus-within {
    border-color: ${colors.borderSolid};
    box-shadow: 0 2px 8px rgba(23, 23, 25, 0.16);
  }

  button {
    flex: none;
    height: 100%;
    font-size: 18px;
  }
`;

const SearchButtonStyled = styled(IconFontButton)`
  color: ${colors.textTertiary};
`;

const SearchIconStyled = styled(IconGlyph)`
  flex: none;
  width: 40px;
  color: ${colors.textTertiary};
  font-size: 18px;
  text-align: center;
`;

const SearchInput = styled(PlainTextInput)`
  flex: 1;
  height: 100%;
  /* Words of the other direction begin at this end. */
  padding-inline-end: 8px;
  font-size: 16px;

  &::placeholder {
    color: ${colors.textPlaceholder};
    opacity: 1;
  }
`;

const CancelButtonStyled = styled(IconFontButton)`
  width: 40px;
  color: ${colors.textTertiary};
`;
