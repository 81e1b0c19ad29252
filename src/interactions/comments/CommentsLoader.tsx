import { useEffect, useRef } from 'react';
import styled from 'styled-components';
import { holdInView } from '@/core/ui/holdInView';
import { LoadingSpinner } from '@/design/system';

/** Keeps the place of comments that are on their way. Whoever wants to see or write one finds it at once. */
export function CommentsLoader({ focusTarget }: { focusTarget?: string }) {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!focusTarget || !place.current) return;
    const end = new AbortController();
    holdInView(place.current, { block: 'center' }, end.signal);
    return () => end.abort();
  }, [focusTarget]);
  return (
    <Place ref={place}>
      <LoadingSpinner sizing="24px" />
    </Place>
  );
}

const Place = styled.div`
  display: flex;
  align-items: center;
  justify-content: center;
  height: 80px;
`;
