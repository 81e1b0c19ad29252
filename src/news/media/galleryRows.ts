import { App } from '@/core/app';

/** A picture, a film or a file; the layout adds tiles that stand for those it does not show. */
export interface GalleryItem {
  type?: 'image' | 'video' | 'attachment' | 'more' | 'collapse';
  /** The address of the picture, or of the preview of a file. */
  filename?: string;
  /** The prepared element of a film or a file. */
  el?: HTMLElement;
  width?: number;
  height?: number;
  aspectRatio?: number;
  title?: string;
  alt?: string;
  classExtensions?: string[];
  /** The post that a film belongs to. */
  postId?: string;
}

export interface GalleryTile extends GalleryItem {
  aspectRatio: number;
  /** How many items a tile stands for. */
  count?: number;
  moreURL?: string;
  /** The place of a picture among the pictures of the gallery. */
  previewIndex?: number;
}

export interface GalleryRow {
  items: GalleryTile[];
  aspectRatio: number;
}

interface GalleryLayout {
  /** A row is full when its tiles are together this wide for their height. */
  maxRowAspectRatio: number;
  collapsible?: boolean;
  isCollapsed?: boolean;
  preventCollapse?: boolean;
  /** Shows everything, however long. */
  full?: boolean;
  moreURL?: string;
}

const LOWEST_FIRST = 1.333;

/** How wide a row of tiles becomes for its height. */
export const getFullRowRatio = (): number => (App.isCompact ? 3 : 4);

/** The first item stands alone, the others share rows. A long gallery ends after its second row. */
export function layoutGalleryRows(items: GalleryTile[], layout: GalleryLayout): GalleryRow[] {
  const { maxRowAspectRatio, collapsible, isCollapsed, preventCollapse, full, moreURL } = layout;
  const rows: GalleryTile[][] = [[]];
  const current = () => rows.at(-1) as GalleryTile[];

  for (const [position, item] of items.entries()) {
    const remaining = items.length - position - 1;
    // A picture never ends a gallery on a row of its own.
    if (remaining === 0 && current().length === 0 && rows.length > 1 && !isWide(item)) rows.pop();
    current().push(item);

    if (position === 0 && remaining !== 1) {
      rows[0] = [{ ...item, aspectRatio: Math.max(item.aspectRatio, LOWEST_FIRST) }];
      rows.push([]);
      continue;
    }
    if (remaining === 0) {
      if (collapsible && !preventCollapse && !isCollapsed)
        current().push({ type: 'collapse', aspectRatio: 1 });
      break;
    }
    if (ratioOf(current()) < maxRowAspectRatio) continue;
    if (rows.length === 2) {
      if (remaining === 1) continue;
      const isCut = collapsible ? isCollapsed : !full;
      if (isCut) {
        const { filename, aspectRatio } = item;
        const type = collapsible ? 'collapse' : 'more';
        current().splice(-1, 1, { type, moreURL, filename, aspectRatio, count: remaining + 1 });
        break;
      }
    }
    rows.push([]);
  }
  return rows.filter((row) => row.length > 0).map((row) => ({ items: row, aspectRatio: ratioOf(row) }));
}

const isWide = ({ type }: GalleryTile): boolean => type === 'video' || type === 'attachment';

const ratioOf = (row: GalleryTile[]): number => row.reduce((sum, { aspectRatio }) => sum + aspectRatio, 0);

/** The proportions of a picture. Texts of other programs may not name its sides. */
export const pictureRatio = (width?: number | null, height?: number | null): number =>
  width && height ? width / height : 1;
