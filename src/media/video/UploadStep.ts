/*
 * Uploads a film and lets the editor choose the picture that stands for it: a frame at a fixed
 * point or an upload of their own. `#film` and `#poster` hold the result. The radio buttons only
 * mirror it, so after a change of film or picture `#showFrames` gives the frames their pictures
 * and `#mark` then sets the buttons. Two uploads can run at once, and the step is busy until both
 * are through.
 */
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { cssUrl } from '@/core/ui/picture-elements';
import { getMaxVideoUploadSize } from '@/core/util/bytes';
import { DomUtil } from '@/core/util/dom';
import { FileUploadWidget } from '../legacy/FileUploadWidget';
import type { MediaUploadResult, VideoValue } from '../values';
import { frameOf, type Poster } from './posters';
import { addColumn, addPosterUpload, coverUntilLoaded, type Step, type StepPlace } from './step';

const TEXTS = 'VideoDialog';

/** The frame that a film gets by itself, in per cent of its running time, and those that can be chosen. */
const DEFAULT_FRAME = 10;
/**
 * The order matters: `#showFrames` pairs these with `#frames` by index.
 */
const FRAMES = [25, 50, 75];
const ANNOUNCEMENT_TIME = 2000;

/** A picture that the film can be shown with. */
interface Choice {
  radio: HTMLInputElement;
  figure: HTMLElement;
  /**
   * Missing as long as there is no film or no uploaded picture; the choice is then disabled.
   */
  poster?: Poster;
}

/** The film is uploaded to the platform; one of its frames or another picture stands for it. */
export class UploadStep implements Step {
  readonly #place: StepPlace;
  readonly #group = DomUtil.createEl('fieldset', 'preview-container');
  readonly #status = DomUtil.createEl('p', 'sr-only', null, { 'aria-live': 'polite', 'aria-atomic': true });
  readonly #frames: Choice[];
  readonly #own: Choice;
  readonly #filmUpload: FileUploadWidget;
  readonly #posterUpload: FileUploadWidget;
  /** What is on its way. */
  readonly #busy = new Set<'film' | 'poster'>();
  #film: Partial<VideoValue>;
  /**
   * What will be stored. It need not be one of the choices, as with the frame at 10 per cent.
   */
  #poster?: Poster;
  #announcement?: ReturnType<typeof setTimeout>;

