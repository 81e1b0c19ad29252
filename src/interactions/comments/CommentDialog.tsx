/*
 * Shows a confirmation dialog for an action on a comment, runs the action once it is confirmed,
 * and settles a promise when the dialog closes. `askAndCarryOut` picks one of two dialogs: a plain
 * question for a single action, or a radio choice between removing and deleting. Both hand their
 * texts and a callback to `CommentConfirmDialog`, which owns the busy state and the order of
 * running and closing. The operation itself is `carryOut`; the components here hold nothing but
 * the current choice and whether it is running.
 */
import { type ReactNode, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { useCloseOnNavigate } from '@/core/react/useOnNavigate';
import { ButtonFlavor, FlavorButton } from '@/design/shared/controls/FlavorButton';
import { SharedModal } from '@/design/shared/controls/SharedModal';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { renderOver } from '@/design/shared/renderOver';
import type { CommentModel } from './CommentModel';
import { CommentAction, isReportedAndVisible } from './commentMenu';
import { type ConfirmedAction, carryOut } from './commentOperations';
import { APPROVE_REPORTED, type Kind, PLACEHOLDER, QUESTIONS } from './commentQuestions';

/**
 * Start of the text keys for the remove-or-delete dialog. With kind `reply`, the description of
 * removing is looked up under `comment.action.remove.dialog.description.reply`.
 */
const DIALOG = 'comment.action';

/** Asks before something is done to a comment, and does it. Resolves when the dialog has closed. */
export function askAndCarryOut(
  action: ConfirmedAction | typeof CommentAction.RemoveAndDelete,
  comment: CommentModel,
): Promise<void> {
  // The promise carries no value, and cancelling resolves it just as confirming does. A caller
  // that must know whether something was done has to look at the comment instead.
  return new Promise((resolve) => {
    renderOver((end) => {
      // One way out for cancel, confirm and navigation. `end` is called before `resolve`, so
      // whoever awaits the promise goes on after the overlay has been told to end. A second call
      // does nothing more to the promise, as it settles once.
      const onClose = () => {
        end();
        resolve();
      };
      return action === CommentAction.RemoveAndDelete ? (
        <RemoveOrDeleteCommentDialog {...{ comment, onClose }} />
      ) : (
        <ActionDialog {...{ action, comment, onClose }} />
      );
    });
  });
}

interface DialogProps {
  comment: CommentModel;
  onClose: () => void;
}

function ActionDialog({ action, comment, onClose }: DialogProps & { action: ConfirmedAction }) {
  const texts = useTexts();
  // Approving a comment that is reported and still visible gets its own wording. Approving in any
  // other state falls back to the entry in `QUESTIONS`, like the other actions. The action that is
  // carried out is the same either way.
  const isApproval = action === CommentAction.Approve && isReportedAndVisible(comment);
  // `content` is a function of the kind and yields text keys. Keys that begin with `PLACEHOLDER`
  // are drawn as a preview of the comment, the others as plain paragraphs, so the prefix of a key
  // decides its look. Keys also serve as React keys and must not repeat within one question.
  const { title, content, confirm, isNegative } = isApproval ? APPROVE_REPORTED : QUESTIONS[action];
  return (
    <CommentConfirmDialog
      title={texts.get(title)}
      content={content(kindOf(comment)).map((key) =>
        key.startsWith(PLACEHOLDER) ? (
          <CommentPlaceholderPreview key={key} text={texts.get(key)} />
        ) : (
          <p key={key}>{texts.get(key)}</p>
        ),
      )}
      confirmButtonLabel={texts.get(confirm)}
      confirmButtonFlavor={isNegative ? ButtonFlavor.NEGATIVE : ButtonFlavor.DEFAULT}
      onConfirm={() => carryOut(action, comment)}
      onClose={onClose}
    />
  );
}

type RemoveDeleteChoice = typeof CommentAction.Remove | typeof CommentAction.Delete;

/** Moderators who may do either choose here. */
function RemoveOrDeleteCommentDialog({ comment, onClose }: DialogProps) {
  const texts = useTexts();
  // Starts with removing, so deleting takes a deliberate switch, which also turns the confirm
  // button to the negative flavor.
  const [choice, setChoice] = useState<RemoveDeleteChoice>(CommentAction.Remove);
  const kind = kindOf(comment);
  // Spread into both options so that they share one state: selecting one deselects the other.
  const option = { selectedOption: choice, setSelectedOption: setChoice };
  return (
    <CommentConfirmDialog
      content={
        <fieldset className="comment-dialog-options">
          <legend className="sr-only">{texts.get(`${DIALOG}.remove.dialog.label`)}</legend>
          <RemoveDeleteOption
            {...option}
            id={CommentAction.Remove}
            label={texts.get(`${DIALOG}.remove.dialog.title`)}
            description={texts.get(`${DIALOG}.remove.dialog.description.${kind}`)}
          >
            <CommentPlaceholderPreview text={texts.get(`${PLACEHOLDER}.removed`)} />
          </RemoveDeleteOption>
          <RemoveDeleteOption
            {...option}
            id={CommentAction.Delete}
            label={texts.get(`${DIALOG}.trash.dialog.title`)}
            description={texts.get(`${DIALOG}.remove.dialog.trash.description.${kind}`)}
          />
        </fieldset>
      }
      confirmButtonLabel={texts.get(`${DIALOG}.remove.dialog.button.confirm`)}
      confirmButtonFlavor={choice === CommentAction.Delete ? ButtonFlavor.NEGATIVE : ButtonFlavor.DEFAULT}
      onConfirm={() => carryOut(choice, comment)}
      onClose={onClose}
    />
  );
}

interface RemoveDeleteOptionProps {
  id: RemoveDeleteChoice;
  label: string;
  description: string;
  selectedOption: RemoveDeleteChoice;
  setSelectedOption: (option: RemoveDeleteChoice) => void;
  children?: ReactNode;
}

/**
 * A controlled radio button with its label and description. The two ids are derived from the
 * option's id, which ties label and description to the input; they stay unique as long as one such
 * dialog is open. The fixed `name` makes the options one group for the arrow keys.
 */
function RemoveDeleteOption(props: RemoveDeleteOptionProps) {
  const { id, label, description, selectedOption, setSelectedOption, children } = props;
  const inputId = `${id}-check-box`;
  const descriptionId = `${id}-description`;
  return (
    <div className="comment-dialog-option">
      <input
        type="radio"
        name="remove-delete-dialog"
        id={inputId}
        data-testid={inputId}
        value={id}
        checked={selectedOption === id}
        aria-describedby={descriptionId}
        onChange={() => setSelectedOption(id)}
      />
      <div>
        <label htmlFor={inputId}>{label}</label>
        <p id={descriptionId}>{description}</p>
        {children}
      </div>
    </div>
  );
}

/**
 * Without a `title` there is no heading, and `aria-labelledby` is left out rather than pointing at
 * an element that does not exist.
 */
interface CommentConfirmDialogProps {
  title?: string;
  content: ReactNode;
  confirmButtonLabel: string;
  confirmButtonFlavor: ButtonFlavor;
  onConfirm: () => Promise<void>;
  onClose: () => void;
}

function CommentConfirmDialog(props: CommentConfirmDialogProps) {
  const { title, content, confirmButtonLabel, confirmButtonFlavor, onConfirm, onClose } = props;
  const texts = useTexts();
  // Switches both buttons off while the action runs, so a second press cannot start it again. It
  // is not set back, because the dialog closes once the action has resolved.
  const [isBusy, setIsBusy] = useState(false);
  useCloseOnNavigate(onClose);

  // Closes after `onConfirm` has resolved, so the promise of `askAndCarryOut` also covers the
  // action itself. It calls `onClose` directly, whereas the cancel button uses the `close` handed
  // in by the modal.
  const confirm = async () => {
    setIsBusy(true);
    await onConfirm();
    onClose();
  };
  return (
    <SharedModal
      isShown
      onClose={onClose}
      aria-labelledby={title && 'modal-title'}
      aria-describedby="modal-content"
      content={(close) => (
        <div className="comment-dialog">
          {title && (
            <h2 id="modal-title" data-testid="title">
              {title}
            </h2>
          )}
          <div id="modal-content" className="comment-dialog-content">
            {content}
          </div>
          <div className="comment-dialog-buttons">
            <FlavorButton
              type="button"
              flavor={ButtonFlavor.NEUTRAL}
              flavorLight
              text={texts.get('cancel')}
              disabled={isBusy}
              data-testid="cancel"
              onClick={close}
            />
            <FlavorButton
              type="button"
              flavor={confirmButtonFlavor}
              text={confirmButtonLabel}
              disabled={isBusy}
              data-testid="confirm"
              onClick={confirm}
            />
          </div>
        </div>
      )}
    />
  );
}

/** How the comment will look. */
function CommentPlaceholderPreview({ text }: { text: string }) {
  return (
    <div className="comment-placeholder-preview">
      <span className="comment-placeholder-avatar">
        <IconGlyph name="person" />
      </span>
      <p>{text}</p>
    </div>
  );
}

/**
 * Chooses between the two sets of texts: a comment directly under a post is `root`, an answer to a
 * comment is `reply`.
 */
const kindOf = ({ isRootComment }: CommentModel): Kind => (isRootComment ? 'root' : 'reply');
