/*
 * Sets a header above a line of text, with a thumbnail in front when there is an attachment. It
 * keeps no state and looks nothing up, so the caller settles the wording beforehand, including
 * what stands there while loading.
 */
import type { CSSProperties } from 'react';
import styled from 'styled-components';
import { styleMixins } from '@/design/shared/styleMixins';
import type { ChatAttachment } from '../data/types';
import { AttachmentThumbnail } from './thumbnails';

interface MessagePreviewProps {
  header: string;
  text: string;
  /**
   * Goes inline on the text line only, so it wins over the ordinary rules of `PreviewText` and
   * leaves the header alone.
   */
  textStyle?: CSSProperties;
  attachment?: ChatAttachment;
}

/** A message in two lines: quoted in a reply, or above the composer. */
export const MessagePreview = ({ header, text, textStyle, attachment }: MessagePreviewProps) => (
  <PreviewContainer data-testid="preview-message-container">
    {attachment && <AttachmentThumbnail attachment={attachment} />}
    <PreviewContentStyled>
      <PreviewHeader>{header}</PreviewHeader>
      <PreviewText dir="auto" style={textStyle}>
        {text}
      </PreviewText>
    </PreviewContentStyled>
  </PreviewContainer>
);

const PreviewContainer = styled.div`
  display: flex;
  gap: 12px;
  align-items: center;
  width: 100%;
  min-width: 0;
`;

/**
 * A flex item does not shrink below its content by default. Without `min-width: 0` a long line
 * would push the box wider instead of being cut with an ellipsis.
 */
const PreviewContentStyled = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  min-width: 0;
  font-size: 14px;
  line-height: 20px;
`;

const PreviewHeader = styled.div`
  margin-bottom: 4px;
  font-weight: 600;
  ${styleMixins.ellipsis}
`;

/**
 * `dir="auto"` on this element orders the characters by the text itself; the side comes from the
 * variable, so a line in another script does not change its alignment.
 */
const PreviewText = styled.div`
  text-align: var(--app-side);
  ${styleMixins.ellipsis}
`;
