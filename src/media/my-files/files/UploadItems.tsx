/*
 * Draws a file upload as a tile or as a line, both put together from the same small parts. While
 * the upload runs, either shape shows UploadProgress; once isStopped holds, a status and
 * UploadActionButton take its place, and UploadIconButton stands there in both cases. The two
 * buttons get the props whole and call retryUpload, removeUpload or the abort of the upload
 * itself. No state is kept here: memo skips drawing while the props are the same, so a change has
 * to arrive as a new upload object.
 */
import { memo } from 'react';
import { Button, CloseIcon, cx, LoadingSpinner, Pill, ProgressSpinner } from '@/design/system';
import { fileExtensionLabel } from '../../formats';
import { MimeTypeIcon } from '../../icons/MimeTypeIcon';
import { isFinal, isStopped, type UploadItem, type UploadManager } from '../data/uploads';
import { t } from '../texts';
import { displayName, formatLibraryDate } from './display';

interface UploadItemProps extends Pick<UploadManager, 'retryUpload' | 'removeUpload'> {
  upload: UploadItem;
}

/** An upload as a tile before the files. */
export const UploadGridItem = memo((props: UploadItemProps) => {
  const { upload } = props;
  const name = displayName(upload.file.name);
  const hasStopped = isStopped(upload);
  return (
    <UploadFrame className="my-files-tile" upload={upload} testId="uploading-grid-item">
      <div className="my-files-thumbnail" data-testid="thumbnail">
        {hasStopped ? (
          <>
            <span className="my-files-upload-status" role="status">
              {t(`file-view.upload.${reasonOf(upload) ?? 'failed'}`)}
            </span>
            <UploadActionButton {...props} />
          </>
        ) : (
          <UploadProgress upload={upload} size={48} />
        )}
        <UploadIconButton {...props} name={name} />
      </div>
      <div className="my-files-tile-info">
        <span dir="auto" className="my-files-title" title={name}>
          {name}
        </span>
        <span dir="auto" className="my-files-date">
          {hasStopped
            ? formatLibraryDate(upload.created)
            : t(`file-view.upload.${upload.processing ? 'processing' : 'uploading'}`)}
        </span>
      </div>
    </UploadFrame>
  );
});

/** An upload as a line before the files. */
export const UploadListItem = memo((props: UploadItemProps) => {
  const { upload } = props;
  const name = displayName(upload.file.name);
  // Taken from the full file name, since displayName has already dropped the extension.
  const extension = fileExtensionLabel(upload.file.name);
  // A mere failure has no reason: the line then shows the date and puts the word for failure in
  // the title, while a tile writes "failed" outright.
  const reason = reasonOf(upload);
  return (
    <UploadFrame className="my-files-line" upload={upload} testId="uploading-list-item">
      <span className="my-files-line-name">
        {isStopped(upload) ? (
          <MimeTypeIcon type={extension} width={20} height={20} />
        ) : (
          <UploadProgress upload={upload} size={24} />
        )}
        <span dir="auto" className="my-files-title" title={name}>
          {name}
        </span>
      </span>
      <Pill variant="grey">{upload.file.name && extension}</Pill>
      {isStopped(upload) ? (
        <span
          className="my-files-upload-status"
          role="status"
          title={reason ? undefined : t('file-view.upload.failed')}
        >
          {reason ? t(`file-view.upload.${reason}`) : formatLibraryDate(upload.created)}
        </span>
      ) : (
        <span dir="auto" className="my-files-date">
          {t('file-view.upload.uploading')}
        </span>
      )}
      {isStopped(upload) && <UploadActionButton {...props} />}
      <UploadIconButton {...props} name={name} marksFailure />
    </UploadFrame>
  );
});

interface UploadFrameProps {
  className: string;
  upload: UploadItem;
  /**
   * Has to contain "uploading" for a canceled upload to be told apart: "uploading-grid-item" turns
   * into "canceled-grid-item".
   */
  testId: string;
  children: React.ReactNode;
}

