import type { ReactNode } from 'react';
import styled from 'styled-components';

/** Puts a count beside its content, as long as there is something to count. */
export function BadgeNumber({ amount, children }: { amount: number; children?: ReactNode }) {
  return (
    <>
      {children}
      {amount > 0 && <Badge className="badge notifications__unseen-count">{amount}</Badge>}
    </>
  );
}

const Badge = styled.span`
  position: absolute;
  display: inline-block;
  box-sizing: border-box;
  min-width: 14px;
  height: 14px;
  padding-inline: 3px;
  border-radius: 7px;
  background: ${({ theme }) => theme.colors.clientPrimaryA11y};
  color: #fff;
  font-weight: 600;
  font-size: 10px;
  line-height: 14px;
  text-align: center;
`;
