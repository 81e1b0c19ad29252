import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { onDemand } from '@/core/react/onDemand';
import { actionProperties } from '@/design/shared/keyboard';
import { styleMixins } from '@/design/shared/styleMixins';
import { useChatApi } from '../data/ChatApi';
import type { ChatAttachment, MessageStatus } from '../data/types';
import { formatByteSize } from '../format/sizes';
import { LoadingOverlay } from '../parts/states';
import { themeColor } from '../theme';
import { LoadedPicture } from './LoadedPicture';
import { MessagePlayer } from './MessagePlayer';
import { useFollowLink } from './useFollowLink';

interface AttachmentProps {
  attachment: ChatAttachment;
  messageId: string;
  ownMessage: boolean;
  status: MessageStatus;
}

/** A picture that opens at its full size. */
export function ImageAttachment({ status, ...props }: AttachmentProps) {
  const chatApi = useChatApi();
  const { url, width, height } = props.attachment.resourceInfo;
  const open = actionProperties((event) => {
    event.stopPropagation();
    if (status === 'rejected') return;
    // Without a size the viewer would stretch it.
    const { naturalWidth, naturalHeight } = event.currentTarget as HTMLImageElement;
    const [w, h] = width && height ? [width, height] : [naturalWidth, naturalHeight];
    chatApi.openImage({ src: url, w, h });
  });
  return (
    <PictureBox>
      <ImageAttachmentStyled
        attachment={props.attachment}
        fallback={<FileAttachment {...props} />}
        {...open}
      />
      {status === 'pending' && <LoadingOverlay />}
    </PictureBox>
  );
}

const Video = onDemand(async () => (await import('@/design/shared/video/Video')).Video);

/** A film that plays inside the message. */
export function VideoAttachment({ attachment, status }: Pick<AttachmentProps, 'attachment' | 'status'>) {
  if (status === 'pending') {
    return (
      <VideoPlaceholder>
        <LoadingOverlay />
      </VideoPlaceholder>
    );
  }
  const { url, width, height } = attachment.resourceInfo;
  const [boxWidth, boxHeight] = width && height ? [width, height] : [640, 360];
  return (
    <VideoBox
      data-testid="video-container-wrapper"
      $width={boxWidth}
      $height={boxHeight}
      // Its buttons are not meant for the balloon.
      onClick={(event) => event.stopPropagation()}
    >
      <Video
        url={url}
        thumbnailUrl={attachment.preview?.url}
        customRenderFunc={(film) => <div data-testid="video-container">{film}</div>}
      />
    </VideoBox>
  );
}

/** Any other file: a link, or a player for mp3 files. */
export function FileAttachment({ attachment, messageId, ownMessage }: Omit<AttachmentProps, 'status'>) {
  const texts = useTexts();
  const followLink = useFollowLink();
  const [brokenPreview, setBrokenPreview] = useState<string>();
  const { name = '', preview, resourceInfo } = attachment;
  const { url, bytes = 0, format = '' } = resourceInfo;
  if (format === 'mp3') {
    return (
      <MessagePlayer
        audio={url}
        playerId={`${messageId} ${url}`}
        bytes={bytes}
        ownMessage={ownMessage}
        playLabel={texts.get('play-audio-attachment')}
        pauseLabel={texts.get('pause-audio-attachment')}
      />
    );
  }
  const size = formatByteSize(bytes, texts.locale);
  return (
    <FileLink
      href={url}
      target="_blank"
      rel="noopener noreferrer"
      data-testid="file-attachment"
      aria-label={texts.get('attachment.file.aria-label', name, size)}
      onClick={(event) => followLink(event, url)}
    >
      {preview?.url && preview.url !== brokenPreview && (
        <FilePreview
          src={preview.url}
          alt=""
          data-testid="file-attachment-preview"
          onError={() => setBrokenPreview(preview.url)}
        />
      )}
      <FileLine>
        {format && <Badge $isPdf={format === 'pdf'}>{format}</Badge>}
        <FileName>{name}</FileName>
        <FileSize>({size})</FileSize>
      </FileLine>
    </FileLink>
  );
}

const PictureBox = styled.div`
  position: relative;
`;

const ImageAttachmentStyled = styled(LoadedPicture)`
  width: 100%;
  min-width: min(300px, 100%);
  height: 300px;
  cursor: pointer;

  &:focus-visible {
    outline-offset: -3px;
  }
`;

const VideoPlaceholder = styled.div`
  position: relative;
  width: 300px;
  max-width: 100%;
  height: 300px;
`;

/** As wide as the film, as far as there is room; a tall one stays in sight as a whole. */
const VideoBox = styled.div<{ $width: number; $height: number }>`
  width: ${({ $width }) => $width}px;
  max-width: min(100%, calc(60vh * ${({ $width, $height }) => $width / $height}));
  overflow: hidden;
  border-radius: 8px 8px 0 0;
  cursor: pointer;

  > div {
    position: relative;
    overflow: hidden;
  }

  &,
  > div {
    aspect-ratio: ${({ $width, $height }) => $width / $height};
  }
`;

const FileLink = styled.a`
  display: block;
  text-decoration: none;

  &:focus-visible {
    outline-offset: -3px;
  }
`;

const FilePreview = styled.img`
  display: block;
  width: 100%;
  min-width: min(300px, 100%);
  height: 200px;
  object-fit: cover;
  object-position: top;
`;

const FileLine = styled.div`
  display: flex;
  gap: 8px;
  align-items: center;
  height: 50px;
  padding: 0 16px;
  font-size: 14px;
`;

const Badge = styled.span<{ $isPdf: boolean }>`
  flex: none;
  padding: 2px 6px;
  border-radius: 3px;
  background: ${({ theme, $isPdf }) => themeColor($isPdf ? 'red' : 'grey')({ theme })};
  color: white;
  font-weight: 600;
  font-size: 11px;
  line-height: 16px;
  text-transform: uppercase;
`;

const FileName = styled.span`
  min-width: 0;
  ${styleMixins.ellipsis}
`;

const FileSize = styled.span`
  flex: none;
  white-space: nowrap;
`;
