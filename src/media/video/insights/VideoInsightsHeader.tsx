import type { ReactNode } from 'react';
import styled from 'styled-components';
import type { MediaMetadata } from '@/api/query/media';
import { useTexts } from '@/core/adapters';
import { CalendarIcon, designTokens, LinkIcon, PersonIcon, Pill, StorageIcon } from '@/design/system';
import {
  fileExtensionLabel,
  fileNameWithoutExtension,
  formatFileSize,
  formatPlayTime,
  useCreatedTimeLabel,
} from '../../formats';
import { MimeTypeIcon } from '../../icons/MimeTypeIcon';

const TEXTS = 'video-insights';
const { color } = designTokens;

/** What is known of the file. It shows what there is, and fills in the rest when it comes. */
export const VideoInsightsHeader = ({ metadata = {} }: { metadata?: MediaMetadata }) => (
  <FileHeader metadata={metadata} testId="video-insights-filename">
    <VideoInsightsInfo metadata={metadata} />
  </FileHeader>
);

interface FileHeaderProps {
  metadata: MediaMetadata;
  testId: string;
  /** What is told of it. */
  children: ReactNode;
}

/** A file with its picture. */
export function FileHeader({ metadata, testId, children }: FileHeaderProps) {
  const { fileName, duration, thumbnail } = metadata;
  return (
    <Row>
      <VideoInsightsThumbnail src={thumbnail?.url} fileName={fileName} duration={duration} />
      <div>
        {fileName && <Name data-testid={testId}>{fileNameWithoutExtension(fileName)}</Name>}
        <Facts>{children}</Facts>
      </div>
    </Row>
  );
}

function VideoInsightsThumbnail(props: { src?: string; fileName?: string; duration?: number }) {
  const { src, fileName = '', duration } = props;
  const texts = useTexts();
  const extension = fileExtensionLabel(fileName);
  const length = duration && formatPlayTime(duration);
  return (
    <Thumbnail>
      {src ? (
        <img src={src} alt={fileName} draggable={false} />
      ) : (
        <MimeTypeIcon type={extension} width={40} height={40} />
      )}
      {fileName && <Extension variant="grey">{extension}</Extension>}
      {length && <Duration aria-label={texts.get(`${TEXTS}.duration`, length)}>{length}</Duration>}
    </Thumbnail>
  );
}

function VideoInsightsInfo({ metadata }: { metadata: MediaMetadata }) {
  const texts = useTexts();
  const { size, referenceCount, createdBy, created = '' } = metadata;
  const createdLabel = useCreatedTimeLabel(created);
  const places = referenceCount === 1 ? 'singular' : 'plural';
  const uploader = `${createdBy?.firstName ?? ''} ${createdBy?.lastName ?? ''}`.trim();
  return (
    <>
      {Boolean(size) && <Fact icon={<StorageIcon />}>{formatFileSize(size as number)}</Fact>}
      {referenceCount !== undefined && (
        <Fact icon={<LinkIcon />}>{texts.get(`${TEXTS}.info.places.${places}`, referenceCount)}</Fact>
      )}
      {uploader && (
        <Fact icon={<PersonIcon />}>
          {texts.get(`${TEXTS}.info.uploaded-by`)} {uploader}
        </Fact>
      )}
      <Fact icon={<CalendarIcon />}>{createdLabel}</Fact>
    </>
  );
}

export const Fact = ({ icon, children }: { icon: ReactNode; children: ReactNode }) => (
  <li>
    {icon} {children}
  </li>
);

const Row = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 24px;
  margin-block-end: 24px;

  @media (max-width: 640px) {
    gap: 16px;
  }
`;

const Thumbnail = styled.div`
  position: relative;
  display: flex;
  align-items: center;
  justify-content: center;
  overflow: hidden;
  box-sizing: border-box;
  height: 144px;
  aspect-ratio: 16 / 9;
  border: 1px solid ${color.neutralBorderWeak};
  border-radius: 8px;
  background: ${color.neutralBackgroundMedium};

  & img {
    width: 100%;
    height: 100%;
    object-fit: cover;
  }
`;

const Extension = styled(Pill)`
  position: absolute;
  inset-block-end: 8px;
  inset-inline-start: 8px;
`;

const Duration = styled.span`
  position: absolute;
  inset-block-end: 8px;
  inset-inline-end: 8px;
  padding: 2px 6px;
  border-radius: 6px;
  background: ${color.neutralBackgroundStrong};
  color: ${color.neutralTextInverse};
  font-size: 12px;
  line-height: 16px;
`;

const Name = styled.p`
  margin: 0 0 8px;
  font-weight: 600;
  font-size: 14px;
  overflow-wrap: anywhere;
`;

const Facts = styled.ul`
  display: flex;
  flex-direction: column;
  gap: 4px;
  margin: 0;
  padding: 0;
  color: ${color.neutralTextMedium};
  font-size: 14px;
  line-height: 20px;
  list-style: none;

  & .ds-icon {
    vertical-align: -2px;
  }
`;
