/*
 * Draws a small tile for an attachment, chosen by its mime type: the picture itself, the picture
 * under a play sign, or a file icon. A video hands its attachment on to the image thumbnail, so
 * both load through `LoadedPicture` and share one coloured fallback.
 */
import styled from 'styled-components';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import type { ChatAttachment } from '../data/types';
import { isImageMimeType, isVideoMimeType } from '../format/messages';
import { themeColor } from '../theme';
import { LoadedPicture } from './LoadedPicture';

interface ThumbnailProps {
  attachment: ChatAttachment;
}

/** Stands for an attachment beside the text of a quoted message. */
export function AttachmentThumbnail({ attachment }: ThumbnailProps) {
  const { mimeType } = attachment.resourceInfo;
  if (isImageMimeType(mimeType)) return <ImageThumbnail attachment={attachment} />;
  if (isVideoMimeType(mimeType)) return <VideoThumbnail attachment={attachment} />;
  // Whatever is neither a picture nor a video ends here.
  return <FileTile name="file" data-testid="file-preview" />;
}

const ImageThumbnail = ({ attachment }: ThumbnailProps) => (
  <ThumbnailPicture attachment={attachment} fallback={<ColouredTile data-testid="fallback-preview" />} />
);

const VideoThumbnail = ({ attachment }: ThumbnailProps) => (
  <VideoBox data-testid="video-preview">
    <ImageThumbnail attachment={attachment} />
    <IconGlyph name="play" />
  </VideoBox>
);

const ThumbnailPicture = styled(LoadedPicture)`
  flex: none;
  width: 48px;
  height: 48px;
  border-radius: 4px;
`;

/**
 * Has the size and corners of `ThumbnailPicture`, so the quoted text beside it does not shift when
 * one stands in for the other.
 */
const ColouredTile = styled.span`
  display: block;
  flex: none;
  width: 48px;
  height: 48px;
  border-radius: 4px;
  background: ${themeColor('clientPrimary')};
`;

const FileTile = styled(IconGlyph)`
  display: flex;
  flex: none;
  align-items: center;
  justify-content: center;
  width: 48px;
  height: 48px;
  border-radius: 4px;
  background: white;
  color: #666;
  font-size: 24px;
`;

/**
 * The box is the anchor for the play sign, which is stretched over the picture and centred. The
 * sign ignores the pointer, so a press reaches what lies under it.
 */
const VideoBox = styled.span`
  position: relative;
  display: block;
  flex: none;

  .we-icon {
    position: absolute;
    inset: 0;
    display: flex;
    align-items: center;
    justify-content: center;
    color: ${themeColor('clientForeground')};
    font-size: 26px;
    filter: drop-shadow(0 0 3px rgb(0 0 0 / 60%));
    pointer-events: none;
  }
`;
