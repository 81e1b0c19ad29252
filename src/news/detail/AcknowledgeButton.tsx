/*
 * Shows a button for confirming a post and sends the confirmation to the server. The answer is
 * written into the post through changePost, and the label follows once the changed post comes back
 * in as a prop. Two local flags cover what the post cannot tell: that the button was once needed,
 * and that a request is running.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { api } from '@/api/legacy/operations';
import { i18n } from '@/core/i18n';
import { defaultOnError } from '@/core/ui/forms';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { LoadingSpinner } from '@/design/system';
import { changePost } from '../data/posts';
import type { PostModel } from '../model/PostModel';

/** Confirms that a post was read, where its editors ask for that. The thanks stay: nothing below moves under a thumb. */
export function AcknowledgeButton({ post }: { post: PostModel }) {
  const { id, canAcknowledge, isAcknowledged } = post;
  const [isAsked, setIsAsked] = useState(false);
  const [isBusy, setIsBusy] = useState(false);
  // Set during rendering, so React renders again at once; the check of isAsked ends that after one
  // round. A post that is already confirmed at mounting never sets it and gets no button.
  if (canAcknowledge && !isAcknowledged && !isAsked) setIsAsked(true);
  if (!canAcknowledge || !isAsked) return null;

  const acknowledge = async () => {
    // The button carries aria-disabled, which does not stop clicks as disabled would, so they are
    // turned away here.
    if (isBusy || isAcknowledged) return;
    setIsBusy(true);
    try {
      // The answer is awaited before changePost is called: a failed request leaves the post as it
      // was.
      changePost(id, { acknowledgements: await api.acknowledgePost(id) });
    } catch (error) {
      defaultOnError(error);
    }
    setIsBusy(false);
  };

  return (
    <StyledAcknowledgeButton
      type="button"
      className="action-acknowledge"
      aria-disabled={isBusy || isAcknowledged}
      onClick={acknowledge}
    >
      {isBusy ? <LoadingSpinner sizing="12px" /> : <IconGlyph char="o" />}
      <span aria-live="polite">{i18n.get(`post.acknowledge.${isAcknowledged ? 'done' : 'action'}`)}</span>
    </StyledAcknowledgeButton>
  );
}

const StyledAcknowledgeButton = styled.button.withConfig({ displayName: 'StyledAcknowledgeButton' })`
  display: flex;
  align-items: center;
  justify-content: center;
  gap: 8px;
  min-width: 160px;
  min-height: 32px;
  margin: 30px auto;
  padding: 8px 20px;
  border: 0;
  border-radius: 6px;
  background: var(--app-primary);
  color: var(--app-on-primary);
  font: inherit;
  font-weight: 600;
  font-size: 15px;
  cursor: pointer;

  &:hover {
    background: var(--app-primary-strong);
  }

  &[aria-disabled='true'] {
    background: ${colors.backgroundTertiary};
    color: ${colors.textSecondary};
    cursor: default;
  }
`;
