/*
 * Covers the viewport with a fixed layer marked as a modal dialog, and hands onBack to the history
 * hook.
 */
import type { ComponentProps } from 'react';
import styled from 'styled-components';
import { useFocusTrap } from '@/core/react/useFocusTrap';
import { useHistoryBackClose } from '@/design/shared/hooks';

/** A step of making a short film. It covers the page. */
export function FlowScreen({ onBack, ...dialog }: ComponentProps<'div'> & { onBack: () => void }) {
  const trap = useFocusTrap();
  useHistoryBackClose(true, onBack, 'screen');
  // The spread comes last, so a role or aria-modal from the caller replaces the one set here.
  return <Layer ref={trap} role="dialog" aria-modal="true" {...dialog} />;
}

const Layer = styled.div`
  position: fixed;
  inset: 0;
  display: flex;
  flex-direction: column;
  padding: 0 env(safe-area-inset-right, 0px) 0 env(safe-area-inset-left, 0px);
`;
