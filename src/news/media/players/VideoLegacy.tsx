/*
 * Hands a film to the shared `Video` component and passes its playback events on to the insights
 * recorder, if there is one. When the film ends, the caller's `onEnd` runs first, and `end` sends
 * the last report once that has resolved.
 */
import { useState } from 'react';
import { Video } from '@/design/shared/video/Video';
import type { PlayerProps } from '../PostVideo';
import { useVideoInsights } from '../useVideoInsights';

/** Milliseconds of the film between two reports. */
const PROGRESS_INTERVAL = 1000;

/** The older player, which knows the public video services, too. */
export function VideoLegacy(props: PlayerProps) {
  const { url, thumbnailUrl, layout, autoPlay, onPlay, onEnd, insights, ref } = props;
  const { recorder, end } = useVideoInsights('VIDEO_INSIGHTS', insights);
  // Kept as state because the interval below depends on it: at double speed, 1000 / 2 = 500 ms of
  // the clock cover 1000 ms of the film.
  const [rate, setRate] = useState(1);
  return (
    <Video
      ref={ref}
      url={url}
      thumbnailUrl={thumbnailUrl}
      small={layout === 'SMALL'}
      autoplay={autoPlay}
      customRenderFunc={(content) => content}
      onPlayVideo={onPlay}
      onEndVideo={() => void onEnd().then(end)}
      progressInterval={PROGRESS_INTERVAL / rate}
      onStart={() => recorder?.start()}
      onPlay={() => recorder?.play()}
      onPause={() => recorder?.pause()}
      onProgress={({ playedSeconds }) => recorder?.progress(playedSeconds)}
      onSeek={(seconds) => recorder?.seek(seconds)}
      onDuration={(duration) => recorder?.setDuration(duration)}
      onPlaybackRateChange={(newRate: number) => {
        setRate(newRate);
        recorder?.setRate(newRate);
      }}
    />
  );
}
