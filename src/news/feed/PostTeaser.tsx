/*
 * Renders the teaser of a post, for its own page or for a feed. On the detail page it is plain
 * text in a heavier type; in a feed, updates go through `RichText`, other posts through
 * `PostText`, and a link to read more may follow. With `clickable`, the section itself also opens
 * the post.
 */
import { useContext } from 'react';
import styled from 'styled-components';
import { i18n } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { decodeHTML, sanitize } from '@/core/util/html';
import { cx } from '@/design/system';
import type { PostModel } from '../model/PostModel';
import { ChannelContentType } from '../model/records';
import { TrackingContext } from '../TrackingContext';
import { type LinkEvent, openAddress, PostLink } from './PostLink';
import { PostText } from './PostText';

/** Only updates are formatted in a feed. They can be read before the code for that has come. */
const RichText = onDemand(async () => (await import('../richtext/RichText')).RichText, PlainUpdate);

/**
 * Stands in for `RichText` with the same content. The markup is sanitized here, right before it is
 * inserted, and the class `rich-text` gives it the same margin rules as the formatted version.
 */
function PlainUpdate({ content }: { content: string }) {
  // biome-ignore lint/security/noDangerouslySetInnerHtml: sanitized
  return <StyledPlainUpdate className="rich-text" dangerouslySetInnerHTML={{ __html: sanitize(content) }} />;
}

interface PostTeaserProps {
  post: PostModel;
  /** The whole teaser opens the post. */
  clickable?: boolean;
  isDetail?: boolean;
}

export function PostTeaser({ post, clickable, isDetail }: PostTeaserProps) {
  const { utm_medium } = useContext(TrackingContext);
  const { teaser } = post;
  if (!teaser) return null;
  // One handler serves both mouse and keyboard, and `openAddress` gets the event to act on.
  // Without `clickable` it is `undefined`, so React attaches no listener. The link carries the
  // `utm_medium` of the surrounding context.
  const open = clickable ? (event: LinkEvent) => openAddress(event, post.getLink({ utm_medium })) : undefined;
  const attributes = { onClick: open, onKeyDown: open };
  // Returns early, so the detail page never shows the link to read more, whatever
  // `shouldRenderReadMore` says.
  if (isDetail) {
    return (
      <StyledDetailTeaser className={cx('news-detail-post-teaser', clickable && 'clickable')} {...attributes}>
        <PostText text={teaser} />
      </StyledDetailTeaser>
    );
  }
  // Compares the post's own model value, so the choice between the two renderers follows the
  // content type and not the look of the text.
  const isUpdate = post.contentType === ChannelContentType.Updates;
  return (
    <StyledTeaser className={cx('news-feed-post-teaser', clickable && 'clickable')} {...attributes}>
      {isUpdate ? <RichText content={teaser} skipPostprocessing /> : <PostText text={teaser} />}
      {post.shouldRenderReadMore && (
        <>
          {' '}
          <PostLink post={post} title={i18n.get('feed.read-more.about', decodeHTML(post.title))}>
            <span className="read-more branch-colored" dir="auto">
              {i18n.get('feed.read-more')}
            </span>
          </PostLink>
        </>
      )}
    </StyledTeaser>
  );
}

/** As high as the formatted text. */
const StyledPlainUpdate = styled.div`
  line-height: 1.5;

  & > * {
    margin-block: 1em 0;
  }
`;

const StyledDetailTeaser = styled.section.withConfig({ displayName: 'StyledDetailTeaser' })`
  margin-top: 15px;
  font-weight: 600;
  font-size: 17px;
  line-height: 150%;
`;

/**
 * `contain: paint` clips what a post paints and also makes this section the containing block for
 * its absolute and fixed children, so they cannot be placed against the window. It also keeps the
 * text in a block of its own beside the floating picture instead of flowing under it. With less
 * than `8em` left beside the float, the section moves below. The clip margin lets 4 pixels show
 * past the edge.
 */
const StyledTeaser = styled.section.withConfig({ displayName: 'StyledTeaser' })`
  /* Nor can one post of a feed cover the others. */
  contain: paint;
  overflow-clip-margin: 4px;
  margin-top: 10px;
  font-size: 15px;
  line-height: 160%;
  overflow-wrap: break-word;

  /* The picture beside the text has its own height. In narrow columns the text stands below it. */
  .news-feed-post-type-articles.small-media > & {
    min-width: 8em;
    min-height: 100px;

    .compact & {
      min-height: 80px;
    }
  }

  & .rich-text > :first-child {
    margin-top: 0;
  }

  & .rich-text > :last-child {
    margin-bottom: 0;
  }

  & p {
    text-align: var(--app-side);
    unicode-bidi: plaintext;
  }

  & p:empty {
    display: none;
  }

  & .read-more {
    font-style: italic;
    white-space: nowrap;
  }

  & .read-more::after {
    content: ' »';
  }

  .news-feed-post-type-updates > & .read-more {
    display: block;
  }
`;
