import styled from 'styled-components';
import { themeColor } from '../theme';

/** Above the options and the participants of a group. */
export const SectionTitle = styled.h3`
  margin: 0;
  padding: 20px 16px 14px;
  color: ${themeColor('textSecondary')};
  font-weight: 600;
  font-size: 12px;
  line-height: 1.4;
  text-transform: uppercase;
`;
