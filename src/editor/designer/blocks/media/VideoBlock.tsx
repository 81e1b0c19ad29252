/*
 * Draws a video in the text as its thumbnail with a play sign, and gives two ways to watch it: a
 * dialog, and a small player in the settings. The wrapper derives a key from the file and mounts
 * the block under it; the block then reads medium and selection once and hands both to
 * MediumBlock. The dialog needs a thumbnail and a playback address, while the player in the
 * settings starts with a press.
 */
import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import { useState } from 'react';
import { onDemand } from '@/core/react/onDemand';
import { designerText } from '../../texts';
import { MediumBlock } from './MediumBlock';
import { MediumPreview, type PreviewState } from './MediumMenu';
import { type Medium, useFileKey, useIsSelected, useMedium } from './medium';
import { MediaSettings, MediumText } from './parts';

const Video = onDemand(async () => (await import('@/design/shared/video/Video')).Video);

/**
 * The key is worked out here, outside the block, because a new key throws away the block's whole
 * state. When mediumId goes from null to "a" the key stays 0 and an open settings field survives;
 * from "a" to "b" it becomes 1.
 */
export const VideoNodeView = (props: NodeViewProps) => (
  <NodeViewWrapper className="designer-block">
    <VideoBlock key={useFileKey(props)} {...props} />
  </NodeViewWrapper>
);

function VideoBlock(props: NodeViewProps) {
  const medium = useMedium(props);
  const isSelected = useIsSelected(props);
  return (
    <MediumBlock
      {...props}
      {...{ medium, isSelected }}
      renderPreview={videoPreviewOf(medium)}
      renderSettings={() => (
        <MediaSettings
          data-testid="video-settings"
          fileName={medium.fileName}
          preview={<InlineVideoPlayer medium={medium} />}
        >
          <MediumText {...props} name="caption" />
        </MediaSettings>
      )}
    >
      <div data-drag-handle className="designer-video">
        <img
          src={medium.thumbnailUrl}
          alt={medium.fileName}
          draggable="false"
          data-testid="video-thumbnail"
        />
        <PlayIcon />
      </div>
    </MediumBlock>
  );
}

/** Plays a film in a dialog; there is none for a film without a picture or without a form that browsers play. */
export function videoPreviewOf({ fileName, thumbnailUrl, playbackUrl }: Medium) {
  // Before the upload has given the block an address, useMedium leaves both undefined, so there is
  // no preview to render.
  if (!thumbnailUrl || !playbackUrl) return undefined;
  // The player is mounted while the dialog is open; closing it removes the player and so ends
  // playback.
  return (dialog: PreviewState) => (
    <MediumPreview fileName={fileName} data-testid="video-preview" {...dialog}>
      {dialog.isOpen && <Video url={playbackUrl} thumbnailUrl={thumbnailUrl} muted />}
    </MediumPreview>
  );
}

/** The film's picture, and after a press the film itself. */
function InlineVideoPlayer({ medium: { fileName, thumbnailUrl, playbackUrl } }: { medium: Medium }) {
  const [isStarted, setStarted] = useState(false);
  // Until the press there is no video element, so the browser loads nothing of the film. It starts
  // muted because browsers commonly refuse to start a film with sound by themselves.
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
      aria-label={designerText('extensions.video.player.play-button-label')}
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
