/*
 * Lays out an icon and a text side by side in the critical colours of the design system.
 */
import type { ReactNode } from 'react';
import styled from 'styled-components';
import { designTokens } from '@/design/system';

/** A message that cannot wait: an icon and a text. */
export function CriticalMessageBox({ children, className }: { children: ReactNode; className?: string }) {
  return <Box className={className}>{children}</Box>;
}

/**
 * Only an svg that is a direct child keeps its size beside a long text.
 */
const Box = styled.div`
  display: flex;
  gap: 8px;
  padding: 8px 12px;
  border-radius: 8px;
  background: ${designTokens.color.criticalBackgroundWeak};
  color: ${designTokens.color.criticalTextVivid};
  font-size: 14px;
  line-height: 18px;
  text-align: start;

  & > svg {
    flex: none;
  }
`;
