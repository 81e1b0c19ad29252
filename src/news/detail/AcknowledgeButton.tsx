import { useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { api } from '@/api/legacy/operations';
import { i18n } from '@/core/i18n';
import { defaultOnError } from '@/core/ui/forms';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { LoadingSpinner } from '@/design/system';
import { changePost } from '../data/posts';
import type { PostModel } from '../model/PostModel';

/** The thanks stay long enough to be read. */
const THANKS_TIME = 1000;

/** Confirms that a post was read, where its editors ask for that. */
export function AcknowledgeButton({ post }: { post: PostModel }) {
  const { id, canAcknowledge, isAcknowledged } = post;
  const [isHidden, setIsHidden] = useState(isAcknowledged);
  const [isBusy, setIsBusy] = useState(false);
  const button = useRef<HTMLButtonElement>(null);

  useEffect(() => {
    if (!isAcknowledged || isHidden) return;
    const timer = setTimeout(() => {
      // Keyboard users go on where they are.
      const hasFocus = document.activeElement === button.current;
      if (hasFocus) button.current?.closest('article')?.focus({ preventScroll: true });
      setIsHidden(true);
    }, THANKS_TIME);
    return () => clearTimeout(timer);
  }, [isAcknowledged, isHidden]);

  if (!canAcknowledge || isHidden) return null;

  const acknowledge = async () => {
    if (isBusy || isAcknowledged) return;
    setIsBusy(true);
    try {
      changePost(id, { acknowledgements: await api.acknowledgePost(id) });
    } catch (error) {
      defaultOnError(error);
    }
    setIsBusy(false);
  };

  return (
    <StyledAcknowledgeButton
      ref={button}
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
