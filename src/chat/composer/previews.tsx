/*
 * Renders what stands above the message field: the message being corrected or answered, and an
 * attachment that was chosen for sending. Both message bars pass a header and a text to one shared
 * bar, which adds the cancel button; a reply also passes its first attachment. A chosen attachment
 * is drawn by its MIME type as an image, a video or a file card, and one that fails to load falls
 * back to a form that needs no source. That failure flag is the sole state kept here, since
 * closing and removing are left to the parent's callbacks.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { IconFontButton } from '@/design/shared/controls/IconFontButton';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { styleMixins } from '@/design/shared/styleMixins';
import type { FileHandle } from '@/native/files';
import type { AttachmentHandle, ChatAttachment, ChatMessage } from '../data/types';
import {
  getFirstAttachment,
  getMessagePreview,
  getMessageText,
  isImageMimeType,
  isVideoMimeType,
} from '../format/messages';
import { getDisplayName } from '../format/people';
import { MessagePreview } from '../message/MessagePreview';
import { themeColor } from '../theme';

interface MessageBarProps {
  message: ChatMessage;
  onClose: () => void;
}

/** Above the field while a message is corrected. */
export function EditMessagePreview({ message, onClose }: MessageBarProps) {
  const texts = useTexts();
  return (
    <SelectedMessagePreview
      header={texts.get('message.edit')}
      text={getMessageText(message)}
      onClose={onClose}
    />
  );
}

/** Above the field while a message is answered. */
export function ReplyMessagePreview({ message, onClose }: MessageBarProps) {
  const texts = useTexts();
  const { sender } = message;
  // A message can come without a sender; the text for a deleted user then fills the name in the
  // header.
  const name = sender ? getDisplayName(sender, texts) : texts.get('user.deleted');
  return (
    <SelectedMessagePreview
      header={texts.get('message.reply.to', name)}
      text={getMessagePreview(message, texts)}
      attachment={getFirstAttachment(message)}
      onClose={onClose}
    />
  );
}

interface SelectedMessagePreviewProps {
  header: string;
  text: string;
  /**
   * Set for replies alone; a correction shows just the text.
   */
  attachment?: ChatAttachment;
  onClose: () => void;
}

/**
 * onClose is taken out so that it reaches the button alone. The rest is spread, so a new prop of
 * the interface goes on to MessagePreview by itself.
 */
function SelectedMessagePreview({ onClose, ...preview }: SelectedMessagePreviewProps) {
  const texts = useTexts();
  return (
    <SelectedMessagePreviewContainer>
      <MessagePreview {...preview} textStyle={{ opacity: 0.6 }} />
      <CloseIcon type="button" char="cancel" label={texts.get('cancel')} onClick={onClose} />
    </SelectedMessagePreviewContainer>
  );
}

interface SelectedAttachmentPreviewProps {
  attachment: AttachmentHandle;
  onRemoveAttachment: () => void;
}

/** A file that was chosen and can be taken back. */
export function SelectedAttachmentPreview(props: SelectedAttachmentPreviewProps) {
  const texts = useTexts();
  return (
    <AttachmentPreviewContainerStyled data-testid="media-preview-container">
      <AttachmentPreview attachment={props.attachment} />
      <DeleteIcon
        type="button"
        char="cancel"
        label={texts.get('attachment.delete')}
        onClick={props.onRemoveAttachment}
      />
    </AttachmentPreviewContainerStyled>
  );
}

function AttachmentPreview({ attachment: { file, previewUri } }: { attachment: AttachmentHandle }) {
  const texts = useTexts();
  // The flag belongs to the mounted instance, and another attachment does not reset it. A list of
  // previews therefore needs a key of its own for each attachment.
  const [isBroken, setIsBroken] = useState(false);
  // The empty string keeps "undefined" out of the labels and, being falsy, drops the name line
  // from the file card.
  const name = file.fileName() ?? '';
  const mimeType = file.mimeType();
  // An image that the browser cannot decode sets the flag, fails this test on the next render and
  // ends at the file card below.
  if (isImageMimeType(mimeType) && !isBroken) {
    return (
      <ImagePreviewStyled
        src={previewUri}
        alt={`${texts.get('attachment.image.selected-preview')} ${name}`}
        tabIndex={0}
        onError={() => setIsBroken(true)}
      />
    );
  }
  // The flag above plays no part here, because VideoPreview keeps one of its own and has its own
  // fallback.
  if (isVideoMimeType(mimeType)) return <VideoPreview name={name} source={previewUri} />;
  // As one image with one label, the card is announced as a whole instead of as glyph, type and
  // name.
  return (
    <FilePreviewStyled
      role="img"
      tabIndex={0}
      aria-label={`${texts.get('attachment.file.selected-preview')} ${name}`}
    >
      <FileIconStyled name="file" />
      <FileContentStyled>
        <FileTypeStyled>{getFileType(file)}</FileTypeStyled>
        {name && <FileNameStyled>{name}</FileNameStyled>}
      </FileContentStyled>
    </FilePreviewStyled>
  );
}

