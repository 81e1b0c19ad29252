import { type ReactNode, useState } from 'react';
import { useLatest } from '@/design/shared/hooks';
import { FullWidthHorizontalScroll } from './FullWidthHorizontalScroll';
import { SelectableChip } from './SelectableChip';

interface TabEntry {
  id: string;
  name: string;
  afterName?: ReactNode;
  content: ReactNode;
}

interface ScrollableTabsProps {
  /** At least one. */
  contents: TabEntry[];
  /** Follows the last tab. */
  afterTabs?: ReactNode;
  /** Which hidden panels are drawn: all, those that were shown before ("lazy"), or none. */
  renderHiddenToDOM?: boolean | 'lazy';
  onChangedTab?: (id: string) => void;
}

const FADE = 150;

/** Chips in a row, and below them the panel of the selected one. */
export function ScrollableTabs(props: ScrollableTabsProps) {
  const { contents, afterTabs, renderHiddenToDOM = true } = props;
  const firstId = contents[0]?.id ?? '';
  const [selectedId, setSelectedId] = useState(firstId);
  /** In the order in which they were shown; the last one stands there now. */
  const [seenIds, setSeenIds] = useState([firstId]);
  const latest = useLatest(props);
  const shownId = seenIds.at(-1);
  const show = (id: string) => setSeenIds((ids) => [...ids.filter((other) => other !== id), id]);

  if (selectedId !== firstId && !contents.some(({ id }) => id === selectedId)) {
    setSelectedId(firstId);
    show(firstId);
  }

  const select = (id: string) => {
    if (id === selectedId) return;
    setSelectedId(id);
    setTimeout(() => {
      // The list may have lost it meanwhile.
      if (!latest.current.contents.some((entry) => entry.id === id)) return;
      show(id);
      latest.current.onChangedTab?.(id);
    }, FADE);
  };
  const isDrawn = (id: string) =>
    renderHiddenToDOM === true || id === shownId || (renderHiddenToDOM === 'lazy' && seenIds.includes(id));

  return (
    <div className="ext-scrollable-tabs">
      <FullWidthHorizontalScroll>
        <div role="tablist" className="ext-tabs">
          {contents.map(({ id, name, afterName }) => (
            <SelectableChip
              key={id}
              role="tab"
              aria-selected={id === selectedId || undefined}
              label={name}
              afterLabel={afterName}
              isActive={id === selectedId}
              onSelect={() => select(id)}
            />
          ))}
        </div>
        {afterTabs}
      </FullWidthHorizontalScroll>
      <div className="ext-scrollable-tabs-panels-wrapper" style={{ opacity: selectedId === shownId ? 1 : 0 }}>
        {contents
          .filter(({ id }) => isDrawn(id))
          .map(({ id, name, content }) => (
            <div key={id} role="tabpanel" aria-label={name} hidden={id !== shownId}>
              {content}
            </div>
          ))}
      </div>
    </div>
  );
}
