/*
 * Centres its children in both directions within a flex span of the given pixel height.
 */
import type { ReactNode } from 'react';

interface LoadingSpinnerWrapperProps {
  height: number;
  children: ReactNode;
}

export const LoadingSpinnerWrapper = ({ height, children }: LoadingSpinnerWrapperProps) => (
  <span style={{ display: 'flex', alignItems: 'center', justifyContent: 'center', height }}>{children}</span>
);
