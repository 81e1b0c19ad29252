import { createContext } from 'react';
import type { AppApiClient } from '@/api/typed/client';
import { useRequiredContext } from './required';

/** The client that the host has handed in; every request of the library goes through it. */
export type MyFilesApiClient = typeof AppApiClient;

export const ApiClientContext = createContext<MyFilesApiClient | undefined>(undefined);

export const useApiClient = (): MyFilesApiClient =>
  useRequiredContext(
    ApiClientContext,
    'useApiClient can only be used in a component nested inside a ApiClientContextProvider',
  );
