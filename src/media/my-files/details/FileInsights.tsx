/*
 * Shows what is known of one file: a header, the play figures of a video, and the places that use
 * the file. The metadata query decides first, and until it has succeeded a failure notice or a
 * spinner takes the place of the whole view. The figures and the usage list are mounted only after
 * that and load on their own, so trouble in the figures leaves the rest standing.
 */
import type { ReactNode } from 'react';
import { useMediaFigures } from '@/api/query/media';
import { LoadingSpinner } from '@/design/system';
import type { MediaEntry } from '../../values';
import { FileHeader } from '../../video/insights/VideoInsightsHeader';
import { VideoInsightsMetrics } from '../../video/insights/VideoInsightsMetrics';
import { useMediumMetadataQuery } from '../data/queries';
import { formatLibraryDate } from '../files/display';
import { Failure } from '../notices';
import { isEmailOnlyProduct, MyFilesFlag, useAuthContext } from '../state/session';
import { t } from '../texts';
import { FileUsageList } from './FileUsage';

/** What is known of a file, how often it was played, and where it is used. */
export function FileInsightsView({ medium }: { medium: MediaEntry }) {
  const session = useAuthContext();
  const { data: metadata, isError, refetch } = useMediumMetadataQuery(medium.id);
  // Asked before `metadata`, because a first load that failed has no data either and would
  // otherwise look like one still running.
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
  // The header names the number of places only if `count` is a number: 1 takes the singular text,
  // 0 and 2 the plural.
  const { referenceCount: count, created, replacedAt } = metadata;
  const hasUsage = !isEmailOnlyProduct(session);
  // Both conditions are needed: a video without the flag gets no figures, and they are not
  // requested either.
  const hasFigures = metadata.type === 'video' && session.featureFlags.has(MyFilesFlag.VIDEO_INSIGHTS);
  return (
    <div className="my-files-insights">
      <FileHeader
        metadata={metadata}
        testId="file-insights-filename"
        places={
          hasUsage &&
          typeof count === 'number' &&
          t(`metadata.places.${count === 1 ? 'singular' : 'plural'}`, { count })
        }
        byLabel={t('metadata.owned-by')}
        date={`${t(`metadata.${replacedAt ? 'replaced' : 'created'}-on`)} ${formatLibraryDate(replacedAt ?? created, true)}`}
      />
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

/**
 * A component of its own, because its hook may not be called behind a condition. Mounting it only
 * for `hasFigures` is what holds the request back.
 */
function VideoPlayMetrics({ mediumUrl }: { mediumUrl: string }) {
  const { figures, isError } = useMediaFigures(mediumUrl);
  if (isError) return null;
  if (!figures) return <Loading />;
  return (
    <VideoInsightsMetrics
      {...figures}
      describe={(figure) => ({
        text: t(`file-insights.metrics.${figure}.text`),
        infoText: t(`file-insights.metrics.${figure}.label`),
      })}
    />
  );
}
