import styled from 'styled-components';
import { flattenPages } from '@/core/util/lists';
import { EndOfList } from '@/design/shared/EndOfList';
import { ReactorRow } from './ReactorRow';
import type { useReactors } from './useReactors';

/** The people who have come so far; the next ones come as the reader comes near. */
export function ReactorRows({ query }: { query: ReturnType<typeof useReactors> }) {
  const reactors = flattenPages(query.data?.pages, ({ user }) => user?.id) ?? [];
  const hasLinks = reactors.some(({ user }) => user);
  return (
    // Keys can only scroll a list in which something can have the focus.
    <div tabIndex={hasLinks ? undefined : 0}>
      {reactors.map(({ user }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: deleted people have no other
        <ReactorRow key={index} user={user} />
      ))}
      <EndOfList query={query} testId="bottom-reached-indicator" />
    </div>
  );
}

export const Scroller = styled.div`
  min-height: 42px;
  overflow: hidden auto;
  overscroll-behavior: contain;
`;
