import { useEffect, useState } from 'react';
import { bridge } from '@/native/bridge';
import type { PodcastStatus } from '@/native/plugins';

type PodcastEvent = 'podcastPlaybackStarted' | 'podcastPlaybackPaused' | 'podcastPlaybackUpdated';

/** What the native shell's player does now and says later. `events` is a constant of the caller. */
export function usePodcastStatus(events: readonly PodcastEvent[]): PodcastStatus | undefined {
  const [status, setStatus] = useState<PodcastStatus>();
  useEffect(() => {
    let isOver = false;
    const apply = (reported: PodcastStatus) => {
      if (!isOver) setStatus(reported);
    };
    const listeners = Promise.all(
      events.map((name) =>
        bridge.addListener(name, (reported) =>
          apply(name === 'podcastPlaybackPaused' ? { ...reported, state: 'paused' } : reported),
        ),
      ),
    );
    bridge.getPodcastStatus().then(apply, () => {});
    listeners.catch(() => {});
    return () => {
      isOver = true;
      // They may still be on their way.
      listeners.then(
        (handles) => {
          for (const handle of handles) void handle?.remove();
        },
        () => {},
      );
    };
  }, [events]);
  return status;
}
