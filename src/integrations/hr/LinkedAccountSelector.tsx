/*
 * Draws a button that opens a modal with the accounts, and reports the one that was picked. It
 * keeps only whether the modal is open; the selection belongs to the parent, which passes it back
 * as `selectedId`.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { CollectionIcon, GhostButton, Pill } from '@/design/system';
import type { LinkedAccount } from './accounts';
import { ExtList, ExtListItem } from './kit/ExtList';
import { ExtModal } from './kit/ExtModal';

const TEXTS = 'merge-dev.components.linked-account-selector';

/**
 * An id that is not among the accounts marks no row, and all of them can then be picked.
 */
interface LinkedAccountSelectorProps {
  accounts: LinkedAccount[];
  selectedId: string;
  onSelect: (id: string) => void;
}

export function LinkedAccountSelector({ accounts, selectedId, onSelect }: LinkedAccountSelectorProps) {
  const texts = useTexts();
  const [isOpen, setIsOpen] = useState(false);
  const title = texts.get(`${TEXTS}.select-data-source`);
  // Closes the modal itself, so the parent only has to take the id. React batches both updates
  // when they come from the same click.
  const choose = (id: string) => {
    setIsOpen(false);
    onSelect(id);
  };
  return (
    <>
      <GhostButton
        type="button"
        className="ext-full-width"
        icon={<CollectionIcon />}
        onClick={() => setIsOpen(true)}
      >
        {title}
      </GhostButton>
      <ExtModal
        title={title}
        isOpen={isOpen}
        onClose={() => setIsOpen(false)}
        desktopCloseButtonText={texts.get('cancel')}
      >
        <ExtList size="large">
          {accounts.map(({ accountId, name, integration }) => {
            // The selected row gets no handler, so `ExtListItem` draws it as plain content instead
            // of a button and the same account cannot be chosen again.
            const isSelected = accountId === selectedId;
            return (
              <ExtListItem
                key={accountId}
                variant={isSelected ? 'selected' : 'base'}
                onClick={isSelected ? undefined : () => choose(accountId)}
              >
                <span className="ext-account">
                  {name && <strong>{name}</strong>}
                  <span>{integration}</span>
                </span>
                {isSelected && <Pill variant="blue">{texts.get(`${TEXTS}.currently-selected`)}</Pill>}
              </ExtListItem>
            );
          })}
        </ExtList>
      </ExtModal>
    </>
  );
}
