/*
 * Connects the passkey endpoints with the device and the query cache. Creating and signing in
 * follow the same path: fetch a challenge, let the device answer it, send the answer back. A
 * failure at any step rejects, and the later steps do not run.
 */
import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import { AppApiClient } from '@/api/typed/client';
import { App } from '@/core/app';
import { getUser } from '../session/record';
import type { User } from '../session/types';
import { assertPasskey, type Challenge, registerPasskey } from './webauthn';

export interface Passkey {
  id: string;
  device?: { browser?: string; device?: string; os?: string };
  lastUsed?: string;
  createdAt?: string;
}

/**
 * Shared by the query and both invalidations; with a key that differs, the list would stay stale
 * after a change.
 */
const LIST = ['passkeys', 'list'];

export const usePasskeyList = () =>
  useQuery({ queryKey: LIST, queryFn: () => AppApiClient.passkeys.list<Passkey[]>() });

export function useDeletePasskey() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationKey: ['passkeys', 'delete'],
    mutationFn: (id: string) => AppApiClient.passkeys.delete(id),
    // The promise is returned on purpose: the mutation stays pending until the refetch has
    // settled.
    onSuccess: () => queryClient.invalidateQueries({ queryKey: LIST }),
  });
}

/** Makes a passkey on this device for the signed-in person. */
export async function createPasskey(): Promise<void> {
  const challenge = await AppApiClient.passkeys.challenge<Challenge>();
  await AppApiClient.passkeys.create(await registerPasskey(getUser() as User, challenge));
  // Goes through the shared client, since hooks cannot be used outside a component.
  await appQueryClient.invalidateQueries({ queryKey: LIST });
}

/** Signs in with a passkey of this device; the platform then knows the session, and the client starts anew. */
export async function signInWithPasskey(): Promise<void> {
  const challenge = await AppApiClient.passkeys.challenge<Challenge>();
  await AppApiClient.passkeys.validate(await assertPasskey(challenge));
  // Reached only once the platform has accepted the answer; a rejection leaves the page as it is.
  App.reload();
}
