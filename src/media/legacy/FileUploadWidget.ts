/*
 * Builds a control for a single file and carries that file to one of two upload services. A choice
 * by click and a drop meet in one upload method, which locks the control, checks type and size,
 * sends, stores the answer and unlocks again. The current value and the "has-file" class are kept
 * apart: the class says what is displayed and decides where the focus goes. Each attempt has its
 * own abort controller, through which cancelling and disposing end it; a disposed widget no longer
 * reports the end of an attempt.
 */
import { tracking } from '@/api/legacy/operations/tracking';
import { i18n } from '@/core/i18n';
import { register } from '@/core/registry';
import { cssUrl } from '@/core/ui/picture-elements';
import { formatBytes } from '@/core/util/bytes';
import { DomUtil } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { showGrowl } from '@/design/legacy/Growl';
import { Loader } from '@/design/legacy/Loader';
import { type FileHandle, WebFileHandle } from '@/native/files';
import { type FileRequest, getRuntimeAdapter } from '@/native/runtime';
import { failOnAbort } from '../failOnAbort';
import { imageUploadApi } from '../ImageUploadApi';
import { mediaLibraryApi } from '../MediaLibraryApi';
import { showUploadError } from '../uploadErrors';
import { UploadProgress } from './UploadProgress';
import { type CompleteUploadOptions, completeUploadOptions, type FileUploadOptions } from './uploadOptions';
import './widgets.css';

export type { FileUploadOptions };

/** What the services answer: entries with an address, by their names. */
type UploadAnswer = Record<string, { url?: string } | null | undefined>;

/** The older control for one file: pick it or drop it, see it arrive, see it, remove it. */
export class FileUploadWidget {
  readonly options: CompleteUploadOptions;
  readonly elements: {
    container: HTMLElement;
    dropZone: HTMLElement;
    remove: HTMLElement;
    placeholder: HTMLElement;
    progress?: HTMLElement;
    preview?: HTMLElement;
  };
  /**
   * Null while there is no file; after an upload the address or the whole answer, as
   * returnFullResult says. It is undefined if the answer held no address.
   */
  #value: unknown = null;
  #attempt?: AbortController;
  #isDisposed = false;

  constructor(options: FileUploadOptions = {}) {
    this.options = completeUploadOptions(options);
    this.elements = this.#build();
    // Shows a picture without making it the value: getValue still gives null until setValue or an
    // upload.
    if (this.options.previewSrc) this.updatePreview(this.options.previewSrc);
    if (this.options.disabled) this.disable();
    this.#listen();
    this.options.parent?.append(this.elements.container);
  }

  /**
   * An empty or absent address clears the picture. The class changes even if there is no preview
   * element.
   */
  updatePreview(address?: string | null): void {
    const { container, preview } = this.elements;
    container.classList.toggle('has-file', Boolean(address));
    if (preview instanceof HTMLImageElement) preview.src = address ?? '';
    else if (preview) preview.style.backgroundImage = address ? cssUrl(address) : 'none';
  }

  getValue(): unknown {
    return this.#value;
  }

