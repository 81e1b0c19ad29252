import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import { useState } from 'react';
import { onDemand } from '@/core/react/onDemand';
import { cx, Modal } from '@/design/system';
import { isFullscreen } from '../../editing';
import { BlockFrame } from '../../frames/BlockFrame';
import { OptionsButton } from '../../frames/OptionsButton';
import { deleteBlock } from '../../frames/tools';
import { designerText } from '../../texts';
import { MediumMenu } from './MediumMenu';
import { type Medium, useIsSelected, useMedium } from './medium';
import { MediaSettings, MediaToolbar, MediumText, UploadState } from './parts';

const Video = onDemand(async () => (await import('@/design/shared/video/Video')).Video);

const TEXTS = 'extensions.video';

export const VideoNodeView = (props: NodeViewProps) => (
  <NodeViewWrapper className="designer-block">
    <VideoBlock key={props.node.attrs.mediumId} {...props} />
  </NodeViewWrapper>
);

function VideoBlock(props: NodeViewProps) {
  const { editor, node, getPos } = props;
  const medium = useMedium(props);
  const isSelected = useIsSelected(props);
  const [isDeleteHovered, setDeleteHovered] = useState(false);
  const { caption } = node.attrs;
  const content = (
    <UploadState
      uploadStatus={medium.uploadStatus}
      a11yDescription={designerText('a11y.video.screen-reader.loading')}
      onDismiss={() => deleteBlock(props)}
    >
      <figure className="designer-medium">
        <div data-drag-handle className="designer-video">
          <img
            src={medium.thumbnailUrl}
            alt={medium.fileName}
            draggable="false"
            data-testid="video-thumbnail"
          />
          <PlayIcon />
        </div>
        {caption && <figcaption>{caption}</figcaption>}
        {!isFullscreen(editor) && (
          <MediumMenu {...props} medium={medium} renderPreview={videoPreviewOf(medium)}>
            <OptionsButton aria-label={designerText('extensions.media.options-menu.trigger-button-title')} />
          </MediumMenu>
        )}
      </figure>
    </UploadState>
  );

  if (!isFullscreen(editor)) {
    return <div className={cx('designer-compact-medium', isSelected && 'designer-selected')}>{content}</div>;
  }
  return (
    <BlockFrame
      editor={editor}
      getPosition={getPos}
      nodeSize={node.nodeSize}
      data-testid="video-node-view-fullscreen"
      label={designerText(`${TEXTS}.attachment.default-name`)}
      isDraggable
      isBorderCritical={isDeleteHovered}
      renderToolbar={() => (
        <MediaToolbar
          editButtonTitle={`${TEXTS}.media-toolbar.edit`}
          onDelete={() => deleteBlock(props)}
          onDeleteHover={setDeleteHovered}
          renderSettings={() => (
            <MediaSettings
              data-testid="video-settings"
              fileName={medium.fileName}
              preview={<InlineVideoPlayer medium={medium} />}
            >
              <MediumText {...props} name="caption" />
            </MediaSettings>
          )}
        />
      )}
    >
      {content}
    </BlockFrame>
  );
}

/** Plays a film in a dialog; there is none for a film without a picture or without a form that browsers play. */
export function videoPreviewOf({ fileName, thumbnailUrl, playbackUrl }: Medium) {
  if (!thumbnailUrl || !playbackUrl) return undefined;
  return ({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) => (
    <Modal
      title={fileName}
      isOpen={isOpen}
      onCancel={onClose}
      showHeaderCancelButton
      cancelButtonText={designerText('extensions.media.preview.close')}
      hideFooter
    >
      <div className="designer-preview" data-testid="video-preview">
        {isOpen && <Video url={playbackUrl} thumbnailUrl={thumbnailUrl} muted />}
      </div>
    </Modal>
  );
}

/** The film's picture, and after a press the film itself. */
function InlineVideoPlayer({ medium: { fileName, thumbnailUrl, playbackUrl } }: { medium: Medium }) {
  const [isStarted, setStarted] = useState(false);
  if (isStarted) {
    return (
      <video
        className="designer-video-player"
        data-testid="video-player"
        aria-label={fileName}
        controls
        autoPlay
        muted
        playsInline
        preload="metadata"
        src={playbackUrl}
      />
    );
  }
  return (
    <button
      type="button"
      className="designer-video designer-video-player"
      aria-label={designerText(`${TEXTS}.player.play-button-label`)}
      onClick={() => setStarted(true)}
    >
      <img src={thumbnailUrl} alt={fileName} draggable="false" />
      <PlayIcon size={32} />
    </button>
  );
}

const PlayIcon = ({ size = 60 }: { size?: number }) => (
  <svg className="designer-play-icon" aria-hidden="true" width={size} height={size} viewBox="0 0 60 60">
    <circle cx="30" cy="30" r="29.5" fill="#171719" fillOpacity="0.8" stroke="#d1d1d4" />
    <path d="M24 19.5v21L41 30Z" fill="#fff" />
  </svg>
);
