/*
 * Draws posts, or the posts behind bookmarks, as rows of a `ul`. Each `render` adds a batch below
 * the rows that are there and skips posts already drawn; `empty` makes the list ready to start
 * over, and `dispose` ends it. `items` records the drawn posts, and its replacement is also the
 * signal that stops a drawing still under way. `render` does not wait for the rows: unless drawing
 * is synchronous, they follow frame by frame after it has returned.
 */
import { we } from '@/core/device';
import { i18n } from '@/core/i18n';
import { register } from '@/core/registry';
import { DomUtil } from '@/core/util/dom';
import type { PostRecord } from '../model/records';
import { renderPostContent } from './postRow';
import './contentList.css';

/** What a list holds: posts, or bookmarks of them. */
export interface ListItem {
  id: string;
  /**
   * This and `targetType` together mark a bookmark; its `target` is then drawn in its place.
   */
  targetID?: string;
  targetType?: string;
  target?: PostRecord | null;
}

interface ListReply {
  data?: ListItem[];
  total?: number;
  limit?: number;
}

/** May change the element of a row, or answer another in its place. */
type RowChange = (row: HTMLElement, item: ListItem) => HTMLElement;

interface ContentListOptions {
  /** Part of class names and texts; only "posts" show what they are. */
  type: string;
  parent?: Element | null;
  /** Off: the owner puts `wrapper` where it belongs. */
  autoInsertIntoDOM?: boolean;
  showCategoryHeadline?: boolean;
  /** Draws all rows at once in place of one for each frame. */
  useSynchronousRendering?: boolean;
  /** What an empty list says. */
  blankslate?: string;
  /**
   * Gets the bare row; the post's content goes into the one it answers.
   */
  beforeItemRender?: RowChange;
  /**
   * Gets the filled row; the one it answers goes into the list.
   */
  afterItemRender?: RowChange;
}

interface RenderedItem {
  data: ListItem;
  row: HTMLElement;
  /** The place among those that came with it, and in the whole list. */
  batchIndex: number;
  index: number;
}

/** A list of posts in compact rows. */
export class ContentListRenderer {
  readonly list: HTMLElement;
  wrapper?: HTMLElement;
  isEmpty = true;
  total: number | null = null;
  isEOF = false;
  isDisposed = false;
  /**
   * By the id of the post, not of the bookmark, so two bookmarks of one post share a row.
   */
  items = new Map<string, RenderedItem>();
  /**
   * Counts the entries received, also those that got no row, so that it fits the server's paging.
   */
  #offset = 0;
  #blankSlate?: HTMLElement;

  constructor(readonly options: ContentListOptions) {
    const { type, parent, autoInsertIntoDOM = true, showCategoryHeadline = true } = options;
    this.list = DomUtil.createEl('div', `ma-list content-list type-${type}`);
    if (showCategoryHeadline) {
      DomUtil.createEl('h3', null, i18n.get(`contentlist.headline.${type}`), null, this.list);
    }
    this.wrapper = DomUtil.createEl('ul', 'ma-list-wrapper', null, null, this.list);
    if (autoInsertIntoDOM) parent?.append(this.list);
  }

  render(reply?: ListReply | null): void {
    const data = reply?.data ?? [];
    // An empty reply says that an empty list has nothing to show, but below existing rows it only
    // marks the end.
    if (reply?.total === 0 || data.length === 0) {
      if (this.isEmpty) this.#addBlankSlate();
      this.isEOF = true;
      return;
    }
    this.isEmpty = false;
    this.#removeBlankSlate();
    this.total = reply?.total ?? null;
    // 3 entries with a limit of 20 mean the end. A reply without a limit is compared with 0 and
    // never does. This has to follow `#removeBlankSlate`, which resets the mark.
    this.isEOF = data.length < (reply?.limit ?? 0);
    this.#offset += data.length;
    void this.#renderItems(data);
  }

  getOffset(): number {
    return this.#offset;
  }

  setOffset(value: unknown): void {
    // "20" gives 20; what does not begin with a number gives 0.
    this.#offset = Number.parseInt(String(value), 10) || 0;
  }

  hasMore(): boolean {
    // Answers false as long as the total is unknown or nothing has been received.
    return Boolean(this.total && this.#offset && this.total > this.#offset);
  }

  empty(): void {
    this.wrapper?.replaceChildren();
    // A new map and not `clear()`: a drawing that waits for its frame notices by the changed
    // identity that it is outdated.
    this.items = new Map();
    this.#blankSlate = undefined;
    this.isEmpty = true;
    this.total = null;
    this.isEOF = false;
    this.#offset = 0;
  }

  dispose(): void {
    // Comes first, while `wrapper` is still known: it takes the rows out even if the owner has
    // moved the `ul` elsewhere, and stops a running drawing.
    this.empty();
    this.isDisposed = true;
    this.list.remove();
    this.wrapper = undefined;
  }

  async #renderItems(data: ListItem[]): Promise<void> {
    const { items } = this;
    for (const [batchIndex, entry] of data.entries()) {
      // A bookmark whose post is gone yields no item here and is skipped below.
      const item = entry.targetID && entry.targetType ? entry.target : entry;
      if (!item?.id || items.has(item.id)) continue;
      const row = this.#createRow(item);
      // Recorded before the wait, so that another `render` in the meantime does not draw the same
      // post again.
      items.set(item.id, { data: item, row, batchIndex, index: items.size });
      if (!this.options.useSynchronousRendering) await new Promise(requestAnimationFrame);
      // Emptied or gone in the meantime.
      if (this.items !== items) return;
      this.wrapper?.append(row);
    }
    // Entries have come, but not one of them led to a row.
    if (items.size === 0) this.#addBlankSlate();
    else this.#markEnds();
  }

  #createRow(item: ListItem): HTMLElement {
    const { type, beforeItemRender, afterItemRender } = this.options;
    // `items` does not hold this post yet, so a size of 0 means the first row. `#markEnds` sets
    // the mark anew once the batch is drawn.
    const classes = ['item', `item-type-${type}`, we.touch && 'clickable', this.items.size === 0 && 'first'];
    let row: HTMLElement = DomUtil.createEl('li', classes.filter(Boolean).join(' '));
    if (beforeItemRender) row = beforeItemRender(row, item);
    if (type === 'posts') renderPostContent(row, item as PostRecord);
    return afterItemRender ? afterItemRender(row, item) : row;
  }

  #markEnds(): void {
    // All rows are gone through, since the former last row loses its mark when others follow. A
    // single row is both first and last.
    const rows = [...(this.wrapper?.children ?? [])];
    for (const row of rows) {
      row.classList.toggle('first', row === rows[0]);
      row.classList.toggle('last', row === rows.at(-1));
    }
  }

  #addBlankSlate(): void {
    const { type, blankslate = i18n.get(`contentlist.blank-slate.${type}`) } = this.options;
    this.#blankSlate ??= DomUtil.createEl('li', 'blank-slate', blankslate, null, this.wrapper);
    this.isEOF = true;
  }

  #removeBlankSlate(): void {
    this.#blankSlate?.remove();
    this.#blankSlate = undefined;
    this.isEOF = false;
  }
}

register('corvantel.ui.rendering.ContentListRenderer', ContentListRenderer);
