/*
 * Draws a centred button for loading more of a list, with one string serving as both its label and
 * its text.
 */
import type { Ref } from 'react';
import styled from 'styled-components';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';

interface LoadMoreButtonProps {
  label: string;
  onClick: () => unknown;
  testId?: string;
  ref?: Ref<HTMLButtonElement>;
}

/** Stands below a list that goes on. */
export function LoadMoreButton({ label, onClick, testId, ref }: LoadMoreButtonProps) {
  return (
    <StyledLoadMoreButton
      ref={ref}
      className="load-more"
      flavorLight
      label={label}
      text={label}
      onClick={onClick}
      data-testid={testId}
    />
  );
}

/**
 * Auto margins centre a block only when it is narrower than its container, hence fit-content.
 */
const StyledLoadMoreButton = styled(FlavorButton).withConfig({ displayName: 'StyledLoadMoreButton' })`
  display: block;
  width: fit-content;
  margin: 0 auto;
  font-size: 13px;
  text-align: center;
`;
