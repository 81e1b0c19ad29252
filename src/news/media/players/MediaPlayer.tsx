/*
 * Plays a film in a native video element, which replaces the thumbnail once the viewer presses it
 * or autoPlay is set. The element's events feed the insights recorder, and the first play also
 * tells the parent through onPlay. When the film ends, onEnd runs first and the insights are
 * closed after it.
 */
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import styled from 'styled-components';
import { BlurredPoster } from '@/design/shared/video/BlurredPoster';
import { leaveFailedFilm } from '@/design/shared/video/leaveFailedFilm';
import { VideoThumbnail } from '@/design/shared/video/VideoThumbnail';
import type { PlayerProps } from '../PostVideo';
import { useVideoInsights } from '../useVideoInsights';
import { startFilm } from './startFilm';

/** The newer player: the browser's own, with the captions that a film brings along. */
export function MediaPlayer(props: PlayerProps) {
  const { url, thumbnailUrl, layout, autoPlay, onPlay, onEnd, insights, ref } = props;
  const [isPressed, setIsPressed] = useState(false);
  // A ref, because the change needs no rendering and the next play event must see it at once.
  const hasPlayed = useRef(false);
  const element = useRef<HTMLVideoElement>(null);
  const { recorder, end } = useVideoInsights('VIDEO_SUBTITLES', insights);
  // The element is looked up at the time of the call, so pausing before the film is started does
  // nothing.
  useImperativeHandle(ref, () => ({ pause: () => element.current?.pause() }), []);

  const isStarted = isPressed || autoPlay;

  // Must be an effect: the video element exists only after the rendering in which isStarted became
  // true.
  useEffect(() => {
    // The pressed button is gone: the keys go on to the film.
    if (isPressed) element.current?.focus();
    if (isStarted) void startFilm(element.current);
  }, [isPressed, isStarted]);

  if (!isStarted) {
    return (
      <VideoThumbnail
        thumbnailUrl={thumbnailUrl}
        small={layout === 'SMALL'}
        onPlayVideo={() => setIsPressed(true)}
      />
    );
  }
  return (
    <>
      <BlurredPoster url={thumbnailUrl} />
      <Film
        ref={element}
        className="corvantel-video-player"
        src={url}
        poster={thumbnailUrl}
        controls
        controlsList="nodownload"
        playsInline
        onPlay={() => {
          // Later play events end a pause; without this check each would report a new start.
          if (hasPlayed.current) return recorder?.play();
          hasPlayed.current = true;
          onPlay();
          recorder?.start();
        }}
        onError={() => isPressed && leaveFailedFilm(() => setIsPressed(false))}
        onPause={() => recorder?.pause()}
        onTimeUpdate={({ currentTarget: { currentTime, duration } }) => {
          // The duration goes first, as the recorder needs it to send anything.
          recorder?.setDuration(duration);
          // The report at the very end is left out, since reaching the end is an event of its own.
          if (currentTime < duration) recorder?.progress(currentTime);
        }}
        onSeeked={({ currentTarget }) => recorder?.seek(currentTarget.currentTime)}
        onRateChange={({ currentTarget }) => recorder?.setRate(currentTarget.playbackRate)}
        onEnded={() => void onEnd().then(end)}
      />
    </>
  );
}

/** Above the colours that fill the rest of its box. */
const Film = styled.video`
  position: absolute;
  inset: 0;
  width: 100%;
  height: 100%;
  object-fit: contain;
`;
