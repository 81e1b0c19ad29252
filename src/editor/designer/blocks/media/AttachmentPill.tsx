/*
 * Draws a media node as a compact pill whose content depends on the node's url. While there is no
 * url, a row shows the progress or failure of the upload with a button to dismiss it; once there
 * is one, a row shows the thumbnail, the file name and a menu. The medium is read once in the
 * outer component and handed to whichever row is shown.
 */
import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import {
  CloseIcon,
  cx,
  EllipsisIcon,
  IconGhostButton,
  ImageIcon,
  LoadingSpinner,
  PdfFileIcon,
  WarningIcon,
} from '@/design/system';
import { deleteBlock, keepSelection } from '../../frames/tools';
import { designerText } from '../../texts';
import { MediumMenu, MediumPreview, type PreviewState } from './MediumMenu';
import { type Medium, useIsSelected, useMedium } from './medium';
import { BlockProgressSpinner, Thumbnail } from './parts';
import { videoPreviewOf } from './VideoBlock';

/** A file in the row of attachments: its upload first, then its picture, name and menu. */
export function AttachmentPill(props: NodeViewProps) {
  const { node } = props;
  const { url } = node.attrs;
  const medium = useMedium(props);
  const isSelected = useIsSelected(props);
  return (
    <NodeViewWrapper>
      <div
        data-cy="attachment"
        data-testid={`attachment-${node.type.name}-${url ?? ''}`}
        className={cx('designer-attachment', isSelected && 'designer-selected')}
      >
        {url ? (
          <AttachmentRow {...props} medium={medium} />
        ) : (
          <UploadRow
            medium={medium}
            onDismiss={() => {
              // The upload is stopped first, while its block still exists, and only then is the
              // node removed.
              medium.abortUpload();
              deleteBlock(props);
            }}
          />
        )}
      </div>
    </NodeViewWrapper>
  );
}

function AttachmentRow({ medium, ...props }: NodeViewProps & { medium: Medium }) {
  const { editor, node, getPos } = props;
  const { url, altText } = node.attrs;
  const isPdf = node.type.name === 'pdf';
  // One entry is picked by the node's type name. A type without an entry, such as pdf, gives
  // undefined, and MediumMenu then leaves out both its preview item and the preview itself.
  const renderPreview = {
    image: imagePreviewOf(url, medium.fileName, altText),
    video: videoPreviewOf(medium),
  }[node.type.name];
  // Runs on focus as well as on click, so reaching the menu button by keyboard selects the node
  // too. The position is compared with undefined because 0 is a valid position and would fail a
  // plain truth test.
  const select = () => {
    const position = getPos();
    if (position !== undefined) editor.commands.setNodeSelection(position);
  };
  return (
    <>
      <span className="designer-attachment__picture">
        <Thumbnail
          key={medium.thumbnailUrl}
          url={isPdf ? undefined : medium.thumbnailUrl}
          altText={altText || medium.fileName}
          fallback={isPdf ? <PdfFileIcon className="designer-attachment__pdf" /> : <ImageIcon />}
        />
      </span>
      <span className="designer-attachment__name" title={medium.fileName}>
        {medium.fileName}
      </span>
      <span ref={keepSelection}>
        <MediumMenu {...props} medium={medium} renderPreview={renderPreview}>
          <IconGhostButton
            type="button"
            variant="secondary"
            icon={<EllipsisIcon />}
            title={designerText('extensions.media.options-menu.trigger-button-title')}
            data-cy="attachment-options"
            onFocus={select}
            onClick={select}
          />
        </MediumMenu>
      </span>
    </>
  );
}

interface UploadRowProps {
  medium: Medium;
  onDismiss: () => void;
}

function UploadRow({ medium: { uploadStatus, fileName }, onDismiss }: UploadRowProps) {
  const { status, progress } = uploadStatus;
  // With either status the whole row is empty, the dismiss button included. Success can only be
  // seen here while the node still has no url, since the pill switches to the other row as soon as
  // it has one.
  if (status === 'idle' || status === 'success') return null;
  // Failure wins over any progress figure. Otherwise a missing figure gives the plain spinner,
  // while a progress of 0 is already a figure and gives the progress spinner.
  const hasFailed = status === 'error';
  return (
    <>
      <span className="designer-attachment__picture">
        {hasFailed && <WarningIcon className="designer-attachment__failure" />}
        {!hasFailed && progress === undefined && (
          <LoadingSpinner sizing="24px" a11yDescription={designerText('a11y.media.screen-reader.loading')} />
        )}
        {!hasFailed && progress !== undefined && <BlockProgressSpinner progress={progress} isSmall />}
      </span>
      {hasFailed ? (
        <span
          role="alert"
          title={fileName}
          className="designer-attachment__name designer-attachment__failure"
        >
          {designerText('extensions.media.error.upload')}
        </span>
      ) : (
        <span className="designer-attachment__name" title={fileName}>
          {fileName}
        </span>
      )}
      <IconGhostButton
        type="button"
        variant="secondary"
        icon={<CloseIcon />}
        title={designerText('extensions.media.attachment.delete')}
        onClick={onDismiss}
      />
    </>
  );
}

/**
 * Called in two steps: the first call fixes the picture, the second gets the open state and close
 * handler from MediumMenu. It shows the node's own url, without any crop applied.
 */
const imagePreviewOf = (url: string, fileName: string, altText: string | null) => (dialog: PreviewState) => (
  <MediumPreview fileName={fileName} data-testid="image-preview" {...dialog}>
    <img src={url} alt={altText ?? ''} />
  </MediumPreview>
);
