import type { KeyboardEvent } from 'react';
import { readingKey } from '@/core/ui/arrowKeys';
import { getFocusableElements } from '@/design/shared/keyboard';

const CELL = '[role="gridcell"]';

/**
 * Arrows lead from one item of a grid to the next, Tab through the controls of one and then out of the grid: what can
 * be done with the chosen files stands behind all the others.
 */
export function walkGrid(event: KeyboardEvent<HTMLElement>, columns: number): void {
  const { currentTarget: grid, target, shiftKey } = event;
  const key = readingKey(event);
  const cell = (target as Element).closest(CELL);
  // The menu of an item stands elsewhere in the document, and its button has arrows of its own.
  if (!cell || !grid.contains(cell) || event.defaultPrevented) return;
  if (key === 'Tab') {
    const edge = shiftKey ? 0 : -1;
    if (target !== getFocusableElements(cell).at(edge)) return;
    // From there the browser itself goes on to what stands beside the grid.
    getFocusableElements(grid).at(edge)?.focus({ preventScroll: true });
    return;
  }
  const steps: Record<string, number> = {
    ArrowRight: 1,
    ArrowLeft: -1,
    ArrowDown: columns,
    ArrowUp: -columns,
  };
  const step = steps[key];
  if (!step) return;
  event.preventDefault();
  const cells = [...grid.querySelectorAll(CELL)];
  const next = cells[cells.indexOf(cell) + step];
  getFocusableElements(next)[0]?.focus();
}
