import { useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { useLatest } from '@/design/shared/hooks';
import { CloseIcon } from '@/design/system';
import type { SearchPanelProps } from './SearchField';
import './field.css';

/** What the field does beside searching: it can be emptied, and closes its panel when the keyboard leaves. */
export function FieldHelp({ container, term, setTerm, setIsOpen }: SearchPanelProps) {
  const texts = useTexts();
  const close = useLatest(() => setIsOpen(false));
  useEffect(() => {
    const element = container.current;
    const onFocusOut = ({ relatedTarget }: FocusEvent) => {
      if (relatedTarget && !element?.contains(relatedTarget as Node)) close.current();
    };
    const onKeyUp = ({ key }: KeyboardEvent) => {
      if (key !== 'Escape') return;
      // The hit or button that has the focus goes with the panel.
      element?.querySelector('input')?.focus();
      close.current();
    };
    element?.addEventListener('focusout', onFocusOut);
    element?.addEventListener('keyup', onKeyUp);
    return () => {
      element?.removeEventListener('focusout', onFocusOut);
      element?.removeEventListener('keyup', onKeyUp);
    };
  }, [container, close]);

  const clear = () => {
    setTerm('');
    setIsOpen(false);
    container.current?.querySelector('input')?.focus();
  };
  if (!term) return null;
  return (
    <button
      type="button"
      className="search-clear"
      title={texts.get('search.clear')}
      aria-label={texts.get('search.clear')}
      onClick={clear}
    >
      <CloseIcon />
    </button>
  );
}
