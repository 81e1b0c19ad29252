/*
 * Offers the reader of a request what fits their part in it. Approving and rejecting go through
 * ResolutionDialog, which sends the decision itself, while taking a request back is confirmed and
 * sent here. Both ways use the same mutation, whose reply replaces the cached request and so
 * changes the card around these buttons.
 */
import { useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { showGrowl } from '@/design/legacy/Growl';
import { Button, ModalDialog, WarningIcon } from '@/design/system';
import { type ApprovalRequest, reloadCurrentApproval, useUpdateCurrentApproval } from './queries';
import { ResolutionDialog } from './ResolutionDialog';

interface ApprovalActionsProps {
  request: ApprovalRequest;
  postId: string;
  title: string;
}

/** The approver decides; who asked can take the question back. */
export function ApprovalActions({ request, postId, title }: ApprovalActionsProps) {
  const userId = AuthMgr.getUserId();
  // The approver's part is tested first: somebody who asked themselves gets the decision, not the
  // cancel button. If they can no longer decide, they fall through and may still take the request
  // back.
  if (request.approver === userId && request.approverIsValid) {
    return (
      <div className="approval-actions">
        <ResolutionButton kind="reject" postId={postId} title={title} />
        <ResolutionButton kind="approve" postId={postId} title={title} />
      </div>
    );
  }
  return request.requester === userId ? <CancelApprovalButton postId={postId} /> : null;
}

interface ResolutionButtonProps {
  kind: 'approve' | 'reject';
  postId: string;
  title: string;
}

function ResolutionButton({ kind, postId, title }: ResolutionButtonProps) {
  const texts = useTexts();
  const [isOpen, setOpen] = useState(false);
  // Each opening begins anew: what was cancelled has gone.
  const [openings, setOpenings] = useState(0);
  const open = () => {
    // The number is the key of the dialog, so a new one mounts with fresh state and reads its
    // draft again. It changes on opening and not on closing, which lets the old dialog finish its
    // closing.
    setOpenings(openings + 1);
    setOpen(true);
  };
  return (
    <>
      <Button type="button" variant={kind === 'approve' ? 'primary' : 'secondary'} onClick={open}>
        {texts.get(`approvals.card.action.${kind}`)}
      </Button>
      <ResolutionDialog
        key={openings}
        kind={kind}
        postId={postId}
        title={title}
        isOpen={isOpen}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

function CancelApprovalButton({ postId }: { postId: string }) {
  const texts = useTexts();
  const [isOpen, setOpen] = useState(false);
  // Set back only after an error. After a success it stays true, so another press on the closing
  // dialog sends nothing.
  const [isSent, setSent] = useState(false);
  const { mutate } = useUpdateCurrentApproval(postId);
  const cancel = () => {
    if (isSent) return;
    setSent(true);
    mutate(
      { state: 'cancelled' },
      {
        // The dialog stays open for another try. Should the reload show that the request is no
        // longer pending, the card drops this button together with its dialog.
        onError: () => {
          setSent(false);
          showGrowl(texts.get('approvals.error.cancel'), { type: 'error' });
          void reloadCurrentApproval(postId);
        },
        onSuccess: () => {
          setOpen(false);
          showGrowl(texts.get('approvals.cancel.success'), { type: 'success' });
        },
      },
    );
  };
  return (
    <>
      <Button type="button" className="approval-cancel" onClick={() => setOpen(true)}>
        {texts.get('approvals.card.action.cancel')}
      </Button>
      <ModalDialog
        isOpen={isOpen}
        icon={<WarningIcon />}
        title={texts.get('approvals.cancel.title')}
        text={texts.get('approvals.cancel.text')}
        confirmButtonText={texts.get('approvals.cancel.confirm')}
        cancelButtonText={texts.get('approvals.cancel.cancel')}
        onConfirm={cancel}
        onCancel={() => setOpen(false)}
      />
    </>
  );
}
