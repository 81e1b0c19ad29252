/*
 * Shows a file's picture beside its name, size, uses, uploader and date. `VideoInsightsHeader`
 * turns the metadata into finished texts and passes them to `FileHeader`, which lays them out and
 * leaves out the rows it has no value for. Neither loads anything: metadata may be absent at
 * first, and a later render fills the gaps.
 */
import styled from 'styled-components';
import type { MediaMetadata } from '@/api/query/media';
import { useTexts } from '@/core/adapters';
import { fullName } from '@/core/ui/people';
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

/** What is known of the film. It shows what there is, and fills in the rest when it comes. */
export function VideoInsightsHeader({ metadata = {} }: { metadata?: MediaMetadata }) {
  const texts = useTexts();
  // The count gets no default, because unknown and 0 differ: undefined leaves the row out, 0 takes
  // the plural text, and 1 the singular.
  const { referenceCount: count, created = '' } = metadata;
  // The hook for the date sits inside the markup but still runs on every render, with an empty
  // string until the date is known. It must not move behind a condition.
  return (
    <FileHeader
      metadata={metadata}
      testId="video-insights-filename"
      places={
        count !== undefined && texts.get(`${TEXTS}.info.places.${count === 1 ? 'singular' : 'plural'}`, count)
      }
      byLabel={texts.get(`${TEXTS}.info.uploaded-by`)}
      date={useCreatedTimeLabel(created)}
    />
  );
}

interface FileHeaderProps {
  metadata: MediaMetadata;
  testId: string;
  /** In how many places it is used. */
  places: string | false;
  /** Stands before the name of whoever has uploaded it. */
  byLabel: string;
  /**
   * Already worded for display. Its row is the one that has no condition.
   */
  date: string;
}

/** A file with its picture, and what is told of it. */
export function FileHeader({ metadata, testId, places, byLabel, date }: FileHeaderProps) {
  const { fileName, duration, thumbnail, size, createdBy } = metadata;
  const uploader = fullName(createdBy);
  // The size goes through Boolean because React would draw a bare 0 as text; a size of 0 leaves
  // the row out.
  return (
    <Row>
      <VideoInsightsThumbnail src={thumbnail?.url} fileName={fileName} duration={duration} />
      <div>
        {fileName && <Name data-testid={testId}>{fileNameWithoutExtension(fileName)}</Name>}
        <Facts>
          {Boolean(size) && (
            <li>
              <StorageIcon /> {formatFileSize(size as number)}
            </li>
          )}
          {places && (
            <li>
              <LinkIcon /> {places}
            </li>
          )}
          {uploader && (
            <li>
              <PersonIcon /> {byLabel} {uploader}
            </li>
          )}
          <li>
            <CalendarIcon /> {date}
          </li>
        </Facts>
      </div>
    </Row>
  );
}

/**
 * Without a picture, an icon for the file type takes its place. The label of the extension serves
 * both the icon and the badge, but the badge waits for a file name.
 */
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

/**
 * Where the width does not suffice for both, the facts wrap below the picture.
 */
const Row = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 24px;
  margin-block-end: 24px;

  @media (max-width: 640px) {
    gap: 16px;
  }
`;

/**
 * The fixed height and ratio give 256 by 144 pixels, border included, whether or not a picture is
 * there, so nothing moves when one arrives. Being positioned, it also anchors the two badges.
 */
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

/**
 * Logical insets follow the reading direction; this badge takes the start corner and the duration
 * the end corner, so they stay apart in right-to-left texts, too.
 */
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

/**
 * Long file names often have no spaces, so they may break at any character instead of widening the
 * row.
 */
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
