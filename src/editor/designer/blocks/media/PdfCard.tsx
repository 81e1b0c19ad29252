/*
 * Draws a PDF node as a card with a preview area above its name, status and size. As long as the
 * node has no url, the preview area shows the upload and a button that cancels it; afterwards it
 * shows the thumbnail and the menu. The facts below stay in place throughout and take their values
 * from the upload or the metadata, whichever is there.
 */
import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import { format, isValid } from 'date-fns';
import { browserDateLocale } from '@/core/i18n';
import { CloseIcon, cx, LoadingSpinner, PdfFileIcon } from '@/design/system';
import { formatExactFileSize } from '@/media/formats';
import { OptionsButton } from '../../frames/OptionsButton';
import { deleteBlock } from '../../frames/tools';
import { designerText } from '../../texts';
import { MediumMenu } from './MediumMenu';
import { useIsSelected, useMedium } from './medium';
import { BlockProgressSpinner, Thumbnail } from './parts';
import type { BlockUploadStatus } from './uploads';

/** A PDF as a card, with its upload in the same place. */
export function PdfNodeView(props: NodeViewProps) {
  const { node } = props;
  const medium = useMedium(props);
  const isSelected = useIsSelected(props);
  const { uploadStatus, fileName, file, metadata, thumbnailUrl } = medium;
  // Stored metadata comes first; the local file fills in until there is some, so the size can show
  // during the upload.
  const size = formatExactFileSize(metadata?.fileSize ?? file?.size);
  return (
    <NodeViewWrapper className="designer-block">
      <div
        data-drag-handle
        data-testid="pdf-file-card"
        className={cx('designer-file-card', isSelected && 'designer-selected')}
      >
        <div className="designer-file-card__preview">
          {node.attrs.url ? (
            <>
              <Thumbnail
                key={thumbnailUrl}
                url={thumbnailUrl}
                altText=""
                fallback={<PdfFileIcon className="designer-file-card__icon" />}
              />
              <MediumMenu {...props} medium={medium}>
                <OptionsButton
                  aria-label={designerText('extensions.media.options-menu.trigger-button-title')}
                />
              </MediumMenu>
            </>
          ) : (
            <>
              <UploadOverlay {...uploadStatus} />
              <OptionsButton
                aria-label={designerText('extensions.media.upload.dismiss-button-label')}
                icon={<CloseIcon />}
                onClick={() => {
                  // Stops the transfer before its block goes away.
                  medium.abortUpload();
                  deleteBlock(props);
                }}
              />
            </>
          )}
        </div>
        <div className="designer-file-card__facts">
          {fileName && <strong title={fileName}>{fileName}</strong>}
          <span>{fileCardStatusText(uploadStatus, metadata?.createdAt)}</span>
          {size && <span>{size}</span>}
        </div>
      </div>
    </NodeViewWrapper>
  );
}

/**
 * A missing progress counts as 100 and gives the plain spinner, as does a finished transfer that
 * is still loading. A progress of 40 gives the progress spinner instead.
 */
function UploadOverlay({ status, progress = 100 }: BlockUploadStatus) {
  if (status === 'error') {
    return (
      <p role="alert" className="designer-file-card__failure">
        {designerText('extensions.media.error.upload')}
      </p>
    );
  }
  if (status !== 'loading') return null;
  return progress < 100 ? (
    <BlockProgressSpinner progress={progress} />
  ) : (
    <LoadingSpinner a11yDescription="Loading" />
  );
}

/**
 * In date-fns, p is the time in the style of the locale, while the day, month and year keep this
 * fixed order.
 */
const DATE_FORMAT = 'dd.MM.yyyy, p';

export function fileCardStatusText(
  { status, progress }: BlockUploadStatus,
  createdAt?: Date | string,
): string {
  // An empty string makes an invalid date, so a missing creation date fails the isValid test below
  // instead of passing as a real day.
  const created = new Date(createdAt ?? '');
  // Checked first, so a failed upload shows the current time even if a creation date is known.
  if (status === 'error') return format(new Date(), DATE_FORMAT, { locale: browserDateLocale });
  if (isValid(created)) return format(created, DATE_FORMAT, { locale: browserDateLocale });
  // Only an exact 100 while loading reads as processing; 99 or no figure reads as uploading.
  return status === 'loading' && progress === 100 ? 'Processing...' : 'Uploading...';
}