  setValue(value: unknown): void {
    this.#value = value;
    // A string is taken as the address itself; anything else is searched like a service's answer.
    // With the default resultProperty, { original: { url: 'a.png' } } shows a.png, and null clears
    // the preview.
    this.updatePreview(typeof value === 'string' ? value : this.#addressIn(value));
  }

  requestFile(): void {
    getRuntimeAdapter().requestFile(requestFor(this.options.accepts), (file) => this.#upload(file, 'click'));
  }

  enable(): void {
    this.#setEnabled(true);
  }

  disable(): void {
    this.#setEnabled(false);
  }

  /** Ends a running upload without a result. */
  cancelCalls(): void {
    this.#attempt?.abort();
  }

  setPublicId(id?: string): void {
    // Completing the options fills in the caller's own object, so the caller sees this change too.
    this.options.publicId = id;
  }

  dispose(): void {
    this.#isDisposed = true;
    this.cancelCalls();
    this.options.onDispose?.();
  }

  #build(): FileUploadWidget['elements'] {
    const { options } = this;
    const classes = `file-upload ${options.className ?? ''}`.trim();
    // The tabindex of -1 lets a script focus the container, which an upload relies on, yet keeps
    // it out of the tab order.
    const container = DomUtil.createEl('div', classes, null, { tabindex: -1 });
    const dropZone = DomUtil.createEl(
      'div',
      'input',
      null,
      {
        type: 'file',
        'aria-label': options.dropZoneA11yText,
        role: 'button',
        tabindex: options.tabindex,
        accept: options.accepts,
      },
      container,
    );
    const title = options.removeBtnTitle;
    const button = { title, 'aria-label': title, role: 'button', tabindex: 0 };
    const remove = DomUtil.createEl('div', 'we-icon remove-image', 't', button, container);
    remove.addEventListener('click', () => this.#askToRemove());
    const hidden = { 'aria-hidden': true };
    const placeholder = DomUtil.createEl('div', 'placeholder', options.placeholderText, hidden, container);
    // This element also selects the service: where it exists an upload gets a progress display,
    // and with that goes to the media library.
    const progress = options.useMediaAPI
      ? DomUtil.createEl(
          'div',
          'video-upload-progress',
          null,
          { style: 'position: absolute; inset: 0;' },
          container,
        )
      : undefined;
    const preview = options.showPreview ? this.#createPreview(container) : undefined;
    container.append(...options.customElements);
    return { container, dropZone, remove, placeholder, progress, preview };
  }

  #createPreview(container: HTMLElement): HTMLElement {
    const { previewType } = this.options;
    const isFigure = previewType === 'figure';
    const attributes = {
      'data-testid': 'image-preview',
      'aria-hidden': isFigure,
      alt: isFigure ? undefined : '',
    };
    return DomUtil.createEl(previewType, 'image-preview', null, attributes, container);
  }

  #listen(): void {
    const { dropZone } = this.elements;
    dropZone.addEventListener('click', () => this.requestFile());
    dropZone.addEventListener('dragover', (event) => {
      // Without this the browser does not allow a drop here, and no drop event follows.
      event.preventDefault();
      if (event.dataTransfer) event.dataTransfer.dropEffect = 'copy';
    });
    dropZone.addEventListener('drop', (event) => {
      // Keeps the browser from opening the file itself, and handlers further out from taking the
      // same drop.
      event.preventDefault();
      event.stopPropagation();
      // Further files are ignored. Dragged text brings no file, and then nothing happens.
      const file = event.dataTransfer?.files[0];
      if (file) void this.#upload(new WebFileHandle(file, file.name), 'drop');
    });
  }

