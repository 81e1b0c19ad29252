/*
 * Draws a page of buttons that open the older and newer dialogs, bottom sheets, growls and
 * loaders. Two styles of opening meet here. The legacy Dialog, Loader and growl are started by a
 * plain call in a click handler and leave no trace in React state. ConfirmDialog and
 * ModalBottomSheet are React components that need a flag from their parent, which the local Opener
 * holds for them. The tables at the top feed the buttons: the key becomes the button's label, the
 * value what is opened.
 */
import { useState } from 'react';
import { Dialog, type DialogOptions } from '@/design/legacy/Dialog';
import { showGrowl } from '@/design/legacy/Growl';
import { Loader } from '@/design/legacy/Loader';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { ConfirmDialog } from '@/design/shared/controls/ConfirmDialog';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import { Button } from '@/design/system';
import { Row } from '../Row';

/**
 * The index marks the second entry, so “Copy the link” is the disabled one. The text serves as the
 * id too, so two entries must not share a text.
 */
const ITEMS = ['Edit', 'Copy the link', 'Delete'].map((text, index) => ({
  id: text,
  text,
  disabled: index === 1,
}));

/**
 * In the Select entry the disabled flag is taken off each item and turned into a class list: “Copy
 * the link” gets ['disabled'], “Edit” gets an empty list. The other fields pass through unchanged.
 */
const DIALOGS: Record<string, DialogOptions> = {
  Alert: { headline: 'The page was moved', content: 'You find it in the folder “Archive” from now on.' },
  Confirm: {
    type: 'confirm',
    headline: 'Delete this comment?',
    content: 'It cannot be brought back.',
    okButtonText: 'Delete',
    okButtonClass: 'negative',
  },
  Select: {
    type: 'select',
    headline: 'Comment',
    items: ITEMS.map(({ disabled, ...item }) => ({ ...item, classes: disabled ? ['disabled'] : [] })),
  },
  'Late content': {
    type: 'confirm',
    headline: 'Terms of use',
    content: new Promise((resolve) => setTimeout(() => resolve('<p>Here they are.</p>'.repeat(30)), 800)),
  },
};

/**
 * The keys are more than labels: each is handed to showGrowl as the type, so renaming one changes
 * the growl that is asked for.
 */
const NOTICES = {
  error: 'The picture could not be saved. Please try again.',
  success: 'Your comment is published.',
  warning: 'You are offline. <a href="#dialogs">What works now?</a>',
  light: 'Saving …',
};

/**
 * Each click builds a new Dialog from a copy of the shared options. skipNavigation comes after the
 * spread, so it wins over an entry that sets its own.
 */
export function Dialogs() {
  return (
    <>
      <Row title="Dialog">
        {Object.entries(DIALOGS).map(([name, options]) => (
          <Button
            key={name}
            variant="secondary"
            onClick={() => new Dialog({ ...options, skipNavigation: true })}
          >
            {name}
          </Button>
        ))}
      </Row>
      <Row title="ConfirmDialog, ModalBottomSheet">
        <Opener text="ConfirmDialog">
          {(isShown, onClose) => (
            <ConfirmDialog
              isShown={isShown}
              onClose={onClose}
              onSubmit={onClose}
              title="Leave the group?"
              description="You no longer see what its members write."
              confirmButtonTitle="Leave"
              cancelButtonTitle="Cancel"
            />
          )}
        </Opener>
        <Opener text="ModalBottomSheet">
          {(isOpen, onClose) => (
            <ModalBottomSheet isOpen={isOpen} onClose={onClose} aria-labelledby="dialog-title">
              <div className="ds-modal-bottom-sheet-confirmation-dialog">
                <div className="ds-modal-bottom-sheet-confirmation-dialog__content">
                  <h2 id="dialog-title" className="ds-modal-bottom-sheet-confirmation-dialog__title">
                    Remove the offline copy?
                  </h2>
                  <p className="ds-modal-bottom-sheet-confirmation-dialog__text">The page itself stays.</p>
                </div>
                <div className="ds-modal-bottom-sheet-confirmation-dialog__button-container">
                  <Button onClick={onClose}>Remove</Button>
                  <Button variant="secondary" onClick={onClose}>
                    Cancel
                  </Button>
                </div>
              </div>
            </ModalBottomSheet>
          )}
        </Opener>
      </Row>
      <Row title="Growl">
        {Object.entries(NOTICES).map(([type, text]) => (
          <Button
            key={type}
            variant="secondary"
            onClick={() => showGrowl(text, { type, hideExisting: false })}
          >
            {type}
          </Button>
        ))}
      </Row>
      <Row title="Loader">
        <div style={{ position: 'relative', width: 120, height: 80, background: '#f3f3f4' }}>
          <LoaderComponent />
        </div>
        <Button
          variant="secondary"
          onClick={() => {
            // Each click makes its own loader, and the closure below keeps hold of it, so that the
            // timer hides this one and not a later one.
            const loader = new Loader({ blocking: true, message: 'Loading' });
            // Nothing else here hides the loader, so the timer is what ends the blocking state,
            // after 1.5 seconds.
            setTimeout(() => loader.hide(), 1500);
          }}
        >
          Blocking
        </Button>
      </Row>
    </>
  );
}

interface OpenerProps {
  text: string;
  /**
   * Called on each render of the Opener, also while closed, so the dialog stays mounted and has to
   * heed the flag itself.
   */
  children: (isOpen: boolean, close: () => void) => React.ReactNode;
}

/**
 * Each Opener has a flag of its own, so the two dialogs open and close independently. The content
 * gets only a way to close; opening is left to the button.
 */
function Opener({ text, children }: OpenerProps) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Button variant="secondary" onClick={() => setIsOpen(true)}>
        {text}
      </Button>
      {children(isOpen, () => setIsOpen(false))}
    </>
  );
}
