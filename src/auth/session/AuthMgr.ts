/*
 * Gathers the functions of the session modules into one object and registers it under a fixed key.
 * `Object.assign` adds them to `sessionEvents` itself, so events and operations live on the same
 * object.
 */
import { register } from '@/core/registry';
import * as application from './apply';
import * as changes from './changes';
import { sessionEvents } from './events';
import * as installations from './installations';
import * as menu from './menu';
import * as nativeApp from './nativeApp';
import * as onboarding from './onboarding';
import * as plugins from './plugins';
import * as profileFields from './profileFields';
import * as record from './record';
import { createRequestId } from './requests';

export { AppInfoHeader, SessionRequestBuilder } from './requests';
export { initializeAuthMgr } from './start';
export { LOGOUT_REASON } from './types';

/**
 * The spreads copy the exports once, at load. If two modules export the same name, the later
 * spread wins without a warning.
 */
const operations = {
  ...record,
  ...profileFields,
  ...onboarding,
  ...nativeApp,
  ...plugins,
  ...installations,
  ...menu,
  ...changes,
  ...application,
  createRequestId,
};

export type AuthMgr = typeof sessionEvents & typeof operations;

/**
 * Gives the registry key its type, so looking it up yields `AuthMgr`.
 */
declare module '@/core/registry' {
  interface Registered {
    'we.authMgr': AuthMgr;
  }
}

/** The session of this page: who is signed in, at which branch, with which rights. Its events tell of changes. */
export const AuthMgr: AuthMgr = register('we.authMgr', Object.assign(sessionEvents, operations));
