import styled from 'styled-components';
import { useTexts } from '@/core/adapters';

/** Says of a page or a folder that nobody has put anything into it yet. */
export const NothingHere = () => <Line className="blank-slate">{useTexts().get('page.empty')}</Line>;

const Line = styled.p`
  margin: 0;
  padding: 64px 24px;
  color: var(--app-text-quiet);
  font-size: 16px;
  text-align: center;
`;
