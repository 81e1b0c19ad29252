import { type ChangeEvent, useState } from 'react';

/**
 * The text of a field that writes into a block. Blocks are drawn a moment after they changed: a field that waited for
 * that would put the cursor behind the last letter each time.
 */
export function useFieldText(stored: string, store: (text: string) => void) {
  const [known, setKnown] = useState(stored);
  const [value, setValue] = useState(stored);
  if (stored !== known) {
    setKnown(stored);
    setValue(stored);
  }
  const onChange = ({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => {
    setValue(target.value);
    store(target.value);
  };
  return { value, onChange };
}
