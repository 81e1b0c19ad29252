/*
 * Shows the people behind a like or a confirmation in one of two frames around the same `Likers`.
 * `show` picks the frame: the page object's own way of opening, which ends in `render`, or a
 * dialog over the page. `kindOf` reads the kind from the navigation data, and the texts as well as
 * the query follow from it.
 */
import { i18n } from '@/core/i18n';
import { useCloseOnNavigate } from '@/core/react/useOnNavigate';
import LoaderComponent from '@/design/legacy/LoaderComponent';
import { renderOver } from '@/design/shared/renderOver';
import { PageObject } from '@/frame/PageObject';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import type { NavigationData } from '@/navigation/types';
import { ListModal } from './ListModal';
import { ReactorRows, Scroller } from './ReactorRows';
import { type ReactorKind, useReactors } from './useReactors';

/** Who likes a post or a comment, or has confirmed a post: over the page on the desktop, a page on phones. */
export class UserList extends PageObject {
  constructor() {
    super('userList');
  }

  get title(): string {
    return i18n.get(`userList.${kindOf(this.data)}.title`);
  }

  /** `postID` names the post or the comment. */
  override async show(data: NavigationData = {}): Promise<void> {
    if (this.opensAsOverlay(data)) {
      await super.show(data);
      return;
    }
    // The dialog gets `data` directly, as this branch does not go through `super.show`. Nothing is
    // awaited, so the promise does not wait for the dialog to close.
    renderOver((end) => <LikersDialog data={data} onClose={end} />);
  }

  render() {
    return <Likers {...this.data} />;
  }
}

/**
 * Data without a type means likes. The cast checks nothing at run time.
 */
const kindOf = ({ type }: NavigationData) => (type ?? 'likes') as ReactorKind;

function LikersDialog({ data, onClose }: { data: NavigationData; onClose: () => void }) {
  useCloseOnNavigate(onClose);
  return (
    <ListModal isShown onClose={onClose} title={i18n.get(`userList.${kindOf(data)}.dialog.title`)}>
      <Scroller>
        <Likers {...data} />
      </Scroller>
    </ListModal>
  );
}

function Likers(data: NavigationData) {
  const kind = kindOf(data);
  const query = useReactors(data.postID ?? '', kind);
  // True only if the first load failed. When a later page fails, the people already there stay.
  if (query.isLoadingError) {
    return (
      <FeedErrorDetail errorMessage={i18n.get(`userList.${kind}.error`)} onReloadClick={query.refetch} />
    );
  }
  return query.data ? <ReactorRows query={query} /> : <LoaderComponent asRelative />;
}
