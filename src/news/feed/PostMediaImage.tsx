/*
 * Renders the picture of a post with its alternative text and the box that suits the layout.
 * `getPostImage` works out the addresses and sizes once, and the resulting `PostImage` is handed
 * down to the parts below. In the DETAIL layout the picture gets a caption and, behind a flag, a
 * button that opens the preview gallery; in the other layouts it is wrapped in a link to the post.
 * A film in the MINIMAL layout also gets a play mark, and its link asks for autoplay.
 */
import type { ReactNode } from 'react';
import styled from 'styled-components';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { cssUrl } from '@/core/ui/picture-elements';
import { decodeHTML, textToMarkup } from '@/core/util/html';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import type { PostModel } from '../model/PostModel';
import { PostMediaLayout } from '../model/records';
import {
  BigStyledMedia,
  DetailStyledMedia,
  MinimalStyledMedia,
  NakedStyledMedia,
  PreviewButton,
  SmallStyledMedia,
} from './boxes';
import { PostLink } from './PostLink';
import { PostText } from './PostText';
import { getPostImage, type PostImage } from './postImage';

interface PostMediaImageProps {
  post: PostModel;
  layout: PostMediaLayout;
  width?: number;
  fills?: boolean;
}

/** A post's main picture: in feeds a link to the post, on its own page with the caption. */
export function PostMediaImage({ post, layout, width, fills }: PostMediaImageProps) {
  // The layout, the width and `fills` all go into the choice of image, so a post may yield none
  // here; then no link or box is left behind.
  const image = getPostImage(post, { layout, width, fills });
  if (!image) return null;
  // `||` also skips empty strings, so a post with an empty alternative text and no caption is
  // named by its title. Decoding is needed because React escapes attributes: `&amp;` would
  // otherwise be read out literally.
  const alt = decodeHTML(post.primaryMediaAltText || post.imageCaption || post.title);
  const picture = <Picture image={image} alt={alt} />;
  if (layout === PostMediaLayout.DETAIL)
    return <DetailImage {...{ post, image, alt }}>{picture}</DetailImage>;
  // `PostMedia` sends a post with a film here only for MINIMAL or when the layout makes no
  // difference, so this pair of conditions marks the thumbnail of a film.
  const opensFilm = layout === PostMediaLayout.MINIMAL && Boolean(post.video);
  return (
    // Not every browser takes the name of a link from the figure inside it.
    <PostLink
      post={post}
      queryParams={opensFilm ? { autoplay: 'true' } : undefined}
      title={opensFilm ? `${i18n.get('feed.minimal-post.video-thumbnail')}: ${alt}` : alt}
    >
      <FeedImageBox layout={layout} image={image} isLayered={opensFilm}>
        {picture}
        {opensFilm && <PlayMark />}
      </FeedImageBox>
    </PostLink>
  );
}

/**
 * The `data-preview-*` attributes carry the larger picture's address and size in the DOM, apart
 * from what is displayed.
 */
function Picture({ image: { shown, denseUrl, preview }, alt }: { image: PostImage; alt: string }) {
  // Width and height are written only for addresses that `ImageUtils` can transform. For others
  // the attributes are left out, and the styles of the box alone size the picture.
  const hasSize = ImageUtils.imgIsTransformable(shown.url);
  return (
    <img
      // Chromium keeps pictures with a srcset, and through them each feed that was left.
      src={devicePixelRatio > 1 ? denseUrl : shown.url}
      width={hasSize ? shown.width : undefined}
      height={hasSize ? shown.height : undefined}
      alt={alt}
      data-preview-src={preview.url}
      data-preview-width={preview.width}
      data-preview-height={preview.height}
      decoding="async"
      loading="lazy"
    />
  );
}

interface FeedImageBoxProps {
  layout: PostMediaLayout;
  image: PostImage;
  /** Something lies over the picture. */
  isLayered?: boolean;
  children: ReactNode;
}

