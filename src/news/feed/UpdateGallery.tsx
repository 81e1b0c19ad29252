import { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
import { GridGallery } from '../media/GridGallery';
import type { FeedPostModel } from '../model/FeedPostModel';

interface UpdateGalleryProps {
  post: FeedPostModel;
  onPlayVideo?: () => void;
}

/** The pictures, films and files of a short message. */
export function UpdateGallery({ post, onPlayVideo }: UpdateGalleryProps) {
  const media = post.mediaBox?.map((item) => (item.type === 'video' ? { ...item, postId: post.id } : item));
  return (
    <FullscreenPreviewWrapper>
      <GridGallery
        data={media}
        moreURL={post.getLink()}
        collapsible
        preventCollapse
        onPlayVideo={onPlayVideo}
      />
    </FullscreenPreviewWrapper>
  );
}
