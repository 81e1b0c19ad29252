import type { ReactNode } from 'react';
import { ModalContainer } from '@/design/shared/controls/ModalContainer';
import { renderOver } from '@/design/shared/renderOver';

interface ModalOptions {
  render: (close: () => void) => ReactNode;
  /** It has faded. */
  onClosed?: () => void;
}

/** Opens a dialog over the page and whatever else lies there. Each has a root of its own. */
export function openModal({ render, onClosed }: ModalOptions): void {
  renderOver((end) => (
    <ModalContainer
      onAfterClose={() => {
        end();
        onClosed?.();
      }}
      render={render}
    />
  ));
}
