import type { Size } from '@/core/images';

/** The part of a picture that is kept, in pixels as shown. */
export interface Selection extends Size {
  left: number;
  top: number;
}

/** Named by their place, in the order in which they are drawn: "tl" is the top left corner, "tc" the top edge. */
export const HANDLES = ['tl', 'tc', 'tr', 'rc', 'br', 'bc', 'bl', 'lc'] as const;
export type Handle = (typeof HANDLES)[number];

/** Of a selection with a fixed ratio, the side that follows the pointer. */
export type Lead = 'width' | 'height';

const SHORTEST_SIDE = 50;

export function move(
  { left, top, width, height }: Selection,
  dx: number,
  dy: number,
  bounds: Size,
): Selection {
  return {
    left: clamp(left + dx, 0, Math.max(0, bounds.width - width)),
    top: clamp(top + dy, 0, Math.max(0, bounds.height - height)),
    width,
    height,
  };
}

/** The side that leads a whole drag is the one that its first movement goes along. */
export function leadOf(handle: Handle, dx: number, dy: number): Lead {
  if (handle === 'lc' || handle === 'rc') return 'width';
  if (handle === 'tc' || handle === 'bc') return 'height';
  return Math.abs(dx) >= Math.abs(dy) ? 'width' : 'height';
}

/** Pulls a handle. The opposite edge or corner stays where it is. `ratio` is height by width; absent: free. */
export function resize(
  start: Selection,
  handle: Handle,
  [dx, dy]: readonly [number, number],
  bounds: Size,
  ratio?: number,
  lead?: Lead,
): Selection {
  const horizontal = handle.includes('l') ? -1 : handle.includes('r') ? 1 : 0;
  const vertical = handle.startsWith('t') ? -1 : handle.startsWith('b') ? 1 : 0;
  const room = {
    width: horizontal < 0 ? start.left + start.width : bounds.width - start.left,
    height: vertical < 0 ? start.top + start.height : bounds.height - start.top,
  };
  const pulled = { width: start.width + horizontal * dx, height: start.height + vertical * dy };
  const size = ratio
    ? inRatio(lead === 'height' ? pulled.height / ratio : pulled.width, ratio, room)
    : {
        width: clamp(pulled.width, SHORTEST_SIDE, room.width),
        height: clamp(pulled.height, SHORTEST_SIDE, room.height),
      };
  return {
    left: horizontal < 0 ? room.width - size.width : start.left,
    top: vertical < 0 ? room.height - size.height : start.top,
    ...size,
  };
}

/** The selection takes a ratio from its shorter side, and keeps its top left corner. */
export function takeRatio(selection: Selection, ratio: number, bounds: Size): Selection {
  const { left, top, width, height } = selection;
  const room = { width: bounds.width - left, height: bounds.height - top };
  return { left, top, ...inRatio(width >= height ? height / ratio : width, ratio, room) };
}

function inRatio(width: number, ratio: number, room: Size): Size {
  const least = Math.max(SHORTEST_SIDE, SHORTEST_SIDE / ratio);
  const fitted = clamp(width, least, Math.min(room.width, room.height / ratio));
  return { width: fitted, height: fitted * ratio };
}

/** The upper bound wins: there may be less room than the least size. */
function clamp(value: number, least: number, most: number): number {
  return Math.min(most, Math.max(least, value));
}
