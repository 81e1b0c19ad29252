import { openPhotoViewer } from '@/core/ui/state';
import type { Dialog } from '@/design/legacy/Dialog';
import { getDialogsInAddress } from '@/design/legacy/openDialogs';
import { browserHistory } from './history';
import { DIALOG_AND_PHOTO_SEGMENTS, stripDialogAndPhoto, TRAILING_SLASHES } from './navigationUrlUtil';

/** The browser may have no entry to step back to; then it never answers. */
const STEP_LIFETIME = 1000;
/** Or it takes its time, on a busy phone: what comes so late (ms) is still that step, and nobody's Back. */
const ANSWER_LIFETIME = 10_000;
/** What is told to close is gone after so long (ms), or stays, such as a form that asks first. */
const CLOSING_TIME = 60;

/** Something above the page that Back closes: a window, a menu, a sheet, on phones also a page. */
export interface Layer {
  _onClose?(): unknown;
  close?(): unknown;
  /** That of a dialog, which takes no time. */
  cancel?(): unknown;
  /** How long (ms) it may take to go, unless at once. */
  closingTime?: number;
}

/**
 * Each layer has an entry of its own in the history: Back closes it, and a layer that closes otherwise takes its entry
 * along by a step back. The browser takes a moment for such a step, in which the next layer may open and the next page
 * be asked for. Entries are made as soon as something opens: browsers pass over those that no press has led to.
 */
export class LayerHistory {
  #steppingSince = 0;
  #waiting: Array<() => void> = [];
  /** In the order in which they came. */
  #layers: Layer[] = [];
  #closing = new Set<Layer>();
  /** The address that they stand above. */
  #address?: string;
  /** The one that the page has written meanwhile, such as a chat that one has left in a window. */
  #newAddress?: string;

  constructor(
    readonly findWindows: () => Iterable<Layer>,
    /** On the desktop dialogs, and the photo viewer, name themselves in the address. */
    readonly hasSegments: () => boolean,
  ) {}

  get isStepping(): boolean {
    return Date.now() - this.#steppingSince < STEP_LIFETIME;
  }

  /** The browser has moved through the history. Answers whether a closed layer was the reason. */
  arrive(): boolean {
    const wasStepping = this.#isAwaited;
    this.#steppingSince = 0;
    return wasStepping;
  }

  get #isAwaited(): boolean {
    return Date.now() - this.#steppingSince < ANSWER_LIFETIME;
  }

  /** Beneath a closed layer the page still has its former address. */
  carryAddress(): void {
    const address = this.#newAddress;
    this.#newAddress = undefined;
    if (address && this.isStepping) browserHistory.replace(address, browserHistory.location.state);
  }

  /** Runs an action that the step on its way would undo. */
  whenStill(action: () => void): void {
    this.#waiting.push(action);
    this.goOn();
  }

  goOn(): void {
    if (!this.isStepping) for (const action of this.#waiting.splice(0)) action();
  }

  /** Back was pressed: closes what has lost its entry. A dialog that only its buttons answer keeps standing. */
  closeUnnamed(): void {
    for (const layer of this.find().slice(countNamed()).reverse()) {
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

  /** Brings history and layers together, one entry at a time: every change of the address leads here again. */
  match(): void {
    if (this.isStepping) return;
    const { pathname, search, hash, state } = browserHistory.location;
    const bare = stripDialogAndPhoto(pathname) || '/';
    const address = bare + search + hash;
    const layers = this.find();
    const named = countNamed();
    if (named > layers.length) {
      if (this.hasSegments() && address !== this.#address) this.#newAddress = address;
      // A second step at once would be taken for somebody's Back. The answer to the first leads here again, or its end.
      if (!this.#isAwaited) this.#leave();
      return;
    }
    const next = layers.slice(0, named + 1);
    const segments = this.hasSegments() ? next.map(segmentOf).join('') : '';
    const path = segments ? bare.replace(TRAILING_SLASHES, '') + segments : bare;
    if (named < layers.length) {
      if (named === 0) {
        this.#address = address;
        rememberScroll();
      }
      browserHistory.push(path + search + hash, { ...state, layers: next.length });
    }
    // One beneath the others has closed.
    else if (segments !== segmentsOf(pathname)) browserHistory.replace(path + search + hash, state);
  }

  find(): Layer[] {
    const viewer = openPhotoViewer();
    const open = new Set<Layer>([
      ...this.findWindows(),
      ...getDialogsInAddress(),
      ...(viewer ? [viewer] : []),
    ]);
    for (const layer of this.#closing) if (!open.has(layer)) this.#closing.delete(layer);
    // One that stays keeps its place, beneath the question that it has asked.
    this.#layers = [...new Set([...this.#layers.filter((layer) => open.has(layer)), ...open])];
    return this.#layers.filter((layer) => !this.#closing.has(layer));
  }

  #leave(): void {
    this.#steppingSince = Date.now();
    browserHistory.go(-1);
    setTimeout(() => this.goOn(), STEP_LIFETIME);
    setTimeout(() => this.#steppingSince && this.match(), ANSWER_LIFETIME);
  }
}

function segmentOf(layer: Layer): string {
  if (layer.cancel) return `/${(layer as Dialog).options.type}-dialog`;
  return layer === openPhotoViewer() ? '/photo-view' : '';
}

const segmentsOf = (path: string): string => path.slice(stripDialogAndPhoto(path).length);

/** How many layers the current entry stands for. */
export function countNamed(): number {
  const { pathname, state } = browserHistory.location;
  return Number(state?.layers ?? 0) || (pathname.match(DIALOG_AND_PHOTO_SEGMENTS)?.length ?? 0);
}

/** Where the page is left, and by which link. */
export function rememberScroll(): void {
  const link = document.activeElement?.getAttribute('href');
  browserHistory.remember({ scrollY: window.scrollY, link });
}

/** A reloaded or shared address may name what is no longer open. On phones it does not name the page that is. */
export function findPlaceInAddress(): void {
  const { pathname, search, hash } = location;
  const path = stripDialogAndPhoto(pathname) || '/';
  const place = browserHistory.location.state?.place ?? path + search + hash;
  if (place !== pathname + search + hash) history.replaceState(history.state, '', String(place));
}
