import { AnalyticsMgr, type SimpleTrackingEvent } from '@/core/tracking';

/** Of the post, or of its draft. */
export type TrackAssistant = (name: SimpleTrackingEvent) => void;

export const trackerFor =
  (contentId?: string): TrackAssistant =>
  (name) =>
    AnalyticsMgr.trackSimpleEvent({ name, scope: 'Quillmate', contentType: 'post', contentId });
