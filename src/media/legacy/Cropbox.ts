import { createElement } from 'react';
import { i18n } from '@/core/i18n';
import { ImageUtils, type Size } from '@/core/images';
import { renderInto } from '@/core/react/render';
import { register } from '@/core/registry';
import { preloadImg } from '@/core/ui/content-images';
import { background } from '@/core/ui/picture-elements';
import { DomUtil } from '@/core/util/dom';
import { Loader } from '@/design/legacy/Loader';
import { SwitchToggle } from '@/design/shared/controls/SwitchToggle';
import {
  HANDLES,
  type Handle,
  type Lead,
  leadOf,
  move,
  resize,
  type Selection,
  takeRatio,
} from './selection';
import './widgets.css';

/** A part of a picture, in pixels of the picture itself. */
export interface CropData {
  offset: { x: number; y: number };
  size: Size;
  /** The address of that part. */
  src: string;
}

interface CropboxOptions {
  /** Height by width. Absent: that of the picture. */
  ratio?: number | 'free';
  /** The ratio that the switch turns on. */
  standardRatio?: number;
  allowRatioSwitch?: boolean;
  /** The first selection, in pixels of the picture. */
  pos?: { x: number; y: number };
  size?: Size;
  /** Bounds of the picture as shown. */
  maxWidth?: number;
  maxHeight?: number;
  /** The picture stands there, with its size: dialogs centre themselves anew. */
  onImageLoaded?: () => void;
}

interface Drag {
  handle?: Handle;
  lead?: Lead;
  from: { x: number; y: number };
  start: Selection;
}

const DEFAULT_SHARE = 0.8;
const DEFAULT_WIDTH = 400;
const DEFAULT_HEIGHT = 600;
/** The release of the pointer may still count as a press beside the dialog. */
const RELEASE_TIME = 50;
const KEY_STEP = 10;
const ARROWS: Record<string, [dx: number, dy: number]> = {
  ArrowLeft: [-KEY_STEP, 0],
  ArrowRight: [KEY_STEP, 0],
  ArrowUp: [0, -KEY_STEP],
  ArrowDown: [0, KEY_STEP],
};

/** A picture with a box over it that cuts out a part. It stands in a dialog of its caller. */
export class Cropbox {
  readonly wrapper = DomUtil.createEl('div', 'cropbox-wrapper');
  readonly #source: string;
  readonly #options: CropboxOptions;
  /** A drawing, or a picture from elsewhere, has no address for a part of it. */
  readonly #isCuttable: boolean;
  readonly #picture = DomUtil.createEl('div', 'cropbox loading', null, null, this.wrapper);
  readonly #box = DomUtil.createEl('div', 'box', null, { tabindex: 0, role: 'group' });
  /** The picture as shown. */
  #bounds: Size = { width: 0, height: 0 };
  /** Pixels of the picture for each that is shown. */
  #scale = 1;
  #ratio: CropboxOptions['ratio'];
  #selection?: Selection;
  #initial?: Selection;
  /** The size that the user has pulled the box to; a switched ratio leaves it as it is. */
  #pulledSize: Size = { width: 0, height: 0 };
  #lastHandle?: Handle;
  #drag?: Drag;