/**
 * The role is what walkGrid searches for, so the arrow keys count an upload as a cell like any
 * other in the grid.
 */
const UploadFrame = ({ className, upload, testId, children }: UploadFrameProps) => (
  // biome-ignore lint/a11y/useSemanticElements: a tile or line
  // biome-ignore lint/a11y/useFocusableInteractive: the keyboard reaches its buttons
  <div
    role="gridcell"
    className={cx(className, isStopped(upload) ? 'my-files-upload--stopped' : 'my-files-upload')}
    data-testid={upload.canceled ? testId.replace('uploading', 'canceled') : testId}
  >
    {children}
  </div>
);

/** Why nothing will come of an upload; nothing for a mere failure. */
function reasonOf({ canceled, tooBig, malware }: UploadItem) {
  // The first match wins: an upload both canceled and too big reads "canceled". Each result is
  // also the end of a text key after "file-view.upload.", so renaming one means renaming its text.
  if (canceled) return 'canceled';
  if (tooBig) return 'file-too-big';
  return malware ? 'malware' : undefined;
}

function UploadProgress({ upload, size }: { upload: UploadItem; size: 24 | 48 }) {
  // Processing has no share to show, so a plain spinner turns instead. Its sizes differ from the
  // ring's: 24 stays 24px, but 48 becomes 40px.
  return upload.processing ? (
    <LoadingSpinner
      sizing={size === 24 ? '24px' : '40px'}
      a11yDescription={t('file-view.upload.processing')}
    />
  ) : (
    <ProgressSpinner progress={upload.progress} size={size} aria-label={t('file-view.upload.label')} />
  );
}

/** What can be done about an upload that has stopped. */
function UploadActionButton({ upload, retryUpload, removeUpload }: UploadItemProps) {
  // A final upload can only be dismissed, by its id; any other is tried again, which needs the
  // whole item. The click waits for nothing, so a rejected retry goes to the global reportError.
  const isOver = isFinal(upload);
  return (
    <Button
      type="button"
      variant="critical"
      className="my-files-upload-action"
      onClick={() => (isOver ? removeUpload(upload.id) : void retryUpload(upload).catch(reportError))}
    >
      {t(`file-view.upload.${isOver ? 'dismiss' : 'try-again'}`)}
    </Button>
  );
}

interface UploadIconButtonProps extends UploadItemProps {
  name: string;
  /**
   * Only the line sets this: a stopped upload that could be retried then shows the error circle
   * instead of the cross, though a press still removes it.
   */
  marksFailure?: boolean;
}

/** Ends a running upload, or takes a stopped one away. */
function UploadIconButton({ upload, removeUpload, name, marksFailure }: UploadIconButtonProps) {
  // Label and action both follow from this one value, so a button that says "cancel" aborts and
  // one that says "remove" removes.
  const hasStopped = isStopped(upload);
  const label = t(`file-view.upload.${hasStopped ? 'remove' : 'cancel'}`);
  return (
    <button
      type="button"
      className="my-files-upload-close"
      data-testid="close-button"
      aria-label={`${label} ${name}`}
      onClick={() =>
        hasStopped ? removeUpload(upload.id) : void upload.chunkedUpload.abort().catch(reportError)
      }
    >
      {marksFailure && hasStopped && !isFinal(upload) ? <ErrorCircleIcon /> : <CloseIcon />}
    </button>
  );
}

/**
 * The even-odd rule cuts the cross out of the disc as a hole. Hidden from screen readers, because
 * the button around it has a label.
 */
const ErrorCircleIcon = () => (
  <svg aria-hidden="true" viewBox="0 0 100 100" width="16" height="16">
    <path
      fill="#D9380A"
      fillRule="evenodd"
      d="M50 0a50 50 0 1 0 0 100a50 50 0 1 0 0-100zM32 25l18 18l18-18l7 7l-18 18l18 18l-7 7l-18-18l-18 18l-7-7l18-18l-18-18z"
    />
  </svg>
);
