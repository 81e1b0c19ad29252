import { isFloatingNavigation, isKivDesktopMenu } from '@/auth/frameChecks';

/** Above and below the rows together. */
export const FLYOUT_PADDING = 16;

const EDGE_GAP = 5;
const DESCRIPTION_LINE = 18;

/** A function, since the session decides it, which is not known while modules load. */
export const flyoutRowHeight = (): number => (isKivDesktopMenu() ? 42 : 48);

/** Header and menu bar: no flyout reaches above this line. */
function flyoutTop(): number {
  if (isFloatingNavigation()) return 139;
  return isKivDesktopMenu() ? 115 : 105;
}

/** Between the menu bar and the lower end of the window. */
export const flyoutRoom = (): number => window.innerHeight - EDGE_GAP - flyoutTop();

interface FlyoutInput {
  /** How many entries the folder has. */
  count: number;
  /** The row that the flyout opens beside, from 0. */
  parentIndex: number;
  rowHeight: number;
  room: number;
}

export interface FlyoutLayout {
  height: number;
  columns: 1 | 2;
  /** Moves the flyout, which is centred on its row, so that rows meet rows and nothing leaves the window. */
  marginTop: number;
  /** How many entries fit. */
  items: number;
  shouldShowMore: boolean;
}

export function computeFlyoutLayout({ count, parentIndex, rowHeight, room }: FlyoutInput): FlyoutLayout {
  const available = room - FLYOUT_PADDING;
  const perColumn = Math.floor(available / rowHeight);
  const columns = count > perColumn ? 2 : 1;
  const items = Math.min(count, 2 * perColumn);
  return {
    height: (columns === 2 ? available : count * rowHeight) + FLYOUT_PADDING,
    columns,
    marginTop:
      rowHeight * (columns === 2 ? halfRow(Math.ceil(items / 2)) : offset(count, parentIndex, perColumn)),
    items,
    shouldShowMore: items < count,
  };
}

/** In rows. An even number of rows stands half a row off the row beside it. */
const halfRow = (count: number) => (count % 2 === 0 ? 0.5 : 0);

function offset(count: number, parentIndex: number, perColumn: number): number {
  const last = Math.floor(count / 2) + parentIndex;
  const overlap = last + 1 - perColumn;
  if (count < parentIndex) return halfRow(count) - (last >= perColumn ? overlap : 0);
  const rise = Math.max(0, Math.floor((count - 1) / 2) - parentIndex);
  return halfRow(count) + rise - (last > perColumn ? overlap : 0);
}

/**
 * Moves a flyout from its wished place into the window, by whole rows, so that rows still meet rows. Where its side of
 * the dropdown is narrow, titles are cut.
 */
export function keepFlyoutInWindow(element: HTMLElement, marginTop: number): void {
  element.style.marginTop = `${marginTop}px`;
  const { left, right, top, bottom } = element.getBoundingClientRect();
  const isMirrored = element.closest('.mirrored') !== null;
  element.style.maxWidth = `${(isMirrored ? right : window.innerWidth - left) - EDGE_GAP}px`;
  const rowHeight = flyoutRowHeight();
  const rowsBelow = Math.max(0, Math.ceil((bottom + EDGE_GAP - window.innerHeight) / rowHeight));
  const place = Math.max(top - rowsBelow * rowHeight, flyoutTop());
  element.style.marginTop = `${marginTop + place - top}px`;
}

/** Moves a dropdown into the window and cuts the description in it to whole lines. */
export function positionFlyout(element: HTMLElement): void {
  // Flyouts open to the side that has more room.
  const list = (element.querySelector('.drop-down-ul') ?? element).getBoundingClientRect();
  if (list.left + list.right > window.innerWidth) element.classList.add('mirrored');
  const { left, right } = element.getBoundingClientRect();
  const move = (distance: (box: DOMRect) => number) => {
    // Its own margin depends on the side that its flyouts open to.
    element.style.marginLeft = 'inherit';
    element.style.marginLeft = `${distance(element.getBoundingClientRect())}px`;
  };
  if (left < 0) move((box) => EDGE_GAP - box.left);
  if (right > window.innerWidth) {
    element.classList.add('mirrored');
    move((box) => window.innerWidth - box.right - EDGE_GAP);
  }
  const description = element.querySelector<HTMLElement>('.preview-desc-container');
  const text = description?.querySelector('p');
  if (!description || !text) return;
  const excess = element.getBoundingClientRect().bottom + EDGE_GAP - window.innerHeight;
  const lines = Math.floor((description.clientHeight - Math.max(0, excess)) / DESCRIPTION_LINE);
  text.style.webkitLineClamp = String(lines);
  text.style.maxHeight = `${lines * DESCRIPTION_LINE}px`;
}
