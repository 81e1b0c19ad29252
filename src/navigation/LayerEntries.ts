import { openPhotoViewer } from '@/core/ui/state';
import { isInFrame } from '@/core/util/frame';
import type { Dialog } from '@/design/legacy/Dialog';
import { getDialogsInAddress } from '@/design/legacy/openDialogs';
import { browserHistory, type HistoryState, type Pen } from './history';
import {
  DIALOG_AND_PHOTO_SEGMENTS,
  stripDialogAndPhoto,
  TRAILING_SLASHES,
  urlToPath,
} from './navigationUrlUtil';

/** What is told to close is gone after so long (ms), or stays, such as a form that asks first. */
const CLOSING_TIME = 60;

/** Something above the page: a window, a menu, a sheet, on phones also a page. */
export interface Layer {
  /** A screen is a part of its page. What says nothing is a menu. */
  kind?: 'window' | 'menu' | 'screen';
  _onClose?(): unknown;
  close?(): unknown;
  /** That of a dialog, which takes no time. */
  cancel?(): unknown;
  widget?: HTMLElement | null;
  /** How long (ms) it may take to go, unless at once. */
  closingTime?: number;
}

/**
 * Each layer has an entry of its own in the history, which says how many there are: Back closes the last one, and one
 * that closes otherwise takes its entry along. Entries are made as soon as something opens: browsers pass over those
 * that no press has led to.
 */
export class LayerEntries {
  /** In the order in which they came. */
  #layers: Layer[] = [];
  /** Those that have their entries. */
  #named: Layer[] = [];
  /** They have been told to. */
  #closing = new Set<Layer>();

  constructor(
    readonly findOpen: () => Iterable<Layer>,
    /** On the desktop dialogs, and the photo viewer, name themselves in the address. */
    readonly hasSegments: boolean,
  ) {}

  /** Somebody went back: closes what has lost its entry. A dialog that only its buttons answer keeps standing. */
  closeUnnamed(): void {
    for (const layer of this.#find().slice(countNamed()).reverse()) {
      if (layer.cancel) {
        layer.cancel();
        continue;
      }
      this.#closing.add(layer);
      setTimeout(() => {
        if (this.#closing.delete(layer)) this.match();
      }, layer.closingTime ?? CLOSING_TIME);
      if (layer._onClose) layer._onClose();
      else layer.close?.();
    }
  }

  /** Brings history and layers together. */
  match(): void {
    browserHistory.inTurn((pen) => this.#match(pen));
  }

  #match(pen: Pen): undefined | Promise<void> {
    const layers = this.#find();
    const named = countNamed();
    if (named > layers.length) return this.#leave(pen, layers.length);
    if (this.hasSegments && named === 0 && layers.length > 0) rememberScroll(pen);
    const { pathname, search, hash, state } = browserHistory.location;
    const next = layers.slice(0, named + 1);
    const path = this.#name(pathname, next) + search + hash;
    if (named < layers.length) {
      pen.push(path, { ...state, layers: next.length });
      return this.#match(pen);
    }
    this.#named = layers;
    // One beneath the others has closed.
    if (path !== pathname + search + hash) pen.replace(path, state);
    return undefined;
  }

  async #leave(pen: Pen, layers: number): Promise<void> {
    const top = browserHistory.location;
    const address = this.#name(top.pathname, this.#find()) + top.search + top.hash;
    const closed = this.#named.filter((layer) => !this.#layers.includes(layer));
    const mayStep = browserHistory.isLast || hasOnlyOwnFrames(closed);
    const isBeneath = mayStep && (await pen.go(layers - countNamed()));
    const { key, state } = browserHistory.location;
    // The page may have written its address meanwhile, such as a chat that one has left in a window.
    if (isBeneath && address !== urlToPath(browserHistory.location)) pen.replace(address, state);
    // The entry stays, and stands for what is still open.
    if (!isBeneath && key === top.key) pen.replace(address, { ...state, layers });
    await this.#match(pen);
  }

  #name(pathname: string, layers: Layer[]): string {
    const bare = stripDialogAndPhoto(pathname);
    const segments = this.hasSegments ? layers.map(segmentOf).join('') : '';
    return segments ? bare.replace(TRAILING_SLASHES, '') + segments : bare;
  }

  #find(): Layer[] {
    const open = new Set(this.findOpen());
    for (const layer of this.#closing) if (!open.has(layer)) this.#closing.delete(layer);
    // One that stays keeps its place, beneath the question that it has asked.
    this.#layers = [...new Set([...this.#layers.filter((layer) => open.has(layer)), ...open])];
    return this.#layers.filter((layer) => !this.#closing.has(layer));
  }
}

/** The older dialogs, and the photo viewer, tell by themselves that they are open. */
export function findDialogs(): Layer[] {
  const viewer = openPhotoViewer();
  return [...getDialogsInAddress(), ...(viewer ? [viewer] : [])];
}

/** Its frames go along with a window, or a page on phones, which has covered all others: nobody misses their entries. */
const hasOnlyOwnFrames = (closed: Layer[]): boolean =>
  !isInFrame() && closed.some(({ widget }) => widget?.querySelector('iframe'));

function segmentOf(layer: Layer): string {
  if (layer.cancel) return `/${(layer as Dialog).options.type}-dialog`;
  return layer === openPhotoViewer() ? '/photo-view' : '';
}

/** How many layers an entry stands for. */
export function countNamed({ pathname, state } = browserHistory.location): number {
  return Number(state?.layers ?? 0) || (pathname.match(DIALOG_AND_PHOTO_SEGMENTS)?.length ?? 0);
}

/** What the page beneath the layers keeps with its entry. */
export function withoutLayers(state: HistoryState = {}): HistoryState {
  const { layers: _layers, ...own } = state;
  return own;
}

/** Where the page is left, and by which link. */
export function rememberScroll(pen: Pen): void {
  const link = document.activeElement?.getAttribute('href');
  pen.remember({ scrolledTo: window.scrollY, link });
}
