import styled from 'styled-components';
import { LoadingSpinner } from '@/design/system';

/** Keeps the place of comments that are on their way. */
export const CommentsLoader = () => (
  <Place>
    <LoadingSpinner sizing="24px" />
  </Place>
);

const Place = styled.div`
  display: flex;
  align-items: center;
  justify-content: center;
  height: 80px;
`;
