import type { Editor } from 'hugerte';
import { createElement } from 'react';
import { tracking } from '@/api/legacy/operations/tracking';
import { ObservableStore } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { preloadImg } from '@/core/ui/content-images';
import { defaultOnError } from '@/core/ui/forms';
import { background } from '@/core/ui/picture-elements';
import { formatBytes } from '@/core/util/bytes';
import { failOnAbort } from '@/media/failOnAbort';
import { uploadLimitOf } from '@/media/files';
import { mediaLibraryApi } from '@/media/MediaLibraryApi';
import { showUploadError } from '@/media/uploadErrors';
import { uploadMediaWithProgress } from '@/media/uploadMediaWithProgress';
import type { MediaUploadResult } from '@/media/values';
import type { FileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { createMedium, place } from './place';
import { cardOfUpload } from './plugins/attachments/card';
import type { RichTextField } from './RichTextField';
import { type ProgressStore, UploadPlaceholder, type UploadState } from './UploadPlaceholder';
import { chosenNode, passOnPlace, putFile } from './writingPlace';

export type UploadSource = 'click' | 'drop';

export interface UploadOptions {
  /** Selector of the placeholder in whose place the file comes. */
  objToReplace?: string;
  /** A dialog that ends with the upload. After a failure it stays, with what was written there, for another try. */
  objToHide?: { hide(): unknown };
  fileTitle?: string | null;
  /** Ends the upload; nothing is inserted any more. */
  signal?: AbortSignal;
}

const VEIL = 'linear-gradient(rgba(255,255,255,.5), rgba(255,255,255,.5))';

/** A place that is kept for a file on its way. */
interface Placeholder {
  /** In the text. The strip below it draws its own. */
  element?: HTMLElement;
  store: ProgressStore;
  controller: AbortController;
  /** The address of the picture as it is here. It holds the whole file until it is given back. */
  preview?: string;
  /** Its position among the blocks of the text, for as long as "undo" replaces them. */
  position?: number;
}

/** The files that are on their way into a field. Each holds the form back until it has arrived, or failed. */
export class Uploads {
  readonly #field: RichTextField;
  readonly #placeholders = new Map<string, Placeholder>();
  readonly #end = new AbortController();
  #count = 0;

  constructor(field: RichTextField) {
    this.#field = field;
  }

  watch(editor: Editor): void {
    editor.on('image-upload', () => this.#pickImages());
    // "Undo" exchanges the text; what is on its way into it keeps its place.
    editor.on('BeforeExecCommand', ({ command }) => {
      if (/^(?:undo|redo)$/i.test(command)) this.#rememberPlaces();
    });
    editor.on('Undo Redo', () => this.#restorePlaces());
    editor.on('change', () => this.#endLost());
  }

  #pickImages(): void {
    getRuntimeAdapter().requestFiles({ type: 'image' }, (files) => {
      for (const file of files) this.uploadFileWithPlaceholder(file, 'click');
    });
  }

  uploadFileWithPlaceholder(file: FileHandle | null | undefined, source: UploadSource): void {
    if (!file) return;
    const editor = this.#field._editor;
    if (editor && chosenNode(editor)?.matches('.picture-gallery')) {
      defaultOnError(i18n.get('error.FileUpload.picture-gallery'));
      return;
    }
    this.#count += 1;
    const name = `placeholder-${Date.now()}-${this.#count}`;
    this.#insertPlaceholder(name, file);
    void this.uploadFile(file, { objToReplace: `.${name}` });
    tracking.trackFileUpload(source, 1, 'editor-content-attachment');
  }

  async uploadFile(file: FileHandle, options: UploadOptions = {}): Promise<void> {
    const { objToReplace = '', objToHide, fileTitle, signal } = options;
    const placeholder = this.#placeholders.get(objToReplace.slice(1));
    const limit = uploadLimitOf(file.mimeType());
    if (file.fileSize() > limit) {
      defaultOnError(i18n.get('error.FileUpload.too-big', formatBytes(limit)));
      this.removePlaceholder(objToReplace);
      return;
    }
    const signals = [this.#end.signal, placeholder?.controller.signal, signal].filter((each) => !!each);
    const ended = AbortSignal.any(signals);
    this.#field.block();
    try {
      // Without a place for the progress the file goes up in one request.
      const sending = placeholder
        ? uploadMediaWithProgress(file, (state) => placeholder.store.set(state), ended)
        : mediaLibraryApi.uploadAndRegister(file, { abortSignal: ended, disableDefaultErrorHandling: true });
      const result = await Promise.race([sending, failOnAbort(ended)]);
      const medium = await Promise.race([this.#createMedium(result, fileTitle), failOnAbort(ended)]);
      if (medium) place(this.#field, medium, objToReplace);
      objToHide?.hide();
    } catch (error) {
      if (ended.aborted) objToHide?.hide();
      else showUploadError(error, limit);
    } finally {
      this.removePlaceholder(objToReplace);
      if (!this.#end.signal.aborted) this.#field.unblock();
    }
  }

  removePlaceholder(selector: string): void {
    const name = selector.slice(1);
    const placeholder = this.#placeholders.get(name);
    if (!placeholder) return;
    this.#placeholders.delete(name);
    safeUnmount(placeholder.element);
    placeholder.element?.remove();
    if (placeholder.preview) URL.revokeObjectURL(placeholder.preview);
    this.#field._mediaBox?.removePlaceholder(name);
  }

  replacePlaceholder(element: Element, selector: string): void {
    const place = this.#placeholders.get(selector.slice(1))?.element;
    // Whoever has taken the placeholder away wants no file there.
    if (!place?.isConnected) return;
    safeUnmount(place);
    this.#field._replaceContentElement(element, place);
    passOnPlace(element);
  }

  /** While the text is exchanged by whoever writes it. */
  keepPlaces(exchange: () => void): void {
    this.#rememberPlaces();
    exchange();
    this.#restorePlaces();
  }

  #rememberPlaces(): void {
    const blocks = [...(this.#field._editor?.getBody().children ?? [])];
    for (const placeholder of this.#placeholders.values()) {
      placeholder.position = blocks.findIndex((block) => block.contains(placeholder.element ?? null));
    }
  }

  #restorePlaces(): void {
    const body = this.#field._editor?.getBody();
    for (const { element, position } of this.#placeholders.values()) {
      if (!element || element.isConnected || position === undefined || position < 0) continue;
      body?.insertBefore(element, body.children[position] ?? null);
    }
  }

  /** Ends the uploads whose place somebody has deleted. */
  #endLost(): void {
    for (const { element, controller } of this.#placeholders.values()) {
      if (element && !element.isConnected) controller.abort();
    }
  }

  /** Another text comes into the editor: a file on its way to this one must not land there. */
  endWithText(): void {
    if (this.#placeholders.size === 0) return;
    for (const { controller } of this.#placeholders.values()) controller.abort();
    defaultOnError(i18n.get('editor.field.rich-text.upload-ended'));
  }

  dispose(): void {
    this.#end.abort();
  }

  #insertPlaceholder(name: string, file: FileHandle): void {
    const editor = this.#field._editor;
    const store = new ObservableStore<UploadState>({ progress: 0, processing: false });
    const controller = new AbortController();
    const box = this.#field._mediaBox;
    if (box) {
      this.#placeholders.set(name, { store, controller });
      box.addPlaceholder(name, store);
      return;
    }
    if (!editor) return;
    const element = editor.dom.create('div', {
      class: `placeholder ${name}`,
      'data-id': name,
      'data-mce-bogus': 'all',
      contenteditable: 'false',
    });
    const placeholder: Placeholder = { element, store, controller };
    this.#placeholders.set(name, placeholder);
    putFile(editor, element);
    void renderInto(element, createElement(UploadPlaceholder, { store, head: editor.getDoc().head }));
    if (file.mimeType().includes('image')) void showPreview(placeholder, element, file);
  }

  async #createMedium(result: MediaUploadResult, title?: string | null): Promise<Element | null> {
    const { type, url, width, height } = result.resourceInfo;
    if (type === 'image') {
      if (!url || !width || !height) throw { type: 'unknown-error' };
      await new Promise((resolve) => preloadImg(url, resolve));
    }
    const playbackUrl = result.transformations?.t_mp4?.resourceInfo.url ?? url;
    return createMedium(this.#field, { type, width, height, playbackUrl, card: cardOfUpload(result, title) });
  }
}

async function showPreview(placeholder: Placeholder, element: HTMLElement, file: FileHandle): Promise<void> {
  const address = await file.previewUri();
  placeholder.preview = address;
  element.style.cssText = `${background(address)}; background-size: cover`;
  element.style.backgroundImage = `${VEIL}, ${element.style.backgroundImage}`;
}
