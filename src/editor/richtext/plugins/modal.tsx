import type { ReactNode } from 'react';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { AppProviders } from '@/design/shared/AppProviders';
import { ModalContainer } from '@/design/shared/controls/ModalContainer';

interface ModalOptions {
  render: (close: () => void) => ReactNode;
  /** It has faded. */
  onClosed?: () => void;
}

/** Opens a dialog over the page and whatever else lies there. Each has a root of its own. */
export function openModal({ render, onClosed }: ModalOptions): void {
  const host = DomUtil.createEl('div', null, null, null, document.body);
  const end = () => {
    safeUnmount(host);
    host.remove();
    onClosed?.();
  };
  void renderInto(
    host,
    <AppProviders>
      <ModalContainer onAfterClose={end} render={render} />
    </AppProviders>,
  );
}
