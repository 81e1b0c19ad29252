/*
 * Draws the top of a bottom sheet: a sign, the title and a button that closes. It keeps no state;
 * the sheet's owner reacts to onClose. The id lands on the heading, where the aria-labelledby of
 * the sheet can find it.
 */
import type { ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { CloseIcon, IconGhostButton } from '@/design/system';

interface SheetHeaderProps {
  /** Of the title, which names the sheet. */
  id: string;
  title: string;
  /** Stands before the title. */
  sign: ReactNode;
  onClose: () => void;
}

export function SheetHeader({ id, title, sign, onClose }: SheetHeaderProps) {
  const texts = useTexts();
  return (
    <header>
      {sign}
      <h1 id={id}>{title}</h1>
      <IconGhostButton
        type="button"
        variant="secondary"
        icon={<CloseIcon />}
        title={texts.get('navigation.close')}
        aria-label={texts.get('navigation.close')}
        onClick={onClose}
      />
    </header>
  );
}
