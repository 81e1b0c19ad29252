/*
 * Shows the attachments of a post as a grid built by `galleryOf`, inside the wrapper for
 * full-screen preview.
 */
import { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
import { GridGallery } from '../media/GridGallery';
import { galleryOf } from '../media/galleryItems';
import type { FeedPostModel } from '../model/FeedPostModel';

interface UpdateGalleryProps {
  post: FeedPostModel;
  onPlayVideo?: () => void;
}

/** The pictures, films and files of a short message. */
export function UpdateGallery({ post, onPlayVideo }: UpdateGalleryProps) {
  // The grid's `moreURL` is the post's own link, called without tracking parameters, unlike the
  // links that `PostMedia` builds.
  return (
    <FullscreenPreviewWrapper>
      <GridGallery
        data={galleryOf(post)}
        moreURL={post.getLink()}
        collapsible
        preventCollapse
        onPlayVideo={onPlayVideo}
      />
    </FullscreenPreviewWrapper>
  );
}