  #setEnabled(isEnabled: boolean): void {
    const { container, dropZone, placeholder } = this.elements;
    container.classList.toggle('disabled', !isEnabled);
    dropZone.toggleAttribute('disabled', !isEnabled);
    placeholder.style.opacity = isEnabled ? '' : '0.2';
  }

  /** One attempt, from the choice of a file to what has become of it. */
  async #upload(file: FileHandle, trigger: 'click' | 'drop'): Promise<void> {
    const { signal } = (this.#attempt = new AbortController());
    const { container, progress } = this.elements;
    // Has to be read before the control is disabled, since hiding the focused element can take its
    // focus away.
    const hadFocus = container.contains(document.activeElement);
    this.disable();
    // What had the focus is hidden now; keys shall still reach the dialog around it.
    if (hadFocus) container.focus();
    this.options.onBeforeUpload?.();
    const indicator = progress ? new UploadProgress(progress) : undefined;
    const spinner = indicator ? undefined : new Loader({ parent: container }, { color: '#000' });
    try {
      // A refused file skips the sending but still passes through the end of the method, so
      // onAfterUpload follows here as well.
      if (this.#isAcceptable(file)) {
        tracking.trackFileUpload(trigger, 1, this.options.id);
        // The older picture service is not handed the signal; the race ends the waiting for it all
        // the same.
        const answer = await Promise.race([this.#send(file, signal, indicator), failOnAbort(signal)]);
        // An answer may win the race and the abort still come before this line runs. The result
        // must then be dropped.
        signal.throwIfAborted();
        indicator?.remove();
        this.#take(answer);
      }
    } catch (error) {
      // Whoever cancels gets no error message.
      if (!signal.aborted) showUploadError(error, this.options.allowedFileSize);
    }
    spinner?.hide();
    indicator?.remove();
    // The displays are cleared by now; a disposed widget is neither enabled again nor calls back.
    if (this.#isDisposed) return;
    this.enable();
    // Only if the focus still waits on the container: a user who has moved on is not pulled back.
    if (document.activeElement === container) this.#focusControl();
    this.options.onAfterUpload?.();
  }

  /** The button that removes the file, or the drop zone while there is none. */
  #focusControl(): void {
    const { container, dropZone, remove } = this.elements;
    (container.classList.contains('has-file') ? remove : dropZone).focus();
  }

  #isAcceptable(file: FileHandle): boolean {
    const { accepts, checkFileSize, allowedFileSize } = this.options;
    const [majorType] = file.mimeType().split('/');
    if (checkFileSize && file.fileSize() > allowedFileSize) {
      showGrowl(i18n.get('error.FileUpload.too-big', [formatBytes(allowedFileSize)]));
    } else if (accepts && accepts !== '*' && majorType && !accepts.includes(majorType)) {
      const asksForPicture = accepts.includes('image');
      showGrowl(
        i18n.get(asksForPicture ? 'error.FileUpload.wrong-type' : 'media-upload-component.unsupported-file'),
      );
    } else return true;
    return false;
  }

  #send(file: FileHandle, abortSignal: AbortSignal, indicator?: UploadProgress): Promise<unknown> {
    if (indicator) {
      const onUploadProgress = indicator.report.bind(indicator);
      return mediaLibraryApi.uploadAndRegister(file, { abortSignal, onUploadProgress });
    }
    const { uploadType } = this.options;
    return imageUploadApi.uploadImage(uploadType === 'thumbnail' ? 'image' : uploadType, file);
  }

  #take(answer: unknown): void {
    const { returnFullResult, showPreview, autoUpdatePreview, onUploadDone } = this.options;
    const address = this.#addressIn(answer);
    // Set before onUploadDone, so that a callback reading getValue finds the new result. Without
    // an address the preview stays as it was, but the callback still runs.
    this.#value = returnFullResult ? answer : address;
    // Without a preview the next file can be taken at once.
    if (showPreview && autoUpdatePreview && address) this.updatePreview(address);
    onUploadDone?.(this.#value);
  }

  #addressIn(answer: unknown): string | undefined {
    return (answer as UploadAnswer | null | undefined)?.[this.options.resultProperty]?.url;
  }

  #askToRemove(): void {
    const { confirmRemoval, confirmationTitle, confirmationContent } = this.options;
    if (!confirmRemoval) {
      void this.#remove();
      return;
    }
    new Dialog({
      type: 'confirm',
      headline: confirmationTitle,
      content: confirmationContent,
      okButtonText: i18n.get('FileUpload.remove.ok'),
      okButtonClass: 'negative',
      cancelButtonText: i18n.get('FileUpload.remove.cancel'),
      positive: () => void this.#remove(),
    });
  }

  async #remove(): Promise<void> {
    try {
      // Throwing or rejecting stops the removal silently; a returned value, even false, does not.
      await this.options.beforeRemoveFile?.();
    } catch {
      return;
    }
    // Comes before the focus is placed, which goes by the class cleared here: the remove button
    // would be chosen otherwise.
    this.updatePreview();
    this.#focusControl();
    this.#value = null;
    await this.options.onRemoveFile?.();
  }
}

register('we.ui.widget.FileUpload', FileUploadWidget);

export default FileUploadWidget;

/** What the file chooser is asked for. */
function requestFor(accepts: string): FileRequest {
  if (accepts.includes('video')) return { type: 'video', videoAccept: accepts };
  if (!accepts.includes('image')) return {};
  return { type: 'image', imageAccept: accepts === 'image/*' ? undefined : accepts };
}
