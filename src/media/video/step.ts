import { preloadImg } from '@/core/ui/content-images';
import { DomUtil } from '@/core/util/dom';
import { Loader } from '@/design/legacy/Loader';
import { FileUploadWidget } from '../legacy/FileUploadWidget';
import type { MediaUploadResult, VideoValue } from '../values';
import { type Poster, posterOf } from './posters';

/** What a step of the video dialog knows of the film. */
export interface Step {
  getVideoData(): Partial<VideoValue>;
  getThumbnail(): Poster | undefined;
  hasFilm(): boolean;
  /** Something is on its way. */
  isBusy(): boolean;
  dispose(): void;
}

/** What a step finds around it. */
export interface StepPlace {
  container: HTMLElement;
  /** The film that is edited. */
  data?: VideoValue;
  /** The film, what is on its way, or the size of the step. */
  onChange(): void;
  /** Confirms the dialog, where it can be. */
  onEnter(): void;
}

export function addColumn(
  container: HTMLElement,
  name: string,
  { title, description }: { title?: string; description?: string },
): HTMLElement {
  const column = DomUtil.createEl('div', `column column-${name}`, null, null, container);
  if (title) DomUtil.createEl('h4', null, title, null, column);
  if (description) DomUtil.createEl('p', 'description', description, null, column);
  return column;
}

interface PosterUploadOptions {
  parent: HTMLElement;
  placeholder: string;
  poster?: Poster;
  /** Without a poster it has been removed. */
  onChange: (poster?: Poster) => void;
  onBusyChange: (isBusy: boolean) => void;
}

/** Takes a picture of the editor's own choice for the film. */
export function addPosterUpload(options: PosterUploadOptions): FileUploadWidget {
  const { parent, placeholder, poster, onChange, onBusyChange } = options;
  const widget = new FileUploadWidget({
    id: 'video-preview',
    className: 'preview-upload',
    parent,
    accepts: 'image/*',
    returnFullResult: true,
    useMediaAPI: true,
    previewType: 'figure',
    previewSrc: poster?.url,
    placeholderText: placeholder,
    onBeforeUpload: () => onBusyChange(true),
    onAfterUpload: () => onBusyChange(false),
    onUploadDone(result) {
      const uploaded = posterOf((result as MediaUploadResult).resourceInfo);
      widget.updatePreview(uploaded.url);
      coverUntilLoaded(widget.elements.preview, uploaded.url);
      onChange(uploaded);
    },
    onRemoveFile: () => onChange(),
  });
  return widget;
}

/** Pictures are made when they are first asked for, which takes a moment. */
export function coverUntilLoaded(figure: HTMLElement | undefined, address?: string): void {
  if (!figure) return;
  const spinner = new Loader({ parent: figure }, { color: '#000' });
  preloadImg(address, () => spinner.hide());
}
