/*
 * Lets the user attach one image to a comment, shows it while it uploads and allows it to be
 * removed again. Picking and dropping both end in `upload`, which checks the size, shows the
 * device's own copy, sends the file and hands the result to the parent through `setImage`. The
 * image and the uploading flag belong to the parent, which can hold back sending meanwhile; the
 * local preview, the status text and the abort controller live here. `remove` may interrupt a
 * running upload, so `upload` checks its own signal after each wait before it touches any state.
 */
import { type DragEvent, type MouseEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { api } from '@/api/legacy/client';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { defaultOnError } from '@/core/ui/forms';
import { uploadedPicture } from '@/core/ui/picture-elements';
import { formatBytes, getMaxFileUploadSize } from '@/core/util/bytes';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx, LoadingSpinner } from '@/design/system';
import { imageUploadApi } from '@/media/ImageUploadApi';
import { showUploadError } from '@/media/uploadErrors';
import type { ImageValue } from '@/media/values';
import { type FileHandle, WebFileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { Markup } from '@/navigation/pages/Markup';

const TEXTS = 'rendering.comments.compose.upload';
/**
 * How long a status text stays for screen readers, in milliseconds. A different text in the
 * meantime starts the time anew.
 */
const STATUS_TIME = 3000;

interface CommentImageUploadProps {
  image?: ImageValue | null;
  /**
   * Called with `null` when the picture is removed.
   */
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
  /** The picture as the device has it: on a poor line nobody waits for it twice. */
  const [local, setLocal] = useState<{ url: string; size: number }>();
  // Belongs to the latest upload, so that `remove` can abort it.
  const running = useRef<AbortController>(null);
  // While this holds, neither a drop nor a press starts another upload.
  const isClosed = isUploading || isLocked;
  // Releases the preview URL when another one takes its place, when it is dropped, or when the
  // component goes away. Without this the browser would hold on to the file's data.
  useEffect(() => local && (() => URL.revokeObjectURL(local.url)), [local]);

  useEffect(() => {
    if (!status) return;
    const timer = setTimeout(() => setStatus(''), STATUS_TIME);
    return () => clearTimeout(timer);
  }, [status]);

  /** The button or the input that was used is gone: the keyboard goes on with what stands in its place. */
  const replace = (next: ImageValue | null) => {
    // Read before the change: afterwards the control that was used is gone and the focus has
    // fallen back to the body.
    const { activeElement } = document;
    // Whoever goes on writing in the meantime is left alone.
    const isHere = activeElement === document.body || container.current?.contains(activeElement);
    // Synchronous, so that the search below finds the new control: the remove button if a picture
    // has arrived, the file input if it has been taken away.
    flushSync(() => setImage(next));
    if (isHere) container.current?.querySelector<HTMLElement>('button, input')?.focus();
  };

  const upload = async (file: FileHandle, source: 'click' | 'drop') => {
    // A file of exactly the maximum size passes. A larger one is turned down before any state
    // changes.
    if (file.fileSize() > getMaxFileUploadSize()) {
      defaultOnError(i18n.get('error.FileUpload.too-big', formatBytes(getMaxFileUploadSize())));
      return;
    }
    // Each run keeps its own signal. If a picture is removed and another chosen at once, `running`
    // already holds the new controller, but the old run still sees that it was aborted.
    const { signal } = (running.current = new AbortController());
    setUploading(true);
    setLocal(undefined);
    try {
      const url = await file.previewUri();
      if (!signal.aborted) setLocal({ url, size: file.fileSize() });
      const uploaded = await imageUploadApi.uploadImage('comment', file, signal);
      // Leaves without `setUploading(false)`: `remove` has already done that, and by now the flag
      // may belong to a newer upload.
      if (signal.aborted) return;
      api.trackFileUpload(source, 1, 'comment-image');
      replace(uploaded);
      setStatus(texts.get(`${TEXTS}.status.success`));
    } catch (error) {
      if (signal.aborted) return;
      // Drops the preview of a picture that did not arrive, which brings the upload area back.
      // After a success the local copy stays and goes on being shown.
      setLocal(undefined);
      showUploadError(error, getMaxFileUploadSize());
    }
    setUploading(false);
  };

  // Serves a running upload and a finished one. Aborting comes first, so that a late answer cannot
  // attach the picture again.
  const remove = () => {
    running.current?.abort();
    setUploading(false);
    setLocal(undefined);
    replace(null);
    setStatus(texts.get(`${TEXTS}.status.removed`));
  };

  // Makes the handler for dragging over (`true`) and leaving (`false`). Dragged text or links are
  // ignored; for files, the default has to be prevented or the browser would not allow a drop
  // here.
  const drag = (isOver: boolean) => (event: DragEvent) => {
    if (isOver && !event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    if (!isClosed) setIsDraggedOver(isOver);
  };
  const drop = (event: DragEvent) => {
    // Comes before the checks, so the browser does not open the file itself even when the drop is
    // refused. Of several files, the first is taken.
    event.preventDefault();
    const [file] = event.dataTransfer.files;
    if (!file || isClosed) return;
    setIsDraggedOver(false);
    void upload(new WebFileHandle(file, file.name), 'drop');
  };

  // The browser's own file chooser is suppressed and the runtime adapter asks for the file
  // instead. The input is merely `aria-disabled`, so it keeps the focus during an upload and the
  // check here has to refuse the press.
  const pick = (event: MouseEvent) => {
    event.preventDefault();
    if (!isClosed) getRuntimeAdapter().requestFile({ type: 'image' }, (file) => upload(file, 'click'));
  };

  const hint = isDraggedOver ? `${TEXTS}.drop` : App.isMobile ? TEXTS : `${TEXTS}.desktop`;
  // A picture is shown once it is attached, or during an upload as soon as the local preview
  // exists. Until that preview is ready, the area stays with a loader in it.
  return (
    <div ref={container} className="comment-image-upload">
      <div className="sr-only" role="status" aria-live="polite">
        {status}
      </div>
      {image?.original || (isUploading && local) ? (
        <AttachedImage
          original={image?.original}
          local={local?.url}
          isLocked={isLocked}
          onRemove={remove}
          onUnreadable={() => setLocal(undefined)}
        >
          {isUploading && local && texts.get(`${TEXTS}.sending`, formatBytes(local.size))}
        </AttachedImage>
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
            className="image-upload-descr"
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
  /** As the platform has it. */
  original?: ImageValue['original'];
  /** As the device has it. */
  local?: string;
  isLocked: boolean;
  onRemove: () => void;
  /** This browser cannot show what the device has. */
  onUnreadable: () => void;
  /** What there is to wait for. */
  children: ReactNode;
}

/**
 * Prefers the device's copy to the uploaded one. If the browser cannot display it, `onUnreadable`
 * clears `local`: a finished upload then shows the platform's picture, a running one goes back to
 * the area with the loader. The error handler is bound just for the local copy, as there is
 * nothing further to fall back on.
 */
function AttachedImage(props: AttachedImageProps) {
  const { original, local, isLocked, onRemove, onUnreadable, children } = props;
  const texts = useTexts();
  // Empty until the upload is done; the label of the remove button is trimmed for that case.
  const description = original ? ImageUtils.getAltTextFromImageUrl(original.url) : '';
  return (
    <div className="image-upload-preview">
      <div className="comment-image">
        <img
          src={local ?? uploadedPicture(original?.url)}
          alt={description}
          data-orig-image-url={original?.url}
          data-orig-image-w={original?.width}
          data-orig-image-h={original?.height}
          onError={local ? onUnreadable : undefined}
        />
        <button
          type="button"
          className="remove-action clickable"
          aria-label={`${texts.get(`${TEXTS}.remove`)} ${description}`.trim()}
          disabled={isLocked}
          onClick={onRemove}
        >
          <IconGlyph char="t" />
        </button>
      </div>
      {children && (
        <div className="image-upload-state" role="status">
          <LoadingSpinner sizing="12px" />
          {children}
        </div>
      )}
    </div>
  );
}
