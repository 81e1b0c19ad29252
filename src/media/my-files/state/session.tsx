/*
 * Finds out who uses the library and gives that session to the components below. Two queries, for
 * the branch and for the user, feed sessionOf, and the content appears when both have answered and
 * a user is there. Until then an open library shows Opening, while an effect asks again and
 * reports through onUnavailable if the session cannot be had. Once there is a session, the content
 * stays mounted even while isOpen is false.
 */
import { useQuery } from '@tanstack/react-query';
import { createContext, type ReactNode, useEffect, useEffectEvent, useMemo } from 'react';
import { AppApiClient } from '@/api/typed/client';
import { defaultOnError } from '@/core/ui/forms';
import { Opening } from '../notices';
import { useRequiredContext } from './required';

/** Features of the library, as the branch record names them. */
export const MyFilesFlag = {
  FILE_MANAGER: 'file_manager',
  MALWARE_SCAN_ENFORCED: 'malware_scan_enforced',
  VIDEO_INSIGHTS: 'video_insights',
} as const;

interface SessionUser {
  id: string;
  branchID?: string;
  groupIDs?: string[];
  branch?: { config?: { enabledProducts?: string[] } };
}

export interface MyFilesSession {
  featureFlags: ReadonlySet<string>;
  user: SessionUser;
  rights: string[];
}

interface BranchRecord {
  config?: { flags?: string[] };
}

interface Discovery {
  user?: SessionUser | null;
  rights?: string[];
}

const AuthContext = createContext<MyFilesSession | undefined>(undefined);

export const useAuthContext = (): MyFilesSession =>
  useRequiredContext(
    AuthContext,
    'useAuthContext can only be used in a component nested inside a AuthContextProvider and the user needs to be logged in.',
  );

interface AuthContextProviderProps {
  isOpen: boolean;
  /** Nothing can be shown: without a user, or while the platform does not answer. */
  onUnavailable: () => void;
  children: ReactNode;
}

/** Shows its content once it is known who is there. What failed is asked for again with each opening. */
export function AuthContextProvider({ isOpen, onUnavailable, children }: AuthContextProviderProps) {
  const { data: branch, refetch: askForBranch } = useQuery({
    queryKey: ['branch'],
    queryFn: ({ signal }) => AppApiClient.branch.get<BranchRecord>(signal),
  });
  const { data: discovery, refetch: askForUser } = useQuery({
    queryKey: ['auth'],
    queryFn: ({ signal }) => AppApiClient.auth.discover<Discovery>(signal),
  });
  const session = useMemo(() => branch && discovery && sessionOf(branch, discovery), [branch, discovery]);

  const giveUp = useEffectEvent(onUnavailable);
  const isMissing = isOpen && !session;
  useEffect(() => {
    if (!isMissing) return;
    let isCurrent = true;
    // Joins a request that is already under way, such as the one a query starts on mounting,
    // rather than cancelling it for a new one.
    const running = { cancelRefetch: false };
    // A refetch resolves even when its request failed, with data undefined if there never was an
    // answer, so this one handler covers failures too.
    void Promise.all([askForBranch(running), askForUser(running)]).then(
      ([{ data: known }, { data: who }]) => {
        // After the cleanup, because the library closed or the session arrived, a late answer must
        // not report anything.
        if (!isCurrent || (known && who?.user)) return;
        // An answer without a user gives up with no error message; a missing answer shows one
        // first.
        if (!known || !who) defaultOnError({ type: 'unknown-error' });
        giveUp();
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [isMissing, askForBranch, askForUser]);

  if (!session) return isOpen && <Opening />;
  return <AuthContext value={session}>{children}</AuthContext>;
}

function sessionOf({ config }: BranchRecord, { user, rights = [] }: Discovery): MyFilesSession | undefined {
  // A branch without flags gives an empty set, so callers can ask for a flag without a check.
  return user ? { featureFlags: new Set(config?.flags), user, rights } : undefined;
}

/** A company that only writes e-mails does not see where its files are used. */
export function isEmailOnlyProduct({ user }: MyFilesSession): boolean {
  // EMAIL alone gives true; EMAIL with APP gives false, and so does an absent list.
  const products = user.branch?.config?.enabledProducts ?? [];
  return products.includes('EMAIL') && !products.includes('APP') && !products.includes('INTRANET');
}
