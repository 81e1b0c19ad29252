import { type DragEvent, type MouseEvent, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { api } from '@/api/legacy/client';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { defaultOnError } from '@/core/ui/forms';
import { uploadedPicture } from '@/core/ui/picture-elements';
import { formatBytes, getMaxFileUploadSize } from '@/core/util/bytes';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system';
import { imageUploadApi } from '@/media/ImageUploadApi';
import { showUploadError } from '@/media/uploadErrors';
import type { ImageValue } from '@/media/values';
import { type FileHandle, WebFileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { Markup } from '@/navigation/pages/Markup';

const TEXTS = 'rendering.comments.compose.upload';
const STATUS_TIME = 3000;

interface CommentImageUploadProps {
  image?: ImageValue | null;
  setImage: (image: ImageValue | null) => void;
  isUploading: boolean;
  setUploading: (isUploading: boolean) => void;
  /** The comment is on its way. */
  isLocked: boolean;
}

/** Attaches one picture to a comment, picked or dropped. */
export function CommentImageUpload(props: CommentImageUploadProps) {
  const { image, setImage, isUploading, setUploading, isLocked } = props;
  const texts = useTexts();
  const container = useRef<HTMLDivElement>(null);
  const [isDraggedOver, setIsDraggedOver] = useState(false);
  const [status, setStatus] = useState('');
  const isClosed = isUploading || isLocked;

  useEffect(() => {
    if (!status) return;
    const timer = setTimeout(() => setStatus(''), STATUS_TIME);
    return () => clearTimeout(timer);
  }, [status]);

  /** The button or the input that was used is gone: the keyboard goes on with what stands in its place. */
  const replace = (next: ImageValue | null) => {
    const { activeElement } = document;
    // Whoever goes on writing in the meantime is left alone.
    const isHere = activeElement === document.body || container.current?.contains(activeElement);
    flushSync(() => setImage(next));
    if (isHere) container.current?.querySelector<HTMLElement>('button, input')?.focus();
  };

  const upload = async (file: FileHandle, source: 'click' | 'drop') => {
    if (file.fileSize() > getMaxFileUploadSize()) {
      defaultOnError(i18n.get('error.FileUpload.too-big', formatBytes(getMaxFileUploadSize())));
      return;
    }
    setUploading(true);
    try {
      const uploaded = await imageUploadApi.uploadImage('comment', file);
      api.trackFileUpload(source, 1, 'comment-image');
      replace(uploaded);
      setStatus(texts.get(`${TEXTS}.status.success`));
    } catch (error) {
      showUploadError(error, getMaxFileUploadSize());
    } finally {
      setUploading(false);
    }
  };

  const remove = () => {
    replace(null);
    setStatus(texts.get(`${TEXTS}.status.removed`));
  };

  const drag = (isOver: boolean) => (event: DragEvent) => {
    if (isOver && !event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    if (!isClosed) setIsDraggedOver(isOver);
  };
  const drop = (event: DragEvent) => {
    event.preventDefault();
    const [file] = event.dataTransfer.files;
    if (!file || isClosed) return;
    setIsDraggedOver(false);
    void upload(new WebFileHandle(file, file.name), 'drop');
  };

  const pick = (event: MouseEvent) => {
    event.preventDefault();
    if (!isClosed) getRuntimeAdapter().requestFile({ type: 'image' }, (file) => upload(file, 'click'));
  };

  const hint = isDraggedOver ? `${TEXTS}.drop` : App.isMobile ? TEXTS : `${TEXTS}.desktop`;
  return (
    <div ref={container} className="comment-image-upload">
      <div className="sr-only" role="status" aria-live="polite">
        {status}
      </div>
      {image?.original ? (
        <AttachedImage original={image.original} isLocked={isLocked} onRemove={remove} />
      ) : (
        // biome-ignore lint/a11y/noStaticElementInteractions: the input inside serves the keyboard
        <div
          className={cx('image-upload-area', isDraggedOver && 'dropzone')}
          onDragOver={drag(true)}
          onDragLeave={drag(false)}
          onDrop={drop}
        >
          {!isUploading && <IconGlyph name="image" />}
          <Markup
            as="span"
            aria-hidden="true"
            className={cx('image-upload-descr', isInterfaceRtl() && 'interface-direction-rtl')}
            text={isUploading ? '' : texts.get(hint)}
          />
          <input
            type="file"
            className="image-upload-input"
            aria-label={texts.get(TEXTS)}
            aria-disabled={isClosed}
            onClick={pick}
          />
          {isUploading && <LoaderComponent />}
        </div>
      )}
    </div>
  );
}

interface AttachedImageProps {
  original: NonNullable<ImageValue['original']>;
  isLocked: boolean;
  onRemove: () => void;
}

function AttachedImage({ original: { url, width, height }, isLocked, onRemove }: AttachedImageProps) {
  const texts = useTexts();
  const description = ImageUtils.getAltTextFromImageUrl(url);
  return (
    <div className="image-upload-preview">
      <div className="comment-image">
        <img
          src={uploadedPicture(url)}
          alt={description}
          data-orig-image-url={url}
          data-orig-image-w={width}
          data-orig-image-h={height}
        />
        <button
          type="button"
          className="remove-action clickable"
          aria-label={`${texts.get(`${TEXTS}.remove`)} ${description}`}
          disabled={isLocked}
          onClick={onRemove}
        >
          <IconGlyph char="t" />
        </button>
      </div>
    </div>
  );
}
