import { useCallback, useEffect, useState } from 'react';
import { LinksStore } from '@/api/links';
import { trackMediaWithBeacon, useTrackMedia } from '@/api/query/media';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { FlagName } from '@/core/feature-flags';
import { FlagMgr } from '@/core/flags';
import { ImageUtils } from '@/core/images';
import { useAppLifecycle } from '@/core/react/useAppLifecycle';
import { InsightsRecorder } from './insights';
import type { VideoInsightsMetaData } from './PostVideo';

/**
 * Reports how a film of the platform is watched: players tell the recorder what happens, and `end` when the film
 * has ended. There is no recorder where nobody wants to know.
 */
export function useVideoInsights(flag: FlagName, film?: VideoInsightsMetaData) {
  const [recorder] = useState(() => (film && isWanted(flag, film) ? new InsightsRecorder(film) : undefined));
  const { mutate } = useTrackMedia();

  const send = useCallback(() => {
    const payload = recorder?.take();
    if (payload) mutate(payload);
  }, [recorder, mutate]);

  const leave = useCallback(() => {
    recorder?.leave();
    send();
  }, [recorder, send]);

  const end = useCallback(() => {
    recorder?.end();
    send();
  }, [recorder, send]);

  useAppLifecycle('pause', leave);
  useEffect(() => leave, [leave]);
  useEffect(() => {
    const onChange = () => {
      if (!document.hidden) return;
      recorder?.leave();
      const payload = recorder?.take();
      if (payload) trackMediaWithBeacon(payload);
    };
    // Before anyone sends it in a way that a closing page would break off.
    window.addEventListener('visibilitychange', onChange, true);
    return () => window.removeEventListener('visibilitychange', onChange, true);
  }, [recorder]);

  return { recorder, end };
}

function isWanted(flag: FlagName, { mediumUrl }: VideoInsightsMetaData): boolean {
  const isTracked = FlagMgr.has(flag) && LinksStore.hasAction(AuthMgr.getBranch(true), 'tracking');
  return isTracked && ImageUtils.mediaServerUrlRegex.test(mediumUrl);
}
