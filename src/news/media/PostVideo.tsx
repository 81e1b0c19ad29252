import { type ComponentType, type Ref, useCallback, useEffect, useImperativeHandle, useRef } from 'react';
import { appQueryClient } from '@/api/query/client';
import { mediaMetadataQuery } from '@/api/query/media';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { onDemand } from '@/core/react/onDemand';
import { AnalyticsMgr, MediaRenderEnvironment, TrackingEvent } from '@/core/tracking';
import { sanitizeURL } from '@/core/ui/links';
import { mediaAddress } from '@/core/ui/picture-elements';
import { useLatest } from '@/design/shared/hooks';
import { needsDecoder } from '@/design/shared/video/decoders';
import { VideoThumbnail } from '@/design/shared/video/VideoThumbnail';
import { isMs365Url } from '@/media/ms365/Ms365VideoService';
import type { VideoValue } from '@/media/values';
import { bridge } from '@/native/bridge';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { PostMediaLayout } from '../model/records';
import { PostVideoBox } from './PostVideoBox';
import { isEmbeddedVideoHost, isVideoServiceUrl } from './videoHosts';

export interface PostVideoHandle {
  pause(): void;
}

export interface VideoInsightsMetaData {
  /** The post or page that shows the film. */
  contentId?: string;
  locale: string;
  mediumUrl: string;
}

export interface PostVideoProps {
  video?: VideoValue | null;
  styling?: PostMediaLayout;
  autoPlay?: boolean;
  onPlayVideo?: () => void;
  onStopVideo?: () => void;
  videoInsightsMetaData?: VideoInsightsMetaData;
  renderEnvironment?: MediaRenderEnvironment;
  /** The post's address, for films that only play there. */
  pageUrl?: string;
  ref?: Ref<PostVideoHandle>;
}

/** What every player gets. It stands in a box of its own. */
export interface PlayerProps {
  url: string;
  thumbnailUrl?: string;
  layout: PostMediaLayout;
  autoPlay: boolean;
  onPlay: () => void;
  onEnd: () => Promise<void>;
  insights?: VideoInsightsMetaData;
  ref: Ref<PostVideoHandle>;
}

/** Stands for a player whose code is on its way. */
const Poster = ({ thumbnailUrl, layout }: PlayerProps) => (
  <VideoThumbnail thumbnailUrl={thumbnailUrl} small={layout === 'SMALL'} />
);

const Iframely = onDemand(async () => (await import('./players/Iframely')).Iframely, Poster);
const M365Video = onDemand(async () => (await import('./players/M365Video')).M365Video, Poster);
const M365Preview = onDemand(async () => (await import('./players/M365Video')).M365Preview, Poster);
const MediaPlayer = onDemand(async () => (await import('./players/MediaPlayer')).MediaPlayer, Poster);
const MobileFullscreenVideo = onDemand(
  async () => (await import('./players/MobileFullscreenVideo')).MobileFullscreenVideo,
  Poster,
);
const VideoLegacy = onDemand(async () => (await import('./players/VideoLegacy')).VideoLegacy, Poster);

/** The film of a post or page, in the player that fits where it comes from. */
export function PostVideo({ video, ...props }: PostVideoProps) {
  const url = mediaAddress(video?.url);
  return video && url ? <PlacedVideo key={url} {...props} video={video} url={url} /> : null;
}

type PlacedVideoProps = PostVideoProps & { video: VideoValue; url: string };

function PlacedVideo({ video, url, styling = PostMediaLayout.SMALL, ...props }: PlacedVideoProps) {
  const { autoPlay = false, renderEnvironment, pageUrl, videoInsightsMetaData, ref } = props;
  const box = useRef<HTMLDivElement>(null);
  const player = useRef<PostVideoHandle>(null);
  const callbacks = useLatest(props);

  const pause = useCallback(() => {
    callbacks.current.onStopVideo?.();
    player.current?.pause();
  }, [callbacks]);
  useImperativeHandle(ref, () => ({ pause }), [pause]);
  useEffect(
    () =>
      NavigationMgr.on('onOverlayOpened', () => {
        // On phones the post's own page is such an overlay.
        if (!NavigationMgr.getPage()?.widget?.contains(box.current)) pause();
      }),
    [pause],
  );

  const thumbnail = mediaAddress(video.thumbnail?.url);
  const thumbnailUrl = thumbnail && sanitizeURL(thumbnail);
  // Such a film can only be watched on the page of its post.
  const opensPost = isMs365Url(url) && renderEnvironment !== MediaRenderEnvironment.IN_POST && pageUrl;
  const choice: Choice = opensPost ? { Player: M365Preview } : choosePlayer(url);
  const { Player, className, isPortrait, tracksClicks = true } = choice;
  return (
    <PostVideoBox
      ref={box}
      className={className}
      mediaLayout={styling}
      aspectRatio={isPortrait ? portraitRatio(video) : undefined}
    >
      <Player
        ref={player}
        url={sanitizeURL(url)}
        thumbnailUrl={thumbnailUrl}
        layout={styling}
        autoPlay={autoPlay}
        insights={videoInsightsMetaData}
        onPlay={() => {
          if (opensPost) return NavigationMgr.goTo(opensPost);
          callbacks.current.onPlayVideo?.();
          if (tracksClicks) void trackClick(url, video.title);
        }}
        onEnd={async () => {
          await bridge.forcePortrait();
          callbacks.current.onStopVideo?.();
        }}
      />
    </PostVideoBox>
  );
}

interface Choice {
  Player: ComponentType<PlayerProps>;
  className?: string;
  /** The box takes the shape of the film. */
  isPortrait?: boolean;
  tracksClicks?: boolean;
}

function choosePlayer(url: string): Choice {
  const legacy = { Player: VideoLegacy, className: 'legacy-video-player' };
  if (isMs365Url(url)) return { Player: M365Video, tracksClicks: false };
  // Only the older player knows the pages of public services, and streams that the browser cannot play.
  if (isVideoServiceUrl(url) || needsDecoder(url)) return legacy;
  if (isEmbeddedVideoHost(url)) {
    return FlagMgr.has('EXTENDED_VIDEO_EMBEDDING') ? { Player: Iframely, tracksClicks: false } : legacy;
  }
  if (App.isMobile && FlagMgr.has('NEWS_POST_PORTRAIT_VIDEO_DISPLAY')) {
    return { Player: MobileFullscreenVideo, isPortrait: true };
  }
  return FlagMgr.has('VIDEO_SUBTITLES') ? { Player: MediaPlayer } : legacy;
}

/** Height over width, neither flatter than a cinema film nor higher than a phone shows at once. */
function portraitRatio({ width, height }: VideoValue): number | undefined {
  return width && height ? Math.min(1.2, Math.max(0.5625, height / width)) : undefined;
}

/** Content pages count what is clicked on them. */
async function trackClick(url: string, title?: string): Promise<void> {
  const page = NavigationMgr.getPage();
  if (page?.id !== 'staticPage') return;
  const metadata = await appQueryClient.fetchQuery(mediaMetadataQuery(url)).catch(() => undefined);
  AnalyticsMgr.trackActivity(TrackingEvent.PageClick, {
    path: page.url,
    targetType: 'video',
    targetTitle: metadata?.fileName || title,
    targetURL: url,
  });
}
