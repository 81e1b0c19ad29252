import { AuthMgr } from '@/auth/session/AuthMgr';
import { onDemand } from '@/core/react/onDemand';
import { usePageContext } from '@/navigation/pages/PageContext';
import { useInstallation } from '@/news/data/installations';
import { useNewsPageRights } from '@/news/data/posts';
import { ChannelModel } from '@/news/model/ChannelModel';
import { type HeaderPlacement, placeHeaderButtons } from './placeHeaderButtons';

/** Where a post can be written. */
export interface PostPlace {
  id: string;
  type: 'channel' | 'newspage';
}

/** Most people only read: they never load it. Its bar keeps its place open meanwhile. */
const CreatePostHeaderButton = onDemand<PostPlace>(
  async () => (await import('./CreatePostHeaderButton')).CreatePostHeaderButton,
  () => <span />,
);

/** The button with which people write in the channel or news page that they are reading. */
export function useCreatePostHeaderButtons(place: PostPlace): HeaderPlacement {
  const context = usePageContext();
  const mayCreate = useMayCreatePost(place);
  return placeHeaderButtons(mayCreate ? [<CreatePostHeaderButton key="create" {...place} />] : [], context);
}

/** Whether this person may write in a place. While nobody knows, they may not. */
export function useMayCreatePost({ id, type }: PostPlace): boolean {
  const isChannel = type === 'channel';
  const isOffered = AuthMgr.hasUser();
  const { data: channel } = useInstallation(id, isOffered && isChannel);
  const { data: rights } = useNewsPageRights(isOffered && !isChannel ? id : '');
  if (!isOffered) return false;
  if (isChannel) return channel !== undefined && new ChannelModel(channel).allowsContribution;
  return rights !== undefined && AuthMgr.hasRight('CONTRIBUTE', rights);
}
