import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { AppApiClient } from '@/api/typed/client';
import { App } from '@/core/app';
import { getUser } from '../session/record';
import type { User } from '../session/types';
import {
  type Assertion,
  assertPasskey,
  type Challenge,
  type Registration,
  registerPasskey,
} from './webauthn';

export interface Passkey {
  id: string;
  device?: { browser?: string; device?: string; os?: string };
  lastUsed?: string;
  createdAt?: string;
}

const LIST = ['passkeys', 'list'];

export const usePasskeyList = () =>
  useQuery({ queryKey: LIST, queryFn: () => AppApiClient.passkeys.list<Passkey[]>() });

export const useCreateChallenge = () =>
  useMutation({
    mutationKey: ['passkeys', 'challenge'],
    mutationFn: () => AppApiClient.passkeys.challenge<Challenge>(),
  });

export const useValidatePasskey = () =>
  useMutation({
    mutationKey: ['passkeys', 'validate'],
    mutationFn: (assertion: Assertion) => AppApiClient.passkeys.validate(assertion),
  });

export function useCreatePasskey() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationKey: ['passkeys', 'create'],
    mutationFn: (registration: Registration) => AppApiClient.passkeys.create(registration),
    onSuccess: () => queryClient.invalidateQueries({ queryKey: LIST }),
  });
}

export function useDeletePasskey() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationKey: ['passkeys', 'delete'],
    mutationFn: (id: string) => AppApiClient.passkeys.delete(id),
    onSuccess: () => queryClient.invalidateQueries({ queryKey: LIST }),
  });
}

/** Makes a passkey on this device for the signed-in person. */
export function usePasskeyRegistration(): () => Promise<void> {
  const { mutateAsync: challenge } = useCreateChallenge();
  const { mutateAsync: create } = useCreatePasskey();
  return async () => {
    const registration = await registerPasskey(getUser() as User, await challenge());
    await create(registration);
  };
}

/** Signs in with a passkey of this device; the platform then knows the session, and the client starts anew. */
export function usePasskeySignin(): () => Promise<void> {
  const { mutateAsync: challenge } = useCreateChallenge();
  const { mutateAsync: validate } = useValidatePasskey();
  return async () => {
    const assertion = await assertPasskey(await challenge());
    await validate(assertion);
    App.reload();
  };
}
