/*
 * Decides how the main media of a post appears: as a player, a picture, an empty box or nothing.
 * `PostMedia` chooses from the post's `video` and `image` and from the layout. Pictures go to
 * `PostMediaImage`, while the player's code is imported on demand. When a film starts, analytics
 * is told first and then the caller's own handler.
 */
import { type Ref, useContext } from 'react';
import { i18n } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { AnalyticsMgr, type MediaRenderEnvironment, TrackingEvent } from '@/core/tracking';
import type { PostVideoHandle, PostVideoProps } from '../media/PostVideo';
import { PostVideoBox } from '../media/PostVideoBox';
import type { PostModel } from '../model/PostModel';
import { PostMediaLayout } from '../model/records';
import { TrackingContext } from '../TrackingContext';
import { BigStyledMedia, DetailStyledMedia, SmallStyledMedia } from './boxes';
import { PostMediaImage } from './PostMediaImage';

/**
 * `PostVideoBox` stands in until the player module has arrived. It gets the same layout as the
 * player, with the same default as `PostMedia`, so that the place is laid out for that layout from
 * the start.
 */
const PostVideo = onDemand<PostVideoProps>(
  async () => (await import('../media/PostVideo')).PostVideo,
  ({ styling = PostMediaLayout.SMALL }) => <PostVideoBox mediaLayout={styling} />,
);

interface PostMediaProps {
  post: PostModel;
  layout?: PostMediaLayout;
  /** The width in which the media are shown, when the caller knows it. */
  width?: number;
  renderEnvironment: MediaRenderEnvironment;
  autoPlay?: boolean;
  videoRef?: Ref<PostVideoHandle>;
  onPlayVideo?: () => void;
  onStopVideo?: () => void;
  /** Takes the whole box, whatever the shape of the picture, and also without one. */
  fills?: boolean;
}

/** The main picture or film of a post. */
export function PostMedia(props: PostMediaProps) {
  const { post, layout = PostMediaLayout.SMALL, width, fills, renderEnvironment } = props;
  const { utm_medium } = useContext(TrackingContext);
  const { video } = post;

  // This test comes first, so past it there is a film or an image.
  if (!video && !post.image) return fills ? <EmptyMedia layout={layout} /> : null;
  // A film in the MINIMAL layout ends here too: its row shows a still picture that links to the
  // post, and no player is loaded for it.
  if (!video || layout === PostMediaLayout.MINIMAL) {
    return <PostMediaImage {...{ post, layout, width, fills }} />;
  }
  return (
    <PostVideo
      ref={props.videoRef}
      video={video}
      styling={layout}
      autoPlay={props.autoPlay}
      renderEnvironment={renderEnvironment}
      pageUrl={post.getLink({ utm_medium })}
      videoInsightsMetaData={{
        contentId: post.id,
        locale: i18n.getLanguage().locale,
        mediumUrl: video.url ?? '',
      }}
      onPlayVideo={() => {
        trackPlay(post, renderEnvironment);
        props.onPlayVideo?.();
      }}
      onStopVideo={props.onStopVideo}
    />
  );
}

/**
 * Layouts other than these three, such as MINIMAL and NAKED, get nothing even when the caller
 * asked for `fills`.
 */
function EmptyMedia({ layout }: { layout: PostMediaLayout }) {
  const className = 'news-feed-post-media-dummy';
  if (layout === PostMediaLayout.DETAIL) return <DetailStyledMedia className={className} />;
  if (layout === PostMediaLayout.LARGE) return <BigStyledMedia className={className} />;
  if (layout === PostMediaLayout.SMALL) return <SmallStyledMedia className={className} />;
  return null;
}

function trackPlay({ id, channelId, data, video }: PostModel, renderContext: MediaRenderEnvironment): void {
  AnalyticsMgr.trackActivity(TrackingEvent.PrimaryVideoPlayed, {
    localizationId: i18n.getContentLocaleKey(data.contents),
    channelId,
    postId: id,
    renderContext,
    videoUrl: video?.url,
    videoTitle: video?.title,
    videoFormat: video?.format,
    videoDuration: video?.duration,
    videoPublicId: video?.publicId,
    videoSize: video?.size,
    videoThumbnailUrl: video?.thumbnail?.url,
  });
}
