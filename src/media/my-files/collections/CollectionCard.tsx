/*
 * Draws one collection as a button with its name, a mark when it is new, pictures of its admins
 * and the number of its files. Pictures appear as the profiles load, and until there is one a
 * blank avatar keeps their place.
 */
import { Avatar, Badge, cx } from '@/design/system';
import { type Collection, useProfilesQuery } from '../data/queries';
import { t } from '../texts';

interface CollectionCardProps {
  collection: Collection;
  isFresh: boolean;
  onClick: () => void;
}

const MOST_ADMINS = 4;
/** Written alike in all languages, as is the word after it. */
const counts = new Intl.NumberFormat('en', { notation: 'compact', compactDisplay: 'short' });

export function CollectionCard({ collection, isFresh, onClick }: CollectionCardProps) {
  const { name, adminIds, mediumCount } = collection;
  // Cut to four before the profiles are asked for, so a long list costs at most four requests.
  // Those without a picture are then dropped and not replaced: of six admins, with one of the
  // first four lacking a picture, three are shown.
  const admins = useProfilesQuery(adminIds.slice(0, MOST_ADMINS)).filter(({ avatarUrl }) => avatarUrl);
  return (
    <button
      type="button"
      className={cx('collection-card', isFresh && 'collection-card--fresh')}
      onClick={onClick}
    >
      <span className="collection-card-name">
        {isFresh && <Badge variant="primary" value={0} a11yDescription={t('collections.new-item')} />}
        <span dir="auto" className="my-files-title" title={name}>
          {name}
        </span>
      </span>
      <span className="collection-card-facts">
        <span className="collection-card-admins">
          {admins.map(({ id, avatarUrl, firstName = '', lastName = '' }) => (
            <Avatar key={id} size="16" src={avatarUrl ?? undefined} alt={`${firstName} ${lastName}`.trim()} />
          ))}
          {admins.length === 0 && <Avatar size="16" />}
        </span>
        <span dir="auto">{counts.format(mediumCount)} items</span>
      </span>
    </button>
  );
}
