/*
 * Renders a headed grid of group cards, and lets people shorten it in one of two ways. In a wide
 * window a button below the grid switches between one row and the full list, and it exists just
 * for long lists. In a narrow window the heading itself becomes the button, which hides or shows
 * the whole grid. The two choices are kept in separate state, so resizing from one layout to the
 * other loses neither.
 */
import { useId, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { useWindowWidth } from '@/core/react/useWindowWidth';
import { Button, ChevronDownIcon, ChevronUpIcon } from '@/design/system';
import { GroupCard } from './GroupCard';
import type { GroupRecord } from './groupMembershipQueries';
import { useIsNarrow } from './useIsNarrow';

export interface GroupCardListProps {
  title: string;
  groups: GroupRecord[];
  isJoined?: boolean;
}

/** Cards under a heading. Wide windows begin with one row of the joined groups, narrow ones can fold the whole list. */
export function GroupCardList({ title, groups, isJoined = false }: GroupCardListProps) {
  const texts = useTexts();
  const gridId = useId();
  const isNarrow = useIsNarrow();
  // As the style sheet of the page has it.
  const columns = useWindowWidth() < 1024 ? 3 : 4;
  // A button that hides a single row takes as much room as that.
  const hasMore = groups.length > 2 * columns;
  // Read once, when the list mounts: joined groups outside the mobile app start folded, other
  // lists start in full.
  const [isFolded, setFolded] = useState(isJoined && !App.isMobile);
  // `isFolded` outlives a list that shrinks, so the length has to be checked too. With 3 columns,
  // 7 groups fold to 3, while 6 stay in full view without a button.
  const isCollapsed = isFolded && hasMore;
  const [isUnfolded, setUnfolded] = useState(true);
  const heading = `${title} (${groups.length})`;
  const shown = isCollapsed && !isNarrow ? groups.slice(0, columns) : groups;
  return (
    <section className="groups" aria-label={title}>
      <h2>
        {isNarrow ? (
          <button
            type="button"
            aria-expanded={isUnfolded}
            aria-controls={gridId}
            onClick={() => setUnfolded(!isUnfolded)}
          >
            {heading}
            {isUnfolded ? <ChevronUpIcon /> : <ChevronDownIcon />}
          </button>
        ) : (
          heading
        )}
      </h2>
      <div className="grid" id={gridId} hidden={isNarrow && !isUnfolded}>
        {shown.map((group) => (
          <GroupCard key={group.id} group={group} isJoined={isJoined} />
        ))}
      </div>
      {hasMore && !isNarrow && (
        <Button
          type="button"
          variant="secondary"
          iconPosition="trailing"
          icon={isCollapsed ? <ChevronDownIcon /> : <ChevronUpIcon />}
          aria-expanded={!isCollapsed}
          aria-controls={gridId}
          onClick={() => setFolded(!isCollapsed)}
        >
          {texts.get(isCollapsed ? 'my-groups.show-all' : 'my-groups.show-less')}
        </Button>
      )}
    </section>
  );
}
