import { useSortable, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { colors } from '@/design/shared/theme';
import { BinIcon, DragHandleIcon } from '@/design/system';
import { SortingArea } from '@/editor/utilities/SortingArea';
import { focusRing } from './frame';

interface SortableListProps {
  items: Array<{ id: string }>;
  onMove: (from: number, to: number) => void;
  /** `SortableRow`s. */
  children: ReactNode;
  className?: string;
}

/** Rows in an order that can be changed by dragging and by keyboard. */
export function SortableList({ items, onMove, children, className }: SortableListProps) {
  const list = useRowPlace(items.map(({ id }) => id));
  return (
    <SortingArea items={items} onMove={onMove} strategy={verticalListSortingStrategy}>
      <ListBox ref={list} className={className} tabIndex={-1}>
        {children}
      </ListBox>
    </SortingArea>
  );
}

/** For the element around the rows: what was added comes into view, and the keyboard goes on beside what has gone. */
export function useRowPlace(ids: string[]) {
  const list = useRef<HTMLDivElement>(null);
  const shown = useRef(ids);
  useLayoutEffect(() => {
    const former = shown.current;
    shown.current = ids;
    if (ids.length > former.length) list.current?.scrollTo(0, list.current.scrollHeight);
    if (ids.length >= former.length) return;
    // The button that was pressed has gone with its row.
    const gone = former.findIndex((id, index) => id !== ids[index]);
    const next = list.current?.children[Math.min(gone, ids.length - 1)];
    ([...(next?.querySelectorAll('button') ?? [])].at(-1) ?? list.current)?.focus();
  });
  return list;
}

interface SortableRowProps {
  id: string;
  /** Of the row, for those who do not see where its buttons stand. */
  position: number;
  onRemove: () => void;
  children: ReactNode;
  className?: string;
}

/** A row with its handle and the button that removes it. */
export function SortableRow({ id, position, onRemove, children, className }: SortableRowProps) {
  const texts = useTexts();
  const { attributes, listeners, setNodeRef, setActivatorNodeRef, transform, transition, isDragging } =
    useSortable({ id });
  return (
    <ItemWrapper
      ref={setNodeRef}
      className={className}
      $isDragged={isDragging}
      style={{ transform: transform ? `translateY(${transform.y}px)` : undefined, transition }}
    >
      <DragHandle
        type="button"
        ref={setActivatorNodeRef}
        {...attributes}
        {...listeners}
        aria-label={texts.get('widgets.config.list.move', position)}
      >
        <DragHandleIcon />
      </DragHandle>
      {children}
      <RowButton
        type="button"
        aria-label={texts.get('widgets.config.list.remove', position)}
        onClick={onRemove}
      >
        <BinIcon />
      </RowButton>
    </ItemWrapper>
  );
}

const ListBox = styled.div`
  position: relative;
  max-height: 432px;
  margin-top: 15px;
  overflow: hidden auto;
  outline: none;

  /* There the whole dialog scrolls. */
  @media (max-width: 600px) {
    max-height: none;
  }
`;

const ItemWrapper = styled.div<{ $isDragged: boolean }>`
  position: relative;
  z-index: ${({ $isDragged }) => ($isDragged ? 1 : 'auto')};
  display: flex;
  gap: 6px;
  align-items: flex-start;
  padding: 2px;
  margin-bottom: 20px;
  background: ${colors.backgroundBase};
`;

const DragHandle = styled.button`
  flex: none;
  width: 30px;
  height: 48px;
  padding: 0;
  border: 0;
  background: none;
  color: ${colors.textTertiary};
  font-size: 20px;
  line-height: 0;
  cursor: grab;
  touch-action: none;

  &:focus-visible {
    ${focusRing}
    outline-offset: -2px;
  }
`;

/** What a row offers. */
export const RowButton = styled.button`
  flex: none;
  width: 48px;
  height: 48px;
  padding: 0;
  border: 1px solid ${colors.borderSolid};
  border-radius: 3px;
  background: ${colors.backgroundField};
  color: ${colors.textTertiary};
  font-size: 20px;
  line-height: 0;
  cursor: pointer;

  &:hover {
    color: ${colors.redDark};
  }

  &:is(:disabled, [aria-disabled='true']) {
    opacity: 0.4;
    cursor: default;
  }

  &:focus-visible {
    ${focusRing}
    outline-offset: -2px;
  }
`;
