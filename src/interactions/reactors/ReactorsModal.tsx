import { i18n } from '@/core/i18n';
import { ReactionParentType } from '../reactions';
import { ListModal } from './ListModal';
import { ReactorsList } from './ReactorsList';

/** Who has reacted to a post, over the page. */
export const ReactorsModal = ({ postId, onClose }: { postId: string; onClose: () => void }) => (
  <ListModal isShown onClose={onClose} title={i18n.get('reactions.list.title')}>
    <ReactorsList parentId={postId} parentType={ReactionParentType.POST} />
  </ListModal>
);
