/*
 * Shows the language panel in a modal and marks the body with a class while it is mounted. The
 * panel reports when its confirmation is open, and until that is answered the modal ignores its
 * own cancelling.
 */
import { useEffect, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { Modal } from '@/design/system';
import { LanguagePanel, type LanguagePanelProps } from './LanguagePanel';

const OPEN_CLASS = 'multi-language-chooser-add-remove-language-modal-open';

/** The panel in a window of its own. */
export function LanguageAddRemoveModal(props: LanguagePanelProps) {
  const { action, onCancel } = props;
  const texts = useTexts();
  const [isAsking, setIsAsking] = useState(false);
  useEffect(() => {
    document.body.classList.add(OPEN_CLASS);
    // Without this the class would outlive the modal.
    return () => document.body.classList.remove(OPEN_CLASS);
  }, []);
  return (
    <Modal
      isOpen
      scroll
      hideFooter
      className="language-modal"
      title={texts.get(`selects.locale-select.${action}-locale.label`)}
      // The question above it is meant.
      onCancel={() => !isAsking && onCancel()}
    >
      <LanguagePanel {...props} setSecondModalIsOpen={setIsAsking} />
    </Modal>
  );
}
