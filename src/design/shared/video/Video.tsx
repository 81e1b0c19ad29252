import { type ReactNode, type Ref, useEffect, useImperativeHandle, useState } from 'react';
import reactPlayer, { type ReactPlayerProps } from 'react-player';
import styled from 'styled-components';
import { colors } from '../theme/colors';
import { BlurredPoster } from './BlurredPoster';
import { needsDecoder, provideDecoder } from './decoders';
import { leaveFailedFilm } from './leaveFailedFilm';
import { VideoThumbnail } from './VideoThumbnail';

/** An older kind of package: what bundlers take for its default export holds the real one. */
const ReactPlayer = 'default' in reactPlayer ? (reactPlayer.default as typeof reactPlayer) : reactPlayer;

interface VideoHandle {
  pause(): void;
}

/** What the media player tells of the film. */
type PlayerProps = Partial<
  Pick<
    ReactPlayerProps,
    | 'onStart'
    | 'onPlay'
    | 'onPause'
    | 'onProgress'
    | 'onSeek'
    | 'onDuration'
    | 'onPlaybackRateChange'
    | 'progressInterval'
    | 'muted'
  >
>;

interface VideoProps extends PlayerProps {
  className?: string;
  url?: string;
  thumbnailUrl?: string;
  /** Starts at once, without sound. */
  autoplay?: boolean;
  /** Pixels; without them the box is as wide as its container, in 16:9. */
  width?: number;
  height?: number;
  small?: boolean;
  /** Stands for a film that cannot be played. */
  fallback?: ReactNode;
  /** The caller's own box around the film. */
  customRenderFunc?: (content: ReactNode) => ReactNode;
  onPlayVideo?: () => void;
  onEndVideo?: () => void;
  skipCanPlayCheck?: boolean;
  ref?: Ref<VideoHandle>;
}

/** A film from a file, a stream or a video service: its picture first, the player once it is started. */
export function Video({ customRenderFunc, className, width, height, ...film }: VideoProps) {
  const { url, thumbnailUrl, small, fallback, skipCanPlayCheck } = film;
  const render =
    customRenderFunc ??
    ((content) => (
      <StyledVideo className={className} $width={width} $height={height}>
        {content}
      </StyledVideo>
    ));
  if (url && (skipCanPlayCheck || canPlay(url))) return render(<VideoPlayer key={url} {...film} url={url} />);
  return fallback ?? render(<VideoThumbnail thumbnailUrl={thumbnailUrl} small={small} />);
}

/** The player would fetch code for these from a public server. */
const FOREIGN = /\.flv($|\?)|stream\.mux\.com\/(?!\w+\.m3u8)/i;

const canPlay = (url: string): boolean => !FOREIGN.test(url) && ReactPlayer.canPlay(url);

type VideoPlayerProps = Omit<VideoProps, 'customRenderFunc' | 'className' | 'width' | 'height'> & {
  url: string;
};

function VideoPlayer(props: VideoPlayerProps) {
  const { url, thumbnailUrl, autoplay = false, small, onPlayVideo, onEndVideo, ref, ...player } = props;
  const { fallback: _fallback, skipCanPlayCheck: _skipCanPlayCheck, ...settings } = player;
  const [started, setStarted] = useState<'automatically' | 'by hand' | undefined>(
    autoplay ? 'automatically' : undefined,
  );
  const isDecoded = needsDecoder(url);
  const [isPlayable, setIsPlayable] = useState(!isDecoded);
  useImperativeHandle(ref, () => ({ pause: () => setStarted(undefined) }), []);

  useEffect(() => {
    if (!started || isPlayable) return;
    provideDecoder(url).then(
      () => setIsPlayable(true),
      // Without a connection; the film can be started again.
      () => setStarted(undefined),
    );
  }, [started, isPlayable, url]);

  if (!started || !isPlayable) {
    const play = () => {
      onPlayVideo?.();
      setStarted('by hand');
    };
    const poster = { thumbnailUrl, small, isLoading: Boolean(started) };
    return <VideoThumbnail {...poster} onPlayVideo={play} />;
  }
  return (
    <>
      <BlurredPoster url={thumbnailUrl} />
      <Player
        data-testid="video-player"
        url={url}
        playing
        controls
        playsinline
        // Browsers let nothing else start by itself.
        muted={started === 'automatically'}
        width="100%"
        height="100%"
        config={{ file: { attributes: { controlsList: 'nodownload' }, forceDisableHls: !isDecoded } }}
        onEnded={() => {
          if (document.fullscreenElement) void document.exitFullscreen().catch(() => {});
          onEndVideo?.();
          setStarted(undefined);
        }}
        onError={(error: unknown, stream?: { fatal?: boolean }) => {
          if (!stream?.fatal && !(error instanceof Event)) return;
          if (started === 'by hand') leaveFailedFilm(() => setStarted(undefined));
          else setStarted(undefined);
        }}
        onReady={(player: FilmPlayer) => {
          // The pressed button is gone: the keys go on to the film.
          if (started === 'by hand' && document.activeElement === document.body) focusFilm(player);
        }}
        {...settings}
        onStart={() => {
          if (started === 'automatically') onPlayVideo?.();
          settings.onStart?.();
        }}
      />
    </>
  );
}

interface FilmPlayer {
  /** The element of a file; services have players of their own in frames. */
  getInternalPlayer(): unknown;
}

function focusFilm(player: FilmPlayer): void {
  const film = player.getInternalPlayer();
  if (film instanceof HTMLElement) film.focus();
}

const Player = styled(ReactPlayer)`
  position: absolute;
  inset: 0;
`;

const StyledVideo = styled.div<{ $width?: number; $height?: number }>`
  position: relative;
  overflow: hidden;
  width: ${({ $width }) => ($width ? `${$width}px` : 'auto')};
  background: ${colors.backgroundLevel3};
  ${({ $height }) => ($height ? `height: ${$height}px;` : 'aspect-ratio: 16 / 9;')}
`;