  constructor(source: string, options: CropboxOptions = {}) {
    this.#source = source;
    this.#options = options;
    this.#isCuttable = ImageUtils.imgIsTransformable(source);
    this.#ratio = options.ratio;
    const spinner = new Loader({ parent: this.#picture }, { color: '#000' });
    if (options.allowRatioSwitch && this.#isCuttable) this.#addRatioSwitch();
    preloadImg(source, (image) => {
      spinner.hide();
      this.#picture.classList.remove('loading');
      if (image.naturalWidth) this.#show(image);
      else this.#picture.textContent = i18n.get('media.viewer.error');
    });
  }

  getWidget(): HTMLElement {
    return this.wrapper;
  }

  /** Nothing until the picture stands there. */
  getCropData(): CropData | undefined {
    if (!this.#selection) return undefined;
    const { left, top, width, height } = this.#selection;
    const [x, y, cutWidth, cutHeight] = [left, top, width, height].map((length) =>
      Math.trunc(length * this.#scale),
    ) as [number, number, number, number];
    const size = { width: cutWidth, height: cutHeight };
    const src = ImageUtils.resizeImage(this.#source, { cMode: 'crop', x, y, ...size });
    return { offset: { x, y }, size, src };
  }

  hasSelectionChanged(): boolean {
    return JSON.stringify(this.#selection) !== JSON.stringify(this.#initial);
  }

  #show(image: HTMLImageElement): void {
    this.#bounds = this.#sizeFor(image);
    this.#scale = image.naturalWidth / this.#bounds.width;
    this.#ratio ??= this.#bounds.height / this.#bounds.width;
    this.#picture.classList.add('has-image');
    const { width, height } = this.#bounds;
    this.#picture.style.cssText = `${background(this.#source)}; width: ${width}px; aspect-ratio: ${width} / ${height}`;
    if (this.#isCuttable) this.#addBox();
    else this.#keepWhole();
    this.#options.onImageLoaded?.();
  }

  /** As large as there is room, but no more than twice as large as it is. */
  #sizeFor({ naturalWidth, naturalHeight }: HTMLImageElement): Size {
    const { maxWidth, maxHeight } = this.#options;
    const width = maxWidth || this.#picture.offsetWidth || DEFAULT_WIDTH;
    const height =
      maxHeight ||
      Math.max(document.documentElement.clientHeight, window.innerHeight) * 0.7 ||
      DEFAULT_HEIGHT;
    const scale = Math.min(2, width / naturalWidth, height / naturalHeight);
    return { width: naturalWidth * scale, height: naturalHeight * scale };
  }

  #keepWhole(): void {
    this.#selection = { left: 0, top: 0, ...this.#bounds };
    this.#initial = this.#selection;
    this.#picture.after(DomUtil.createEl('p', 'hint', i18n.get('Cropbox.whole')));
  }

  #addBox(): void {
    for (const handle of HANDLES) {
      const attributes = { 'data-testid': `cut-box-handle-${handle}`, 'data-handle': handle };
      DomUtil.createEl('div', `handle ${handle}`, null, attributes, this.#box);
    }
    this.#box.setAttribute('aria-label', i18n.get('Cropbox.selection'));
    this.#select(this.#firstSelection());
    this.#initial = this.#selection;
    this.#picture.append(this.#box);
    this.#box.addEventListener('pointerdown', (event) => this.#press(event));
    this.#box.addEventListener('pointermove', (event) => this.#pull(event));
    for (const type of ['pointerup', 'pointercancel'])
      this.#box.addEventListener(type, () => this.#release());
    this.#box.addEventListener('keydown', (event) => this.#pressKey(event));
  }

  #firstSelection(): Selection {
    const { pos, size } = this.#options;
    const { width: fullWidth, height: fullHeight } = this.#bounds;
    const ratio = this.#fixedRatio;
    let width = size ? Math.min(size.width / this.#scale, fullWidth) : fullWidth * DEFAULT_SHARE;
    let height = size ? Math.min(size.height / this.#scale, fullHeight) : fullHeight * DEFAULT_SHARE;
    if (ratio && !size) {
      if (width * ratio <= fullHeight) height = width * ratio;
      else width = height / ratio;
    }
    this.#pulledSize = { width, height };
    const left = pos ? pos.x / this.#scale : (fullWidth - width) / 2;
    const top = pos ? pos.y / this.#scale : (fullHeight - height) / 2;
    return move({ left, top, width, height }, 0, 0, this.#bounds);
  }

  get #fixedRatio(): number | undefined {
    return this.#ratio === 'free' ? undefined : this.#ratio;
  }

  /** In shares of the picture, which gets smaller with its window. */
  #select(selection: Selection): void {
    this.#selection = selection;
    const share = (length: number, whole: number) => `${(100 * length) / whole}%`;
    Object.assign(this.#box.style, {
      left: share(selection.left, this.#bounds.width),
      top: share(selection.top, this.#bounds.height),
      width: share(selection.width, this.#bounds.width),
      height: share(selection.height, this.#bounds.height),
    });
  }

  #press(event: PointerEvent): void {
    if (event.button !== 0 || !this.#selection) return;
    // Otherwise a text is marked, and the next press would drag it.
    event.preventDefault();
    this.#box.focus({ preventScroll: true });
    this.#box.setPointerCapture(event.pointerId);
    this.#box.closest('.dialog')?.classList.add('stay-open');
    const handle = (event.target as HTMLElement).dataset.handle as Handle | undefined;
    this.#lastHandle = handle;
    this.#drag = { handle, from: { x: event.pageX, y: event.pageY }, start: this.#selection };
  }

  #pull({ pageX, pageY }: PointerEvent): void {
    if (!this.#drag) return;
    const { handle, from, start } = this.#drag;
    const scale = this.#bounds.width / this.#picture.clientWidth;
    const [dx, dy] = [(pageX - from.x) * scale, (pageY - from.y) * scale];
    if (!handle) {
      this.#select(move(start, dx, dy, this.#bounds));
      return;
    }
    this.#drag.lead ??= leadOf(handle, dx, dy);
    this.#select(resize(start, handle, [dx, dy], this.#bounds, this.#fixedRatio, this.#drag.lead));
  }

  #release(): void {
    if (!this.#drag) return;
    this.#drag = undefined;
    this.#keepSize();
    const dialog = this.#box.closest('.dialog');
    setTimeout(() => dialog?.classList.remove('stay-open'), RELEASE_TIME);
  }

  /** Arrows move the box; with the shift key they pull its lower right corner. */
  #pressKey(event: KeyboardEvent): void {
    const step = ARROWS[event.key];
    if (!step || !this.#selection) return;
    event.preventDefault();
    const [dx, dy] = step;
    this.#select(
      event.shiftKey
        ? resize(this.#selection, 'br', step, this.#bounds, this.#fixedRatio, leadOf('br', dx, dy))
        : move(this.#selection, dx, dy, this.#bounds),
    );
    this.#keepSize();
  }

  #keepSize(): void {
    if (this.#selection) this.#pulledSize = { width: this.#selection.width, height: this.#selection.height };
  }

  #addRatioSwitch(): void {
    const group = DomUtil.createEl('div', 'option-group', null, null, this.wrapper);
    const label = i18n.get('Cropbox.switch-ratio.label');
    const name = DomUtil.createEl('label', 'tooltip-parent', label, null, group);
    DomUtil.createEl('p', 'tooltip', i18n.get('Cropbox.switch-ratio.tooltip'), null, name);
    const place = DomUtil.createEl('div', null, null, null, group);
    const status = DomUtil.createEl('label', 'status', null, null, group);
    const showStatus = (isOn: boolean) => {
      status.classList.toggle('active', isOn);
      status.textContent = i18n.get(`Cropbox.switch-ratio.status.${isOn ? 'active' : 'inactive'}`);
    };
    const isOn = this.#options.ratio !== 'free';
    showStatus(isOn);
    const onToggle = (isFixed: boolean) => {
      showStatus(isFixed);
      this.#switchRatio(isFixed);
    };
    void renderInto(place, createElement(SwitchToggle, { label, status: isOn, onToggle }));
  }

  #switchRatio(isFixed: boolean): void {
    this.#ratio = isFixed ? this.#options.standardRatio : 'free';
    if (!this.#selection) return;
    if (this.#fixedRatio) this.#select(takeRatio(this.#selection, this.#fixedRatio, this.#bounds));
    else this.#select({ ...this.#selection, ...this.#freeSize(this.#selection) });
  }

  /** What the user had pulled the box to; a handle on an edge speaks for one side only. */
  #freeSize({ width, height }: Selection): Size {
    const side = this.#lastHandle;
    return {
      width: side === 'tc' || side === 'bc' ? width : this.#pulledSize.width,
      height: side === 'lc' || side === 'rc' ? height : this.#pulledSize.height,
    };
  }
}

register('we.ui.widget.Cropbox', Cropbox);

export default Cropbox;