/**
 * Takes what follows the last dot: "report.pdf" gives "PDF", and a name without a dot, such as
 * "README", is shown whole. The operators are || and not ??, because "notes." ends in an empty
 * string, which must also fall through to the MIME type and at last to "?".
 */
const getFileType = (file: Pick<FileHandle, 'fileName' | 'mimeType'>): string =>
  (file.fileName()?.split('.').at(-1) || file.mimeType() || '?').toUpperCase();

/** The first picture of a film, where the device shows one. */
function VideoPreview({ name, source }: { name: string; source: string }) {
  const texts = useTexts();
  // On iOS the flag starts as true, so the video element is never mounted there and the fallback
  // shows from the first render.
  const [isBroken, setIsBroken] = useState(App.isIOS);
  return (
    <WithIconContainer>
      {isBroken ? (
        <VideoPreviewFallbackStyled data-testid="video-preview-fallback" />
      ) : (
        <VideoPreviewStyled
          data-testid="video-preview"
          src={source}
          aria-label={`${texts.get('attachment.video.selected-preview')} ${name}`}
          tabIndex={0}
          preload="metadata"
          muted
          playsInline
          onError={() => setIsBroken(true)}
        />
      )}
      <IconGlyph name="play" />
    </WithIconContainer>
  );
}

/**
 * The inline-start padding has to follow the shorthand, which would otherwise override it.
 */
const SelectedMessagePreviewContainer = styled.div`
  display: flex;
  gap: 8px;
  align-items: center;
  padding: 8px;
  padding-inline-start: 16px;
  border-top: 1px solid ${themeColor('borderSolid')};
  background: ${themeColor('backgroundPrimary')};
  color: ${themeColor('textPrimary')};
`;

const CloseIcon = styled(IconFontButton)`
  flex: none;
  color: ${themeColor('textSecondary')};
  font-size: 12px;
`;

/**
 * The ground is white in every theme, so the fixed greys and black of the file card stay readable
 * whatever text colour the theme has.
 */
const AttachmentPreviewContainerStyled = styled.div`
  display: inline-flex;
  flex: none;
  align-items: center;
  max-width: 100%;
  border: 1px solid ${themeColor('borderSolid')};
  border-radius: 8px;
  background: white;
`;

const DeleteIcon = styled(IconFontButton)`
  flex: none;
  width: 48px;
  height: 48px;
  color: ${themeColor('textTertiary')};
  font-size: 12px;
`;

/**
 * A plain string shared by image, video and fallback, so it can hold static CSS only: a theme
 * function placed in it would be turned into text. The height is fixed and the width follows the
 * media up to the limit. A 16:9 picture becomes about 114px wide, while a 4:1 panorama would need
 * 256px and is cropped to 160px.
 */
const picture = `
  flex: none;
  height: 64px;
  max-width: 160px;
  margin-block: 8px;
  margin-inline-start: 8px;
  border-radius: 8px;
  object-fit: cover;
`;

const ImagePreviewStyled = styled.img`
  ${picture}
`;

const VideoPreviewStyled = styled.video`
  ${picture}
`;

/**
 * An empty span has no width of its own, hence the explicit one, which makes it a square of 64px.
 */
const VideoPreviewFallbackStyled = styled.span`
  ${picture}
  width: 64px;
  background: ${themeColor('clientPrimary')};
`;

/**
 * The glyph is laid over the whole container, which includes the picture's 8px start margin. The
 * equal start padding makes up for that and centres it on the picture itself. Without pointer
 * events, clicks pass through to what lies beneath.
 */
const WithIconContainer = styled.span`
  position: relative;
  display: flex;

  .we-icon {
    position: absolute;
    inset: 0;
    display: flex;
    align-items: center;
    justify-content: center;
    padding-inline-start: 8px;
    color: ${themeColor('clientForeground')};
    font-size: 32px;
    filter: drop-shadow(0 0 3px rgb(0 0 0 / 60%));
    pointer-events: none;
  }
`;

const FilePreviewStyled = styled.span`
  display: flex;
  gap: 12px;
  align-items: center;
  min-width: 0;
  min-height: 64px;
  margin-inline-start: 8px;
  padding: 8px;
  color: #555;
  line-height: 1.2;
`;

const FileIconStyled = styled(IconGlyph)`
  flex: none;
  color: #bbb;
  font-size: 30px;
`;

/**
 * Flex items do not shrink below their content by default; the zero minimum lets long names be cut
 * off instead of widening the card.
 */
const FileContentStyled = styled.span`
  display: flex;
  flex-direction: column;
  gap: 4px;
  min-width: 0;
  max-width: 180px;
`;

const FileTypeStyled = styled.span`
  color: black;
  font-size: 16px;
  ${styleMixins.ellipsis}
`;

const FileNameStyled = styled.span`
  font-size: 12px;
  ${styleMixins.ellipsis}
`;
