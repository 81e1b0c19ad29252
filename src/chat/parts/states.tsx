import type { ReactNode } from 'react';
import styled from 'styled-components';
import { Spinner } from '@/design/shared/controls/Spinner';
import { themeColor } from '../theme';

interface ChatEmptyStateProps {
  title: string;
  description: string;
  action?: ReactNode;
}

/** Stands in the middle of a pane that has nothing else to show. */
export function ChatEmptyState({ title, description, action }: ChatEmptyStateProps) {
  return (
    <EmptyStateStyled>
      <h2>{title}</h2>
      <p>{description}</p>
      {action}
    </EmptyStateStyled>
  );
}

/** Covers what is being changed or sent. */
export const LoadingOverlay = () => (
  <LoadingOverlayStyled data-testid="loading-spinner">
    <Spinner />
  </LoadingOverlayStyled>
);

/** At the end of a list that goes on, or in place of one that is on its way. */
export const CenteredSpinner = styled(Spinner)`
  display: block;
  margin: 20px auto;
`;

const EmptyStateStyled = styled.div`
  position: absolute;
  top: 50%;
  box-sizing: border-box;
  width: 100%;
  padding: 16px;
  text-align: center;
  transform: translateY(-50%);

  h2 {
    margin: 0;
    color: ${themeColor('textPrimary')};
    font-weight: 600;
    font-size: 18px;
    line-height: 1.4;
  }

  p {
    margin: 8px 0 0;
    color: ${themeColor('textSecondary')};
    font-size: 14px;
    line-height: 1.5;
  }

  button {
    max-width: 300px;
    margin: 20px auto 0;
  }
`;

const LoadingOverlayStyled = styled.div`
  position: absolute;
  inset: 0;
  display: flex;
  align-items: center;
  justify-content: center;
  background: rgb(239 239 239 / 50%);
`;
