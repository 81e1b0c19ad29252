/*
 * Asks the approver for a text and sends the decision. What is typed goes into the state, which
 * feeds the counter and the check, and into a draft that outlives the component. Cancelling and
 * success both clear the draft, while a refusal keeps the dialog open with its text. The caller
 * mounts a new dialog for each opening, since the draft is read only once.
 */
import { useId, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { onDemand } from '@/core/react/onDemand';
import { decodeHTML } from '@/core/util/html';
import { showGrowl } from '@/design/legacy/Growl';
import { cx, Modal, TextInput, WarningIcon } from '@/design/system';
import { EMPTY_DOCUMENT } from '@/editor/designer/document/types';
import { getDraft, keepDraft } from '../document/drafts';
import { countDocumentTextLength, hasDocumentContent } from '../document/reviewDocument';
import { checkResolution, LONGEST_TEXT } from './checkResolution';
import { reloadCurrentApproval, useUpdateCurrentApproval } from './queries';

/**
 * The editor is fetched only when it is needed, so the page does not carry it from the start.
 */
const Designer = onDemand(async () => (await import('@/editor/designer/Designer')).Designer);

interface ResolutionDialogProps {
  kind: 'approve' | 'reject';
  postId: string;
  title: string;
  isOpen: boolean;
  onClose: () => void;
}

/** A decision, with what the approver says about it. It stays open until the platform has taken it. */
export function ResolutionDialog({ kind, postId, title, isOpen, onClose }: ResolutionDialogProps) {
  const texts = useTexts();
  const id = useId();
  const field = useRef<HTMLDivElement>(null);
  const hints = useRef<HTMLDivElement>(null);
  // Each decision has its own draft: for post 42 they are 42_approve and 42_reject.
  const place = `${postId}_${kind}`;
  // Held in state so that the editor keeps getting the same initial document while drafts are
  // written with each change.
  const [initial] = useState(() => getDraft(place) ?? EMPTY_DOCUMENT);
  const [text, setText] = useState(initial);
  const [wasChecked, setChecked] = useState(false);
  // Also while the dialog fades: a second press would be refused, and read as a failure.
  const [isSent, setSent] = useState(false);
  const { mutate, isError } = useUpdateCurrentApproval(postId);
  const state = kind === 'approve' ? 'approved' : 'rejected';
  // Worked out at each render: 501 characters are too long for both decisions, 500 are fine, and
  // an empty text is a fault only when rejecting.
  const fault = checkResolution(state, text);
  // Nothing is marked before the first press. From then on the message follows the typing and goes
  // as soon as the text is right.
  const shownFault = wasChecked ? fault : undefined;

  const tell = (type: 'success' | 'error') => showGrowl(texts.get(`approvals.${kind}.${type}`), { type });
  // The text stays for another try; only then the card shows what has become of the request.
  const cancel = () => {
    onClose();
    keepDraft(place, null);
    if (isError) void reloadCurrentApproval(postId);
  };
  const decide = () => {
    setChecked(true);
    if (fault) {
      // The editor loads on demand and may not be there yet; then only the scrolling happens.
      field.current?.querySelector<HTMLElement>('[contenteditable]')?.focus();
      // On a phone that is turned the reason would stand below the edge.
      hints.current?.scrollIntoView({ block: 'nearest' });
      return;
    }
    setSent(true);
    // An approval without a text sends the state alone, because spreading false adds no field.
    mutate(
      { state, ...(hasDocumentContent(text) && { resolutionText: text }) },
      {
        // The draft and the text stay, and the button works again. The request is not reloaded
        // yet, as that could take the dialog away from under the approver.
        onError: () => {
          setSent(false);
          tell('error');
        },
        onSuccess: () => {
          onClose();
          // The draft belongs to the post and not to one request, so it would otherwise turn up in
          // a later request for the same post.
          keepDraft(place, null);
          tell('success');
        },
      },
    );
  };
  return (
    <Modal
      isOpen={isOpen}
      className="approval-dialog"
      title={texts.get(`approvals.modal.${kind}-title`)}
      cancelButtonText={texts.get('approvals.modal.cancel')}
      footerButtonText={texts.get(`approvals.modal.${kind}`)}
      footerButtonVariant={kind === 'approve' ? 'primary' : 'critical'}
      disableFooterButton={isSent}
      keepOnBackdropClick
      scroll
      onFooterButtonClick={decide}
      onCancel={cancel}
    >
      <div inert={isSent}>
        <TextInput
          label={texts.get('approvals.modal.content-title')}
          width="100%"
          value={decodeHTML(title)}
          readOnly
        />
        <p id={id} className="approval-dialog__label">
          {texts.get('approvals.modal.feedback')}
          {kind === 'reject' && <small> ({texts.get('approvals.field.required')})</small>}
        </p>
        <div
          ref={field}
          className={cx('approval-dialog__text', shownFault && 'approval-dialog__text--invalid')}
          data-testid="resolutionText-wrapper"
        >
          <Designer
            initialDocument={initial}
            autofocus="end"
            aria-labelledby={id}
            onChange={(next) => {
              setText(next);
              // Written at once, so the text is still there if the dialog unmounts without being
              // cancelled.
              keepDraft(place, next);
            }}
          />
        </div>
        <div ref={hints} className="approval-dialog__hints">
          <span role="alert">
            {shownFault && (
              <>
                <WarningIcon /> {texts.get(shownFault, LONGEST_TEXT)}
              </>
            )}
          </span>
          <span dir="ltr">
            {countDocumentTextLength(text)} / {LONGEST_TEXT}
          </span>
        </div>
        <p>{texts.get('approvals.modal.note')}</p>
      </div>
    </Modal>
  );
}
