import { type MouseEvent, useMemo, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { actInPlace } from '@/core/ui/keepPlace';
import { uploadedPicture } from '@/core/ui/picture-elements';
import { LinkButtonComponent } from '@/design/shared/controls/LinkButtonComponent';
import { handlePageContentClick } from '@/navigation/pages/contentLinks';
import { FullscreenPreviewWrapper } from '@/news/media/FullscreenPreviewWrapper';
import { GridGallery } from '@/news/media/GridGallery';
import type { CommentModel } from './CommentModel';
import { STATUS_TEXTS } from './commentStatus';

interface CommentProps {
  comment: CommentModel;
}

/** Hundreds of thousands of lines or links in one comment would hold up the page: longer ones are drawn bit by bit. */
const SHOWN_AT_ONCE = 5_000;

export function CommentContent({ comment }: CommentProps) {
  const texts = useTexts();
  const [length, setLength] = useState(SHOWN_AT_ONCE);
  const showMore = () => setLength(length + SHOWN_AT_ONCE);
  const openLink = (event: MouseEvent) => {
    handlePageContentClick(event);
    // A page around the comment would open the link once more.
    if ((event.target as Element).closest('a')) event.stopPropagation();
  };
  return (
    <>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: links turn their keys into clicks */}
      <p
        key={length}
        className="comment-content"
        data-testid="comment-content"
        onClick={openLink}
        // biome-ignore lint/security/noDangerouslySetInnerHtml: sanitized by the model
        dangerouslySetInnerHTML={{ __html: comment.getContent(length) }}
        // After the text: browsers would look for its direction anew with each link and line that comes in.
        dir="auto"
      />
      {comment.text.length > length && (
        <LinkButtonComponent
          className="comment-more"
          text={texts.get('feed.load-more')}
          onAction={() => actInPlace(showMore)}
        />
      )}
    </>
  );
}

/** Without known sides a picture stands in a box of this ratio. */
const UNKNOWN_RATIO = 4 / 3;

export function CommentImage({ comment }: CommentProps) {
  const original = comment.image?.original;
  const pictures = useMemo(() => {
    if (!original) return [];
    const { url, width, height } = original;
    const aspectRatio = width && height ? width / height : UNKNOWN_RATIO;
    return [{ type: 'image' as const, filename: url, width, height, aspectRatio }];
  }, [original]);
  if (!uploadedPicture(original?.url)) return null;
  return (
    <div className="comment-image-container" data-testid="comment-image">
      <FullscreenPreviewWrapper>
        <GridGallery data={pictures} full />
      </FullscreenPreviewWrapper>
    </div>
  );
}

/** Stands in the place of a comment that moderators or its author have taken away. */
export function CommentPlaceholder({ comment, onReveal }: CommentProps & { onReveal: () => void }) {
  const texts = useTexts();
  const device = App.isMobile ? 'mobile' : 'desktop';
  return (
    <div className="comment-placeholder" data-testid="comment-placeholder">
      <CommentStatusLabel comment={comment} />
      {comment.hasContent && (
        <LinkButtonComponent
          text={texts.get(`comment.hidden.placeholder.show-button.${device}`)}
          onAction={onReveal}
        />
      )}
    </div>
  );
}

export function CommentStatusLabel({ comment }: CommentProps) {
  const texts = useTexts();
  const placeholder = STATUS_TEXTS[comment.status ?? '']?.placeholder;
  if (!placeholder) return null;
  const { isOwnComment, hasContent } = comment;
  return (
    <div className="comment-status-label" data-testid={placeholder.testId}>
      <strong>{texts.get(placeholder.title(isOwnComment ? 'author' : 'non-author', hasContent))}</strong>
      {hasContent && <span>{texts.get('comment.hidden.placeholder.body')}</span>}
    </div>
  );
}
