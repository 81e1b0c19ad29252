/*
 * Brings up the parts of the app that the sections need, signing in as an editor if nobody is
 * signed in yet.
 */
import { api } from '@/api/legacy/client';
import { AuthMgr, initializeAuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { provideOnDemand } from '@/core/on-demand';
import { bridge } from '@/native/bridge';
import { onDemand } from '@/startup/on-demand';
import '@/startup/we-helpers';

/**
 * Holds the promise, not its outcome, so callers that arrive during the start share it.
 */
let session: Promise<void> | undefined;

/** For what asks the platform, which wants to know who asks; `?as=` and `?flags=` may say more. */
export function startSession(): Promise<void> {
  session ??= start();
  return session;
}

async function start(): Promise<void> {
  provideOnDemand(onDemand);
  await App.initialize();
  initializeAuthMgr();
  FocusMgr.setupGlobalListeners();
  await bridge.initializeRuntime();
  await api.discover();
  if (AuthMgr.hasUser()) return;
  await fetch(`/sandbox/sign-in${location.search || '?'}&as=editor`, { method: 'POST' });
  // Asked again because the sign-in has changed who the user is.
  await api.discover();
}
