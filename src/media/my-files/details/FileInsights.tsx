import type { ReactNode } from 'react';
import { useMediaPlayTime, useMediaTotalPlays, useMediaUniquePlays } from '@/api/query/media';
import { CalendarIcon, LinkIcon, LoadingSpinner, PersonIcon, StorageIcon } from '@/design/system';
import { formatFileSize } from '../../formats';
import type { MediaEntry } from '../../values';
import { Fact, FileHeader } from '../../video/insights/VideoInsightsHeader';
import { VideoInsightsMetrics } from '../../video/insights/VideoInsightsMetrics';
import { type MediumMetadata, useMediumMetadataQuery } from '../data/queries';
import { formatLibraryDate } from '../files/display';
import { isEmailOnlyProduct, MyFilesFlag, useAuthContext } from '../state/session';
import { Failure } from '../states';
import { t } from '../texts';
import { FileUsageList } from './FileUsage';

/** What is known of a file, how often it was played, and where it is used. */
export function FileInsightsView({ medium }: { medium: MediaEntry }) {
  const session = useAuthContext();
  const { data: metadata, isError, refetch } = useMediumMetadataQuery(medium.id);
  if (isError) {
    return (
      <Centre>
        <Failure
          title={t('file-insights.info.error.title')}
          body={t('file-insights.info.error.message')}
          retry={refetch}
        />
      </Centre>
    );
  }
  if (!metadata) return <Loading />;
  const hasUsage = !isEmailOnlyProduct(session);
  const hasFigures = metadata.type === 'video' && session.featureFlags.has(MyFilesFlag.VIDEO_INSIGHTS);
  return (
    <div className="my-files-insights">
      <FileHeader metadata={metadata} testId="file-insights-filename">
        <FileMetadataList metadata={metadata} hasUsage={hasUsage} />
      </FileHeader>
      {hasFigures && <VideoPlayMetrics mediumUrl={medium.original.url} />}
      {hasUsage && <FileUsageList mediumId={medium.id} />}
    </div>
  );
}

const Centre = ({ children }: { children: ReactNode }) => <div className="my-files-centre">{children}</div>;

const Loading = () => (
  <Centre>
    <LoadingSpinner a11yDescription={t('file-insights.info.loading')} />
  </Centre>
);

function FileMetadataList({ metadata, hasUsage }: { metadata: MediumMetadata; hasUsage: boolean }) {
  const { size, referenceCount: count, createdBy, created, replacedAt } = metadata;
  const owner = [createdBy?.firstName, createdBy?.lastName].filter(Boolean).join(' ');
  return (
    <>
      {Boolean(size) && <Fact icon={<StorageIcon />}>{formatFileSize(size as number)}</Fact>}
      {hasUsage && typeof count === 'number' && (
        <Fact icon={<LinkIcon />}>
          {t(`metadata.places.${count === 1 ? 'singular' : 'plural'}`, { count })}
        </Fact>
      )}
      {owner && (
        <Fact icon={<PersonIcon />}>
          {t('metadata.owned-by')} {owner}
        </Fact>
      )}
      <Fact icon={<CalendarIcon />}>
        {t(`metadata.${replacedAt ? 'replaced' : 'created'}-on`)}{' '}
        {formatLibraryDate(replacedAt ?? created, true)}
      </Fact>
    </>
  );
}

/** Without one of the figures the others say little: then none shows. */
function VideoPlayMetrics({ mediumUrl }: { mediumUrl: string }) {
  const total = useMediaTotalPlays(mediumUrl);
  const unique = useMediaUniquePlays(mediumUrl);
  const time = useMediaPlayTime(mediumUrl);
  if (total.isError || unique.isError || time.isError) return null;
  if (!total.data || !unique.data || !time.data) return <Loading />;
  return (
    <VideoInsightsMetrics
      {...total.data}
      {...unique.data}
      {...time.data}
      describe={(figure) => ({
        text: t(`file-insights.metrics.${figure}.text`),
        infoText: t(`file-insights.metrics.${figure}.label`),
      })}
    />
  );
}
