/*
 * Shows the same title and content as a bottom sheet when `App.isMobile` holds, and as a dialog
 * with a footer button otherwise. Neither form keeps an open state of its own: the buttons only
 * call `onClose`, and the caller's `isOpen` decides what is shown.
 */
import { type ReactNode, useId } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import { CloseIcon, IconButton, Modal } from '@/design/system';
import './kit.css';

interface ExtModalProps {
  title: string;
  isOpen: boolean;
  /** Asked for by everything that closes it; the caller takes back `isOpen`. */
  onClose: () => void;
  /**
   * Labels the footer button of the dialog. The sheet has an icon button in its header instead,
   * named by the shared text `close`.
   */
  desktopCloseButtonText: string;
  children: ReactNode;
}

/** A sheet on phones, a dialog everywhere else. */
export function ExtModal({ desktopCloseButtonText, ...props }: ExtModalProps) {
  const { title, isOpen, onClose, children } = props;
  // `props` no longer holds the footer text here, as the sheet has no place for it.
  if (App.isMobile) return <Sheet {...props} />;
  return (
    <Modal
      title={title}
      isOpen={isOpen}
      onCancel={onClose}
      className="ext-modal-desktop-wrapper"
      overlayClassName="ext-modal-overlay"
      scroll
      footerButtonText={desktopCloseButtonText}
      onFooterButtonClick={onClose}
    >
      {children}
    </Modal>
  );
}

function Sheet({ title, isOpen, onClose, children }: Omit<ExtModalProps, 'desktopCloseButtonText'>) {
  // Lets the heading name the sheet for screen readers; `useId` keeps the ids apart when several
  // sheets are mounted.
  const id = useId();
  const close = useTexts().get('close');
  return (
    <ModalBottomSheet
      isOpen={isOpen}
      onClose={onClose}
      className="ext-modal-mobile-wrapper"
      aria-labelledby={id}
    >
      <header>
        <h2 id={id}>{title}</h2>
        <IconButton type="button" variant="secondary" title={close} icon={<CloseIcon />} onClick={onClose} />
      </header>
      <div className="ext-modal-body">{children}</div>
    </ModalBottomSheet>
  );
}
