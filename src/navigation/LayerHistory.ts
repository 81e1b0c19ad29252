import { openPhotoViewer } from '@/core/ui/state';
import { getDialogsInAddress } from '@/design/legacy/openDialogs';
import { browserHistory } from './history';
import {
  countDialogs,
  hasDialogOrPhoto,
  hasPhoto,
  stripDialogAndPhoto,
  TRAILING_SLASHES,
} from './navigationUrlUtil';

/** The browser may have no entry to step back to; then it never answers. */
const STEP_LIFETIME = 1000;

/**
 * On the desktop each dialog, and the photo viewer, has an entry of its own in the history and names itself in the
 * address: Back closes it, and a layer that closes otherwise takes its entry along by a step back. The browser takes
 * a moment for such a step, in which the next layer may open and the next page be asked for.
 */
export class LayerHistory {
  #steppingSince = 0;
  #waiting: Array<() => void> = [];
  /** A viewer fades for a moment after Back has closed it. */
  #closingViewer?: ReturnType<typeof openPhotoViewer>;

  get isStepping(): boolean {
    return Date.now() - this.#steppingSince < STEP_LIFETIME;
  }

  /** Takes the entry of a closed layer away. When the step has arrived, `match` sees whether more have to go. */
  leave(): void {
    if (this.isStepping) return;
    this.#steppingSince = Date.now();
    browserHistory.go(-1);
    setTimeout(() => this.goOn(), STEP_LIFETIME);
  }

  /** The browser has moved through the history. Answers whether a closed layer was the reason. */
  arrive(): boolean {
    const wasStepping = this.isStepping;
    this.#steppingSince = 0;
    return wasStepping;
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
    const { pathname } = browserHistory.location;
    if (!hasPhoto(pathname)) {
      this.#closingViewer = openPhotoViewer();
      this.#closingViewer?.close();
    }
    const unnamed = getDialogsInAddress().slice(countDialogs(pathname));
    for (const dialog of unnamed.reverse()) dialog.cancel();
  }

  /** Brings address and layers together, one entry at a time: every change of the address leads here again. */
  match(): void {
    if (this.isStepping) return;
    const { pathname, state } = browserHistory.location;
    const dialogs = getDialogsInAddress();
    const named = countDialogs(pathname);
    const viewer = openPhotoViewer();
    if (named > dialogs.length || (hasPhoto(pathname) && !viewer)) {
      this.leave();
      return;
    }
    const dialog = dialogs[named];
    const isViewerUnnamed = viewer && viewer !== this.#closingViewer && !hasPhoto(pathname);
    const segment = dialog ? `${dialog.options.type}-dialog` : isViewerUnnamed && 'photo-view';
    if (segment) browserHistory.push(`${pathname.replace(TRAILING_SLASHES, '')}/${segment}`, state);
  }
}

/** A reloaded or shared address may name what is no longer open. */
export function removeLayersFromAddress(): void {
  if (!hasDialogOrPhoto(location.pathname)) return;
  const path = stripDialogAndPhoto(location.pathname) || '/';
  history.replaceState(history.state, '', path + location.search + location.hash);
}
