/*
 * Lists the places in which a file is used, each as a button that opens the place in a new tab.
 * The usages are loaded first, and the ids of their authors then feed a second query for the
 * profiles. Rows do not wait for that second answer: they appear without an author and gain a name
 * and an avatar once the profile is found. The visual of a row falls back step by step to whatever
 * is known.
 */
import type { PublicProfile } from '@/api/query/profiles';
import { mediaAddress, uploadedPicture } from '@/core/ui/picture-elements';
import {
  EmptyState,
  FileIcon,
  Flyout,
  IconGhostButton,
  InfoIcon,
  LoadingSpinner,
  PageIcon,
  PostIcon,
} from '@/design/system';
import { type FileUsage, useFileUsageQuery, useProfilesQuery } from '../data/queries';
import { formatLibraryDate } from '../files/display';
import { Failure } from '../notices';
import { t } from '../texts';

/** The pages and posts that use a file. */
export function FileUsageList({ mediumId }: { mediumId: string }) {
  // The blocks below are chosen separately, not as one either-or. If a later request fails while
  // earlier data is kept, the failure notice stands above the rows.
  const { data, isError, refetch } = useFileUsageQuery(mediumId);
  const usages = data?.data ?? [];
  // An empty array flattens to nothing, so usages without an author drop out, and the set keeps
  // each id once: authors `a`, none, `b`, `a` become `a`, `b`.
  const authorIds = [...new Set(usages.flatMap(({ authorId }) => authorId || []))];
  const authors = useProfilesQuery(authorIds);
  const explanation = t('file-usage.title-info');
  return (
    <section className="my-files-usage" data-testid="file-usage" aria-label={t('file-usage.title')}>
      <header>
        {t('file-usage.title')}
        <Flyout content={explanation} placement="right" onClicking>
          <IconGhostButton
            type="button"
            variant="secondary"
            icon={<InfoIcon />}
            title={explanation}
            data-testid="reference-info-icon"
          />
        </Flyout>
      </header>
      {!data && !isError && (
        <div className="my-files-usage-state">
          <LoadingSpinner a11yDescription={t('file-usage.spinner')} />
        </div>
      )}
      {data && usages.length === 0 && (
        <div className="my-files-usage-state">
          <EmptyState
            icon={<PageIcon />}
            title={t('file-usage.empty.title')}
            body={t('file-usage.empty.body')}
          />
        </div>
      )}
      {isError && (
        <div className="my-files-usage-state">
          <Failure title={t('file-usage.error.title')} body={t('file-usage.error.body')} retry={refetch} />
        </div>
      )}
      {usages.map((usage, index) => (
        <FileUsageItem
          // biome-ignore lint/suspicious/noArrayIndexKey: the records have no id, and stay where they are
          key={index}
          fileUsage={usage}
          authorProfile={authors.find(({ id }) => id === usage.authorId)}
        />
      ))}
      {data?.partialResult && (
        <p className="my-files-usage-limit">
          <strong>{t('file-usage.info.usages')}</strong>
          {t('file-usage.info.limit')} {/* What is being written behind the library stays open. */}
          <a href="/" target="_blank" rel="noopener">
            {t('file-usage.info.link')}
          </a>
        </p>
      )}
    </section>
  );
}

interface FileUsageItemProps {
  fileUsage: FileUsage;
  authorProfile?: PublicProfile;
}

/**
 * The profile is optional, as a usage may have no author or its profile may not have come yet. The
 * row then leaves out the author's name and shows only the date.
 */
function FileUsageItem({ fileUsage, authorProfile }: FileUsageItemProps) {
  const { title, description, link, updatedAt } = fileUsage;
  // The defaults keep a name that is missing from the profile from appearing as `undefined` in the
  // text.
  const { firstName = '', lastName = '' } = authorProfile ?? {};
  return (
    <button
      type="button"
      aria-label={title}
      className="my-files-usage-item"
      onClick={() => window.open(link || '#', '_blank', 'noopener,noreferrer')}
    >
      <UsageVisual {...fileUsage} avatarUrl={authorProfile?.avatarUrl} />
      <span className="my-files-usage-text">
        <span dir="auto" className="my-files-title">
          {title}
        </span>
        <span dir="auto" className="my-files-date">
          {authorProfile && `${t('file-usage.author', { firstName, lastName })} `}
          {t('file-usage.updated', { updated: formatLibraryDate(updatedAt) })}
        </span>
        {description && <span className="my-files-usage-description">{description}</span>}
      </span>
    </button>
  );
}

/**
 * A usage is spread in whole, so its fields are the props. Only the avatar comes from the profile.
 */
type UsageVisualProps = FileUsage & Pick<PublicProfile, 'avatarUrl'>;

/** The author, else a picture, else what kind of place it is. */
function UsageVisual({ type, avatarUrl, thumbnailUrl, thumbnailName = '' }: UsageVisualProps) {
  // An avatar takes precedence over the thumbnail. As it says nothing of the kind of place, a
  // small type icon is laid over it.
  const avatar = uploadedPicture(avatarUrl);
  if (avatar) {
    return (
      <span className="my-files-usage-visual">
        <img
          src={avatar}
          alt={thumbnailName}
          className="my-files-usage-avatar"
          data-testid="usage-avatar-url"
        />
        <span className="my-files-usage-chip">
          <UsageTypeIcon type={type} size={14} />
        </span>
      </span>
    );
  }
  // Reached only without an avatar. The thumbnail stands alone here, without the small type icon.
  if (mediaAddress(thumbnailUrl)) {
    return (
      <span className="my-files-usage-visual">
        <img src={thumbnailUrl} alt={thumbnailName} />
      </span>
    );
  }
  // The last resort, which needs nothing but the type. The icon is larger here because it fills
  // the place of the picture.
  return (
    <span className="my-files-usage-visual" data-testid={`usage-icon-${type}`}>
      <UsageTypeIcon type={type} size={32} />
    </span>
  );
}

/**
 * Needs no entry for every type the platform may send: `UsageTypeIcon` draws the general file icon
 * for the others.
 */
const USAGE_ICONS: Record<string, typeof FileIcon> = { page: PageIcon, post: PostIcon };

function UsageTypeIcon({ type, size }: { type: string; size: number }) {
  const Icon = USAGE_ICONS[type] ?? FileIcon;
  return <Icon width={size} height={size} />;
}
