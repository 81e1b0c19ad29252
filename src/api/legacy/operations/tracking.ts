/*
 * Reports usage events, but only where the branch offers the `tracking` action and the app isn't
 * in simulation mode; otherwise the caller gets null without a request.
 */
import { App } from '@/core/app';
import { reach } from '@/core/registry';
import { LinksStore } from '../../links';
import { type ApiResult, call, resolvedWith } from '../call';

export const tracking = {
  /** Tells the platform what the user does, where the tenant has it tracked. */
  trackEvent(event: string, data?: object | null, path?: string | null): ApiResult {
    const isTracked = LinksStore.hasAction(reach('we.authMgr').getBranch(true), 'tracking');
    if (App.isInSimulationMode || !isTracked) return resolvedWith(null);
    // A path of its own is the whole address, so the method is empty; otherwise the event goes to
    // `tracking/event`.
    const [method, apiPath] = path ? ['', path] : ['event', 'tracking/'];
    // `event` comes last, so a field of that name in the data can't replace it.
    return call(method, { ...data, event }, { apiPath, contentType: 'application/json' });
  },
  trackFileUpload(type: string, count: number | null = null, purpose: string | null = null): void {
    tracking.trackEvent('fileupload', { count, type, purpose });
  },
};