function FeedImageBox({ layout, image, isLayered, children }: FeedImageBoxProps) {
  const className = 'news-feed-post-image';
  const { width, height } = image.shown;
  // The play mark and the blurred ground are positioned absolutely and need this box as their
  // anchor. The stylesheet makes feed pictures `static`, so the inline value has to override it;
  // `undefined` leaves the box static.
  const position = isLayered || image.blurryUrl ? 'relative' : undefined;
  switch (layout) {
    case PostMediaLayout.LARGE:
      return (
        <BigStyledMedia className={className} style={{ position }} $aspectRatio={image.ratio}>
          <BlurryGround url={image.blurryUrl} />
          {children}
        </BigStyledMedia>
      );
    // The inline size comes from the image, but the styled box still caps it at 140 by 79 pixels.
    // No blurred ground is drawn here.
    case PostMediaLayout.MINIMAL:
      return (
        <MinimalStyledMedia
          className={className}
          style={{ width, height, position }}
          data-testid="minimal-post-image-wrapper"
        >
          {children}
        </MinimalStyledMedia>
      );
    case PostMediaLayout.NAKED:
      return (
        <NakedStyledMedia className={className} data-testid="naked-styled-news-image">
          {children}
        </NakedStyledMedia>
      );
    // SMALL and any layout without a case of its own end here.
    default:
      return (
        <SmallStyledMedia className={className} style={{ width, height }}>
          {children}
        </SmallStyledMedia>
      );
  }
}

/**
 * The glyph has no text, so the span takes the role of an image and carries the label.
 */
function PlayMark() {
  const label = i18n.get('feed.minimal-post.video-thumbnail');
  return (
    <StyledPlayMark role="img" aria-label={label} data-testid="playbutton">
      <IconGlyph name="play" />
    </StyledPlayMark>
  );
}

interface DetailImageProps {
  post: PostModel;
  image: PostImage;
  alt: string;
  children: ReactNode;
}

/**
 * With the flag set, the box sits inside a button, which makes the preview reachable by keyboard,
 * and the wrapper is a `div`. Without it the wrapper is a `figure` and the box stands in it
 * directly. The caption stays outside the button in both cases, so a click on it does not call
 * `showPreview`.
 */
function DetailImage({ post, image, alt, children }: DetailImageProps) {
  const box = (
    <DetailStyledMedia as="div" className="news-detail-post-image" $aspectRatio={image.ratio}>
      <BlurryGround url={image.blurryUrl} />
      {children}
    </DetailStyledMedia>
  );
  const hasButton = FlagMgr.has('CAD_A11Y_IMPROVEMENTS');
  return (
    <ImageWrapper
      as={hasButton ? 'div' : 'figure'}
      className="news-detail-post-image-wrapper with-preview"
      data-testid="news-detail-post-image-wrapper"
    >
      {hasButton ? (
        <PreviewButton
          type="button"
          aria-label={i18n.get('post.meta.header.image.label')}
          onClick={(event) => {
            // The preview wrapper around the post would open a gallery of its own.
            event.stopPropagation();
            showPreview(image.preview, alt);
          }}
        >
          {box}
        </PreviewButton>
      ) : (
        box
      )}
      {post.imageCaption && (
        <StyledImageCaption className="news-feed-post-image-caption">
          <PostText text={post.imageCaption} />
        </StyledImageCaption>
      )}
    </ImageWrapper>
  );
}

/**
 * The gallery's code is fetched on the first click. `alt` is already decoded plain text, so it is
 * turned back into markup for the title, while the gallery's own `alt` stays plain. `show` gets
 * the address of the one entry in the list.
 */
async function showPreview({ url, width, height }: PostImage['preview'], alt: string): Promise<void> {
  const { ImagePreviewGallery } = await import('../media/ImagePreviewGallery');
  const title = textToMarkup(alt);
  void new ImagePreviewGallery([{ src: url, w: width, h: height, title, alt }]).show(url);
}

/**
 * Must be placed directly before the picture: the styles lift the picture above the ground with
 * the selector `.blurry + img`.
 */
function BlurryGround({ url }: { url?: string }) {
  return url ? <div className="blurry" style={{ backgroundImage: cssUrl(url) }} /> : null;
}

const ImageWrapper = styled.figure`
  margin: 0;
`;

const StyledPlayMark = styled.span`
  position: absolute;
  inset: 0;
  display: flex;
  align-items: center;
  justify-content: center;
  color: ${colors.textLight};
  font-size: 40px;
  filter: drop-shadow(0 1px 4px rgb(0 0 0 / 50%));
`;

const StyledImageCaption = styled.figcaption.withConfig({ displayName: 'StyledImageCaption' })`
  margin-top: 8px;
  color: ${colors.textGreyBase};
  font-size: 13px;
  line-height: 150%;
`;
