import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { ApiNetworkError, isNotFound } from '@/api/errors';
import { api } from '@/api/legacy/client';
import { useUser } from '@/api/query/users';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { defaultOnError } from '@/core/ui/forms';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { useOwnUser } from '../useOwnUser';
import type { BranchProfileField } from './fieldValues';
import { ProfileForm } from './ProfileForm';
import { trackProfileView } from './trackProfileView';
import { UserComments } from './UserComments';
import './profile.css';

interface ProfileProps {
  userId: string;
  onLoad: (user: User) => void;
  /** Called when there is something to save, and when there no longer is. */
  onEdit: (hasEntries: boolean) => void;
  openChat: (path: string) => void;
}

/** What the tenant's profiles tell of one person; the signed-in user can change it. */
export function Profile({ userId, onLoad, onEdit, openChat }: ProfileProps) {
  const texts = useTexts();
  const isMyself = userId === AuthMgr.getUserId();
  const [ownUser, refreshOwnUser] = useOwnUser();
  // It may have been changed on another device. What is typed meanwhile stays.
  useEffect(() => {
    if (isMyself) api.discover().then(refreshOwnUser, () => {});
  }, [isMyself, refreshOwnUser]);
  // What was seen before shows at once, and is asked for again.
  const other = useUser(isMyself ? null : userId, { staleTime: 0 });
  const user = isMyself ? ownUser : other.data;
  const { fields, query: fieldQuery } = useProfileFields();
  const { isError, error, refetch } = user ? fieldQuery : other;
  const isGone = !user && isNotFound(error);
  const hasSettled = Boolean(user) || isError;

  // biome-ignore lint/correctness/useExhaustiveDependencies: the page hears of each new record
  useEffect(() => {
    if (user) onLoad(user);
  }, [user]);
  useEffect(() => {
    // The connection's own notice shows already.
    if (isError && !isGone && !(error instanceof ApiNetworkError)) defaultOnError(error);
  }, [isError, isGone, error]);
  useEffect(() => {
    if (hasSettled) trackProfileView().catch(() => {});
  }, [hasSettled]);

  if (FlagMgr.has('USER_PROFILE_WIDGET')) return <user-profile-widget user-id={userId} />;
  if (isGone) return <FeedErrorDetail errorMessage={texts.get('profile.gone')} />;
  if (isError) {
    return <FeedErrorDetail errorMessage={texts.get('profile.error')} onReloadClick={() => refetch()} />;
  }
  if (!user || !fields) return <LoaderComponent />;
  return (
    <>
      <ProfileForm {...{ user, fields, isMyself, onEdit, openChat }} onSave={refreshOwnUser} />
      {user.status !== 'pending' && <UserComments user={user} isMyself={isMyself} />}
    </>
  );
}

/** How the tenant has defined the profiles. Some sessions know no more than the names of the fields. */
function useProfileFields() {
  const readFields = () => AuthMgr.getSortedBranchProfileFields() as BranchProfileField[];
  const known = readFields();
  const isComplete = Object.values(AuthMgr.getBranchProfileFields() ?? {})[0]?.visible !== undefined;
  const query = useQuery({
    queryKey: ['profileFields'],
    queryFn: async () => {
      await api.discover();
      return readFields();
    },
    enabled: !isComplete,
  });
  return { query, fields: isComplete ? known : query.data };
}

declare module 'react' {
  namespace JSX {
    interface IntrinsicElements {
      /** Defined by a script of the tenant. */
      'user-profile-widget': { 'user-id': string };
    }
  }
}
