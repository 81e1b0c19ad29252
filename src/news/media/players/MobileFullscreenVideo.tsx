import { useCallback, useEffect, useImperativeHandle, useRef, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { LoadingSpinner } from '@/design/system';
import type { PlayerProps } from '../PostVideo';
import { useFullscreen } from '../useFullscreen';

/** Phones show a film over the whole screen, as soon as it is pressed. */
export function MobileFullscreenVideo(props: PlayerProps) {
  const { url, thumbnailUrl, autoPlay, onPlay, onEnd, ref } = props;
  const [isShown, setIsShown] = useState(autoPlay);
  const [isReady, setIsReady] = useState(false);
  const element = useRef<HTMLVideoElement>(null);
  const texts = useTexts();
  // The device's own player is left by hand.
  useImperativeHandle(ref, () => ({ pause: () => {} }), []);

  const close = useCallback(() => {
    setIsShown(false);
    setIsReady(false);
    void onEnd();
  }, [onEnd]);
  useFullscreen(element, (isFullscreen) => !isFullscreen && close());
  useEffect(() => {
    const video = element.current;
    video?.addEventListener('webkitendfullscreen', close);
    return () => video?.removeEventListener('webkitendfullscreen', close);
  });

  const isLoading = isShown && !isReady;
  return (
    <>
      <PosterButton
        type="button"
        aria-label={texts.get('video.play')}
        style={{ backgroundImage: thumbnailUrl && `url(${JSON.stringify(thumbnailUrl)})` }}
        onClick={() => setIsShown(true)}
      >
        {isLoading ? (
          <LoadingSpinner a11yDescription={texts.get('video.loading.a11y')} />
        ) : (
          <IconGlyph name="play" />
        )}
      </PosterButton>
      {isShown && (
        <Film
          ref={element}
          data-testid="mobile-video-element"
          src={url}
          poster={thumbnailUrl}
          loop
          autoPlay
          controls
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

const PosterButton = styled.button`
  position: absolute;
  inset: 0;
  display: flex;
  align-items: center;
  justify-content: center;
  width: 100%;
  padding: 0;
  border: 0;
  background: center / cover no-repeat;
  color: ${colors.textLight};
  font-size: 55px;
  filter: none;

  .we-icon {
    filter: drop-shadow(0 1px 6px rgb(0 0 0 / 50%));
  }
`;

const Film = styled.video`
  width: 100%;
  height: 100%;
  background: #000;
  object-fit: contain;
`;
