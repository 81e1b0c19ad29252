import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { getMaxFileUploadSize } from '@/core/util/bytes';

export interface FileUploadOptions {
  className?: string;
  /** Names the purpose of an upload in the tracking. */
  id?: string;
  parent?: Element | null;
  /** As in a file field; "*" accepts everything. */
  accepts?: string;
  /** What the older picture service is told of the purpose. */
  uploadType?: string;
  /** Uploads in parts into the media library, and shows how far it is. */
  useMediaAPI?: boolean;
  /** The entry of the answer that gives the address of the result. */
  resultProperty?: string;
  /** The whole answer is the result, and not only an address. */
  returnFullResult?: boolean;
  checkFileSize?: boolean;
  /** Bytes. */
  allowedFileSize?: number;
  showPreview?: boolean;
  /** The preview shows what was uploaded. */
  autoUpdatePreview?: boolean;
  previewType?: 'img' | 'figure';
  previewSrc?: string;
  placeholderText?: string;
  removeBtnTitle?: string;
  /** Asks before a file is removed. */
  confirmRemoval?: boolean;
  confirmationTitle?: string;
  confirmationContent?: string;
  dropZoneA11yText?: string;
  disabled?: boolean;
  /** Stand behind the widget's own elements. */
  customElements?: Element[];
  tabindex?: number;
  /** Kept for callers that read it from the widget. */
  publicId?: string;
  onPublicId?: (id: string) => void;
  onBeforeUpload?: () => void;
  /** At the end of every attempt, a failed one included. */
  onAfterUpload?: () => void;
  onUploadDone?: (result: unknown) => void;
  beforeRemoveFile?: () => unknown;
  onRemoveFile?: () => unknown;
  onDispose?: () => void;
}

/** Callers read the completed options from their own record. */
export type CompleteUploadOptions = ReturnType<typeof completeUploadOptions>;

export function completeUploadOptions(options: FileUploadOptions) {
  const accepts = options.accepts ?? '*';
  const kind = ['video', 'image'].find((name) => accepts.includes(name)) ?? 'file';
  const dropZoneA11yText =
    options.dropZoneA11yText ?? i18n.get(`FileUpload.accessibility.placeholder.${kind}`);
  const complete = {
    accepts,
    uploadType: options.uploadType ?? 'simple',
    useMediaAPI: options.useMediaAPI === true,
    resultProperty: options.resultProperty ?? 'original',
    returnFullResult: options.returnFullResult === true,
    checkFileSize: options.checkFileSize !== false,
    allowedFileSize: options.allowedFileSize ?? getMaxFileUploadSize(),
    showPreview: options.showPreview !== false,
    autoUpdatePreview: options.autoUpdatePreview !== false,
    previewType: options.previewType ?? 'img',
    // Nothing can be dropped on a phone.
    placeholderText:
      options.placeholderText ?? (App.isMobile ? dropZoneA11yText : i18n.get('FileUpload.placeholder')),
    removeBtnTitle: options.removeBtnTitle ?? i18n.get('FileUpload.removeBtnTitle'),
    confirmRemoval: options.confirmRemoval === true,
    confirmationTitle: options.confirmationTitle ?? i18n.get('FileUpload.remove.title'),
    confirmationContent: options.confirmationContent ?? i18n.get('FileUpload.remove.content'),
    dropZoneA11yText,
    disabled: options.disabled === true,
    customElements: options.customElements ?? [],
    tabindex: options.tabindex ?? 0,
  } as const;
  return Object.assign(options as Omit<FileUploadOptions, keyof typeof complete>, complete);
}
