/*
 * Takes the address of a film that lies elsewhere, with a picture to go with it. Typing runs
 * through `#type`, which updates the address, the preview and the layout and then calls `onChange`
 * of the place. That call carries no data, so its receiver has to ask the getters. Stored and
 * uploaded pictures are kept apart because they stay valid for different lengths of time.
 */
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { isURL } from '@/core/text/addresses';
import { DomUtil } from '@/core/util/dom';
import type { FileUploadWidget } from '../legacy/FileUploadWidget';
import type { VideoValue } from '../values';
import type { Poster } from './posters';
import { addColumn, addPosterUpload, type Step, type StepPlace } from './step';

const TEXTS = 'VideoDialog';

/** The film lies elsewhere: the editor gives its address, and a picture where another one is wanted. */
export class AddressStep implements Step {
  readonly #place: StepPlace;
  readonly #posterUpload: FileUploadWidget;
  #address: string;
  /** The picture of the stored film, and what the editor has uploaded. */
  #stored?: Poster;
  #uploaded?: Poster;
  #isBusy = false;

  constructor(place: StepPlace) {
    this.#place = place;
    const { container, data } = place;
    this.#address = data?.url ?? '';
    // A thumbnail without an address counts as none.
    this.#stored = data?.thumbnail?.url ? data.thumbnail : undefined;

    const { isCompact } = App;
    const extent = FlagMgr.has('EXTENDED_VIDEO_EMBEDDING') ? '.extended' : '';
    const addressColumn = addColumn(container, 'url', {
      title: isCompact ? undefined : i18n.get(`${TEXTS}.url.title.url`),
      description: i18n.get(`${TEXTS}.url.descr.url${extent}`),
    });
    const previewColumn = addColumn(container, 'preview', {
      title: isCompact ? undefined : i18n.get(`${TEXTS}.url.title.preview`),
      description: isCompact ? undefined : i18n.get(`${TEXTS}.url.descr.preview`),
    });
    // The listener added here uses `#posterUpload`, which is set just afterwards. That works
    // because it runs on input and not during construction.
    this.#addInput(addressColumn);
    this.#posterUpload = addPosterUpload({
      parent: previewColumn,
      placeholder: i18n.get(`${TEXTS}.url.placeholder.preview`),
      poster: this.#stored,
      // Removing the picture must also drop the stored one, or `getThumbnail` would fall back to
      // it.
      onChange: (poster) => {
        this.#uploaded = poster;
        if (!poster) this.#stored = undefined;
        place.onChange();
      },
      onBusyChange: (isBusy) => {
        this.#isBusy = isBusy;
        place.onChange();
      },
    });
    container.classList.toggle('with-preview', isURL(this.#address));
  }

  getVideoData(): Partial<VideoValue> {
    return { url: this.#address };
  }

  /** The stored picture belongs to the stored address. */
  getThumbnail(): Poster | undefined {
    // An uploaded picture wins. Otherwise, with `a` stored, typing `ab` gives no picture, and
    // going back to `a` brings the stored one back.
    return this.#uploaded ?? (this.#address === this.#place.data?.url ? this.#stored : undefined);
  }

  hasFilm(): boolean {
    return isURL(this.#address);
  }

  isBusy(): boolean {
    return this.#isBusy;
  }

  dispose(): void {
    this.#posterUpload.dispose();
  }

  #addInput(column: HTMLElement): void {
    const group = DomUtil.createEl('div', 'input-group file', null, null, column);
    const placeholder = i18n.get(`${TEXTS}.url.placeholder.url`);
    const attributes = { type: 'url', placeholder, 'aria-label': placeholder };
    const input = DomUtil.createEl('input', 'url', null, attributes, group);
    input.value = this.#address;
    // The address is kept without surrounding spaces, while the field goes on showing what was
    // typed.
    input.addEventListener('input', () => this.#type(input.value.trim()));
    input.addEventListener('keydown', ({ key }) => key === 'Enter' && this.#place.onEnter());
  }

  #type(address: string): void {
    this.#address = address;
    const isAddress = isURL(address);
    // Text that is no address costs the film its uploaded picture. Going straight from one valid
    // address to another, as by pasting, keeps it.
    if (!isAddress) {
      this.#uploaded = undefined;
      this.#posterUpload.cancelCalls();
    }
    // Comes after the changes above, since `getThumbnail` reads both the address and the uploaded
    // picture.
    this.#posterUpload.updatePreview(this.getThumbnail()?.url);
    this.#place.container.classList.toggle('with-preview', isAddress);
    this.#place.onChange();
  }
}
