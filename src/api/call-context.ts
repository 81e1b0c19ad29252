import { getGrowlAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { textsLoaded } from '@/core/i18n';
import { load } from '@/core/on-demand';
import type { ApiErrorRecord } from './errors';

/** The blocked call that a failure belongs to, as the error manager wants it described. */
export interface ApiCallContext {
  callParams?: { type?: string; apiPath?: string; apiMethodName?: string; sessionProcessing?: boolean };
  /** The query of a GET, the body of any other method. */
  callOpts?: unknown;
  /** Sends the same call again, on its own road and with its own body. Absent on the legacy road. */
  repeat?: () => Promise<unknown>;
}

/** Describes a failed request of one of the newer roads. `prefix` is the part of the path that all its calls share. */
export function describeCall(
  request: { method?: string; url: URL | string } | undefined,
  prefix: string,
  repeat?: () => Promise<unknown>,
): ApiCallContext {
  const url = request && new URL(request.url);
  return {
    callParams: {
      type: request?.method ?? 'GET',
      apiPath: prefix.replace(/^\//, ''),
      apiMethodName: url?.pathname.replace(prefix, '') ?? '',
    },
    callOpts: Object.fromEntries(url?.searchParams ?? []),
    repeat,
  };
}

/** An aborted call never settles: whoever aborted it no longer waits for it. */
export const isAbort = (error: unknown): boolean => (error as Error | null)?.name === 'AbortError';
export const neverSettled = (): Promise<never> => new Promise(() => {});

/**
 * The code that deals with failures is loaded on the first one. Without a connection it may not arrive: the
 * caller then gets its own failure.
 */
export async function loadErrorMgr() {
  try {
    const { errorMgr } = await load('errorMgr');
    // It asks people, which needs words.
    await textsLoaded();
    return errorMgr;
  } catch {
    return null;
  }
}

/** Native apps that show saved pages meanwhile say so on the pages themselves. */
export function showBadConnection(): void {
  if (App.isNative && FlagMgr.has('NATIVE_OFFLINE_MODE_PAGES')) return;
  getGrowlAdapter().show({ type: 'req-abort-bad-connection' } satisfies ApiErrorRecord);
}