  /** `mimeTypes` are the films that the platform takes. */
  constructor(place: StepPlace, mimeTypes: string, onRemoveFilm: () => void) {
    this.#place = place;
    const { container, data } = place;
    // Title and HTML are taken out, so `getVideoData` does not hand them back. The thumbnail is
    // kept apart in `#poster`.
    const { thumbnail, title: _title, html: _html, ...film } = data ?? ({} as Partial<VideoValue>);
    this.#film = film;
    this.#poster = thumbnail?.url ? thumbnail : undefined;

    container.classList.add('custom');
    container.classList.toggle('with-preview', Boolean(film.url));
    const { isCompact } = App;
    const uploadColumn = addColumn(container, 'upload', {
      title: isCompact ? undefined : i18n.get(`${TEXTS}.upload.title.upload`),
      description: i18n.get(`${TEXTS}.upload.descr.upload${isCompact ? '.mobile' : ''}`),
    });
    const previewColumn = addColumn(container, 'preview', {
      title: i18n.get(`${TEXTS}.upload.title.preview`),
      description: isCompact ? undefined : i18n.get(`${TEXTS}.upload.descr.preview`),
    });
    DomUtil.createEl('legend', 'sr-only', i18n.get(`${TEXTS}.upload.preview.container`), null, this.#group);
    this.#group.append(this.#status);
    previewColumn.append(this.#group);
    this.#frames = FRAMES.map((percent) => this.#addFrame(percent));
    // Reads `#film` and `#poster`, so both must be set by now.
    [this.#own, this.#posterUpload] = this.#addOwnPicture();
    // Must run before `#mark`, which disables choices without a picture and finds the chosen one
    // by its address.
    this.#showFrames();
    this.#mark();
    // One listener serves all the buttons, as `change` bubbles. Setting `checked` from code fires
    // no such event, so `#mark` does not lead back here.
    this.#group.addEventListener('change', () => this.#choose());

    this.#filmUpload = new FileUploadWidget({
      id: 'video',
      className: 'video-upload',
      parent: uploadColumn,
      accepts: mimeTypes,
      returnFullResult: true,
      useMediaAPI: true,
      previewType: 'figure',
      previewSrc: film.url && frameOf(film, DEFAULT_FRAME).url,
      autoUpdatePreview: false,
      allowedFileSize: getMaxVideoUploadSize(),
      placeholderText: App.isMobile ? undefined : i18n.get(`${TEXTS}.upload.placeholder.upload`),
      onBeforeUpload: () => this.#setBusy('film', true),
      onAfterUpload: () => this.#setBusy('film', false),
      onUploadDone: (result) => this.#takeFilm(result as MediaUploadResult),
      onRemoveFile: onRemoveFilm,
    });
  }

  getVideoData(): Partial<VideoValue> {
    return this.#film;
  }

  getThumbnail(): Poster | undefined {
    return this.#poster;
  }

  hasFilm(): boolean {
    return Boolean(this.#film.url);
  }

  isBusy(): boolean {
    return this.#busy.size > 0;
  }

  dispose(): void {
    clearTimeout(this.#announcement);
    this.#filmUpload.dispose();
    this.#posterUpload.dispose();
  }

  /**
   * The uploads are told apart by name: a film that is done does not end the busy state while a
   * picture is still on its way.
   */
  #setBusy(what: 'film' | 'poster', isBusy: boolean): void {
    if (isBusy) this.#busy.add(what);
    else this.#busy.delete(what);
    this.#place.onChange();
  }

  #takeFilm({ resourceInfo, transformations }: MediaUploadResult): void {
    // The MP4 is preferred, and its size, duration and format are stored with its address. Without
    // one the uploaded file itself is used.
    const played = transformations?.t_mp4?.resourceInfo ?? resourceInfo;
    const { url, width, height, duration, format, publicID: publicId, bytes: size } = played;
    // Replaced as a whole, so nothing of the previous film remains.
    this.#film = { url, width, height, duration, format, size, publicId };
    // A new film resets the picture to its frame at 10 per cent, even if an own picture was
    // chosen. That one stays in `#own` and can be chosen again.
    this.#poster = frameOf({ url, width: resourceInfo.width, height: resourceInfo.height }, DEFAULT_FRAME);
    this.#filmUpload.updatePreview(this.#poster.url);
    coverUntilLoaded(this.#filmUpload.elements.preview, this.#poster.url);
    this.#place.container.classList.add('with-preview');
    this.#showFrames();
    this.#mark();
  }

  #addFrame(percent: number): Choice {
    const attributes = { 'data-testid': 'video-dialog-image-container' };
    const label = DomUtil.createEl('label', 'image-container', null, attributes, this.#group);
    const radio = addRadio(label, String(percent), i18n.get(`${TEXTS}.upload.thumbnail.label`, percent));
    const figure = DomUtil.createEl('figure', 'image-preview', null, { 'aria-hidden': true }, label);
    // The picture follows in `#showFrames`, once there is a film.
    return { radio, figure };
  }

  #addOwnPicture(): [Choice, FileUploadWidget] {
    // A stored picture counts as an own one only if it is none of the film's frames. If it is the
    // frame at 50 per cent, the upload box stays empty and `#mark` selects the button for 50.
    const isFrame = [DEFAULT_FRAME, ...FRAMES].some(
      (percent) => frameOf(this.#film, percent).url === this.#poster?.url,
    );
    const poster = isFrame ? undefined : this.#poster;
    const box = DomUtil.createEl('div', 'file-upload-container', null, null, this.#group);
    const radio = addRadio(box, 'customPreviewImage', i18n.get(`${TEXTS}.upload.thumbnail.label.custom`));
    radio.dataset.testid = 'custom-preview-image';
    const widget = addPosterUpload({
      parent: box,
      placeholder: App.isCompact
        ? '<span class="we-icon">)</span>'
        : i18n.get(`${TEXTS}.upload.placeholder.preview`),
      poster,
      onChange: (uploaded) => this.#takeOwnPicture(uploaded),
      onBusyChange: (isBusy) => this.#setBusy('poster', isBusy),
    });
    // The widget's preview doubles as the figure, so the mark of the chosen picture appears on the
    // upload box.
    return [{ radio, figure: widget.elements.preview as HTMLElement, poster }, widget];
  }

  /**
   * An uploaded picture is chosen at once. Removing it changes the choice only if it was the
   * chosen one; the frame at 25 per cent then takes over, if there is a film.
   */
  #takeOwnPicture(poster?: Poster): void {
    this.#own.poster = poster;
    if (poster) this.#poster = poster;
    // The film must not stay without a picture.
    else if (this.#own.radio.checked) this.#poster = this.#frames[0]?.poster;
    this.#mark();
    this.#announce(i18n.get(`${TEXTS}.status.${poster ? 'uploaded' : 'removed'}`));
    // Works only after `#mark`: a disabled button cannot take the focus. It is enabled by then if
    // there is a picture; after a removal it is disabled, so the focus goes to the drop zone.
    (poster ? this.#own.radio : this.#posterUpload.elements.dropZone).focus();
    this.#place.onChange();
  }

  #choose(): void {
    const chosen = this.#choices.find(({ radio }) => radio.checked);
    // Keeps the present picture if no button is checked or the checked one has none.
    this.#poster = chosen?.poster ?? this.#poster;
    this.#mark();
  }

  get #choices(): Choice[] {
    return [...this.#frames, this.#own];
  }

  /** Gives each frame the picture of the present film. */
  #showFrames(): void {
    // Without a film the frames keep no picture, and `#mark` disables them.
    if (!this.#film.url) return;
    for (const [index, choice] of this.#frames.entries()) {
      choice.poster = frameOf(this.#film, FRAMES[index] as number);
      const { url = '' } = choice.poster;
      choice.figure.style.backgroundImage = cssUrl(url);
      coverUntilLoaded(choice.figure, url);
    }
  }

  /** The frame that a film gets by itself is none of the choices. */
  #mark(): void {
    for (const { radio, figure, poster } of this.#choices) {
      // The first check matters when nothing is set yet: two missing addresses would be equal, and
      // empty choices would count as chosen.
      const isChosen = poster !== undefined && poster.url === this.#poster?.url;
      radio.checked = isChosen;
      radio.disabled = !poster;
      figure.classList.toggle('selected', isChosen);
    }
  }

  #announce(message: string): void {
    // Otherwise the timer of an earlier message would wipe this one too soon.
    clearTimeout(this.#announcement);
    this.#status.textContent = message;
    // Emptying the text makes the same message a change again when it comes next, so that it can
    // be read out once more.
    this.#announcement = setTimeout(() => {
      this.#status.textContent = '';
    }, ANNOUNCEMENT_TIME);
  }
}

function addRadio(parent: HTMLElement, value: string, label: string): HTMLInputElement {
  // The shared name makes frames and own picture one group in which a single button can be
  // checked. The value serves as the id too, so it must be unique in the page.
  const attributes = { type: 'radio', id: value, value, name: 'previewImage', 'aria-label': label };
  return DomUtil.createEl('input', 'video-thumbnail-radio', null, attributes, parent);
}
