import styled from 'styled-components';
import { useTexts } from '@/core/adapters';

/** Stands in place of an empty list. */
export const BlankSlate = () => (
  <Line className="blank-slate">{useTexts().get('network.blank-slate.search')}</Line>
);

const Line = styled.p`
  margin: 40px 0 0;
  color: var(--app-text-quiet);
  font-size: 16px;
  text-align: center;
`;
