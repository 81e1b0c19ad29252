import { useCallback, useEffect, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';

/**
 * The record of the signed-in user, as it stands in the session. Names and picture are followed; whoever saves
 * anything else calls the second function.
 */
export function useOwnUser(): [user: User | null, refresh: () => void] {
  const [user, setUser] = useState<User | null>(readUser);
  const refresh = useCallback(() => setUser(readUser()), []);
  useEffect(() => AuthMgr.on('userInfoChanged', refresh), [refresh]);
  return [user, refresh];
}

/** A copy: the session may change its own record. */
function readUser(): User | null {
  const user = AuthMgr.getUser();
  return user ? { ...user } : null;
}
