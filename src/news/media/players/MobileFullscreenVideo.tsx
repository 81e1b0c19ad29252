import { useCallback, useEffect, useImperativeHandle, useRef, useState } from 'react';
import styled from 'styled-components';
import { leaveFailedFilm } from '@/design/shared/video/leaveFailedFilm';
import { VideoThumbnail } from '@/design/shared/video/VideoThumbnail';
import type { PlayerProps } from '../PostVideo';
import { useFullscreen } from '../useFullscreen';
import { startFilm } from './startFilm';

/** Phones show a film over the whole screen, as soon as it is pressed. */
export function MobileFullscreenVideo(props: PlayerProps) {
  const { url, thumbnailUrl, autoPlay, onPlay, onEnd, ref } = props;
  const [isShown, setIsShown] = useState(false);
  const [isReady, setIsReady] = useState(false);
  const element = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => ({ pause: () => element.current?.pause() }), []);

  // Not with the first rendering: a film that loads before its page is there would tell nobody.
  useEffect(() => setIsShown(autoPlay), [autoPlay]);
  useEffect(() => {
    if (isShown) void startFilm(element.current);
  }, [isShown]);

  const showPicture = useCallback(() => {
    setIsShown(false);
    setIsReady(false);
  }, []);
  const close = useCallback(() => {
    showPicture();
    void onEnd();
  }, [showPicture, onEnd]);
  useFullscreen(element, (isFullscreen) => !isFullscreen && close());
  useEffect(() => {
    const video = element.current;
    video?.addEventListener('webkitendfullscreen', close);
    return () => video?.removeEventListener('webkitendfullscreen', close);
  });

  return (
    <>
      <VideoThumbnail
        thumbnailUrl={thumbnailUrl}
        isLoading={isShown && !isReady}
        onPlayVideo={() => setIsShown(true)}
      />
      {isShown && (
        <Film
          ref={element}
          data-testid="mobile-video-element"
          src={url}
          poster={thumbnailUrl}
          loop
          controls
          $isReady={isReady}
          onError={() => (autoPlay ? showPicture() : leaveFailedFilm(showPicture))}
          onLoadedMetadata={({ currentTarget }) => {
            setIsReady(true);
            enterFullscreen(currentTarget);
            onPlay();
          }}
        >
          <track kind="captions" srcLang="en" default />
        </Film>
      )}
    </>
  );
}

interface VendorVideo extends HTMLVideoElement {
  webkitEnterFullscreen?(): void;
  webkitRequestFullscreen?(): void;
}

/** A device that refuses plays the film in the page. */
function enterFullscreen(video: VendorVideo): void {
  try {
    if (video.webkitEnterFullscreen) video.webkitEnterFullscreen();
    else if (video.requestFullscreen) video.requestFullscreen().catch(() => {});
    else video.webkitRequestFullscreen?.();
  } catch {
    // See above.
  }
}

/** Lets the picture show that the film is loading. */
const Film = styled.video<{ $isReady: boolean }>`
  position: absolute;
  inset: 0;
  width: 100%;
  height: 100%;
  background: #000;
  object-fit: contain;
  opacity: ${({ $isReady }) => ($isReady ? 1 : 0)};
`;
