import { Emitter } from '@/core/emitter';
import type { SessionEvents } from './types';

/** The session manager itself, before its operations are added: it announces every change of the session. */
export const sessionEvents = new Emitter<SessionEvents>();
