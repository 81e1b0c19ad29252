/*
 * Shows how often the main video of a post was started, in the feed and in total, next to a small
 * still. PrimaryVideoClicks first asks hasPrimaryVideo; without such a video it neither loads nor
 * renders anything. PostThumbnail picks the picture and addressFor asks for it in a fitting size.
 */
import { useTexts } from '@/core/adapters';
import { ImageUtils, type SizedImage } from '@/core/images';
import { cssUrl } from '@/core/ui/picture-elements';
import { decodeHTML } from '@/core/util/html';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { PostModel } from '@/news/model/PostModel';
import type { PostRecord } from '@/news/model/records';
import { hasPrimaryVideo, videoClicks } from './figures';
import { useVideoClicks } from './queries';
import { FigureLine, StatisticsSection } from './StatisticsSection';

/** How often the film of a post was started. */
export function PrimaryVideoClicks({ post }: { post: PostRecord }) {
  const texts = useTexts();
  const hasVideo = hasPrimaryVideo(post);
  // Hooks cannot be skipped, so a post without a video switches the query off through the second
  // argument, and the return comes afterwards.
  const views = useVideoClicks(post.id, hasVideo);
  if (!hasVideo) return null;
  // Copes with a missing reply by returning zeros. The feed figure adds feed items and slides,
  // while the total is an entry of its own: 2 in items, 3 in slides and a total of 9 give 5 and 9.
  const { newsFeedPlus, total } = videoClicks(views.data);
  return (
    <StatisticsSection queries={[views]} isQuiet data-testid="post-statistics-primary-video-clicks">
      <PostThumbnail post={new PostModel(post)} />
      <div className="post-statistics-lines">
        <FigureLine
          label={texts.get('editor.toolbar.post-statistics.video-clicks.feed')}
          figure={newsFeedPlus}
          data-testid="post-statistics-primary-video-clicks-newsfeedplus"
          data-video-clicks-from-feed-value={newsFeedPlus}
        />
        <FigureLine
          label={texts.get('editor.toolbar.post-statistics.video-clicks.total')}
          figure={total}
          data-testid="post-statistics-primary-video-clicks-total"
          data-video-clicks-total-value={total}
        />
      </div>
    </StatisticsSection>
  );
}

/**
 * Both the box on the page and the picture that is requested take their measures from here.
 */
const SIZE = ImageUtils.getDimensionsFor(50, 25 / 19);

/** The film's still, or the picture that stands for it in the reader's language. */
function PostThumbnail({ post }: { post: PostModel }) {
  const { video, image } = post;
  // A video without a still does not fall back to the image of the post. Without a video the
  // cropped picture goes before the plain thumbnail.
  const source: Partial<SizedImage> | null | undefined = video
    ? video.thumbnail
    : (image?.crop ?? image?.thumb);
  // Only the picture is dropped then; the figures beside it remain.
  if (!source?.url) return null;
  return (
    <span
      role="img"
      aria-label={decodeHTML(post.imageCaption || post.title)}
      className="post-statistics-thumbnail"
      data-testid="PostThumbnail"
      style={{ ...SIZE, backgroundImage: cssUrl(addressFor(source, Boolean(video))) }}
    >
      {video && <IconGlyph name="play" style={{ fontSize: Math.ceil(0.6 * SIZE.height) }} />}
    </span>
  );
}

/** Pictures that leave room in the box are padded with their own colours. */
function addressFor({ url = '', width, height }: Partial<SizedImage>, isVideo: boolean): string {
  // An address that cannot carry resizing options is used as it is.
  if (!ImageUtils.imgIsTransformable(url)) return url;
  const isPadded =
    !isVideo && width && height && ImageUtils.shouldUseBlurPad({ url, width, height }, SIZE, true);
  // Stills of videos are limited by width alone and never padded. A picture whose width or height
  // is unknown cannot be checked for padding and is merely limited to the box.
  return ImageUtils.resizeImage(url, {
    width: SIZE.width,
    height: isVideo ? undefined : SIZE.height,
    cMode: isPadded ? 'blurpad' : 'limit',
  });
}
