/*
 * Shows the collections as a grid of cards, or a single notice while there are none to show.
 * Pressing a card moves the shared view state to that collection. VirtualRows asks for a range of
 * items, and only that slice becomes cards. The rule for who may upload to a collection is
 * independent of the grid.
 */
import { CollectionIcon, EmptyState, LoadingSpinner } from '@/design/system';
import { type Collection, loadedEntries, useCollectionsQuery } from '../data/queries';
import { isFreshItem } from '../files/display';
import { VirtualRows } from '../files/VirtualRows';
import { Failure } from '../notices';
import { useFilterSearchSortContext } from '../state/filters';
import type { MyFilesSession } from '../state/session';
import type { ModalState } from '../state/viewState';
import { t } from '../texts';
import { CollectionCard } from './CollectionCard';

interface CollectionsGridViewProps {
  setModalState: ModalState['setModalState'];
  padding: number;
  lastOpeningDate: number;
}

const CARDS = { itemWidth: 245, rowHeight: 74, gap: 8 };

export function CollectionsGridView({ setModalState, padding, lastOpeningDate }: CollectionsGridViewProps) {
  // Has the same key as the query in MyFilesPanel, so both share one cached list and the refresh
  // button there renews this grid.
  const query = useCollectionsQuery();
  const { setSearch } = useFilterSearchSortContext();
  const collections = loadedEntries(query.data);
  // Decided by what has loaded, not by the query's status: after a failed refetch the cards
  // already there stay.
  if (collections.length === 0) return <CollectionsEmptyState {...query} />;

  const open = (collection: Collection) => {
    setModalState({ modalType: 'collection', selectedCollection: collection });
    // The search is shared by the lists of files and would otherwise narrow those of the
    // collection just opened.
    setSearch('');
  };
  return (
    <VirtualRows
      {...CARDS}
      itemCount={collections.length}
      padding={padding}
      query={query}
      label={t('tabs.all-collections')}
      renderRow={(start, end) =>
        collections.slice(start, end).map((collection) => (
          // biome-ignore lint/a11y/useSemanticElements: a tile
          // biome-ignore lint/a11y/useFocusableInteractive: the card inside is
          <div key={collection.id} role="gridcell" className="collection-cell">
            <CollectionCard
              collection={collection}
              isFresh={isFreshItem(collection.createdAt, lastOpeningDate)}
              onClick={() => open(collection)}
            />
          </div>
        ))
      }
    />
  );
}

interface CollectionsEmptyStateProps {
  data?: unknown;
  isError: boolean;
  refetch: () => unknown;
}

function CollectionsEmptyState({ data, isError, refetch }: CollectionsEmptyStateProps) {
  // Data comes first: a list that loaded empty still counts as empty when a later refetch fails.
  // The failure shows only without data.
  return (
    <div className="my-files-centre">
      {data ? (
        <EmptyState
          icon={<CollectionIcon />}
          iconSize="96px"
          title={t('collections.no-collections.title')}
          body={t('collections.no-collections.body')}
        />
      ) : isError ? (
        <Failure
          title={t('collections.no-collections.error.title')}
          body={t('collections.no-collections.error.body')}
          retry={refetch}
        />
      ) : (
        <LoadingSpinner a11yDescription={t('file-view.loading')} />
      )}
    </div>
  );
}

/** Who looks after a collection fills it: persons, groups, or everybody in the branch. */
export function canUploadToCollection(
  { adminIds }: Pick<Collection, 'adminIds'>,
  { rights, user }: MyFilesSession,
): boolean {
  const grounds = [user.id, user.branchID, ...(user.groupIDs ?? [])];
  // The admin right alone is enough; otherwise one shared id is. With adminIds ['g2'], a member of
  // g1 and g2 may upload; with an empty list nobody without the right may.
  return rights.includes('ACCESS_ADMIN_SETTINGS') || adminIds.some((id) => grounds.includes(id));
}
