/*
 * Draws one post of a feed in one of two forms: posts with the content type "updates" as a short
 * message, all others as an article with its picture beside the texts. NewsCard picks the form and
 * draws the outer box; the flags then decide which parts of the post appear. Both forms share
 * PostImage and the small pieces from parts, several of which return null by themselves when they
 * have nothing to show.
 */
import { Avatar, cx } from '@/design/system';
import type { NewsItem } from '../items';
import type { NewsDesign } from '../settings';
import { type NewsFlags, useRenderingContext } from './context';
import { NewsImage } from './NewsImage';
import { NewsAuthor, NewsBadges, NewsInteractionCounters, NewsMetaLine, shownAuthor } from './parts';

interface NewsCardProps extends Pick<NewsDesign, 'feedAppearance' | 'direction'> {
  /**
   * The fields of the post are read as they are; nothing here changes or loads them.
   */
  item: NewsItem;
  /**
   * NewsFeedList hands over its whole design here, which carries these flags among its other
   * settings.
   */
  flags: NewsFlags;
}

/** One post of a feed. */
export function NewsCard({ item, flags, feedAppearance, direction }: NewsCardProps) {
  const { target } = useRenderingContext();
  const isUpdate = item.contentType === 'updates';
  return (
    <div
      data-testid="news-card"
      className={cx(
        'designer-post',
        feedAppearance === 'card' && 'ds-card designer-post--card',
        target === 'html-renderer' && 'designer-post--link',
      )}
    >
      {isUpdate ? (
        <UpdatePostCard item={item} flags={flags} />
      ) : (
        <ArticleCard item={item} flags={flags} hasImageCount={direction === 'horizontal'} />
      )}
    </div>
  );
}

/**
 * With flags.image on, the picture box is drawn even for a post without a picture, because
 * NewsImage then returns its empty fallback box. The badge with the number of pictures is left to
 * horizontal feeds.
 */
function ArticleCard({ item, flags, hasImageCount }: NewsCardProps & { hasImageCount: boolean }) {
  return (
    <div data-testid="news-card-link">
      <div className="designer-post__top">
        {flags.image && <PostImage item={item} hasImageCount={hasImageCount} />}
        <div className="designer-post__texts">
          <NewsMetaLine item={item} flags={flags} />
          <strong className="designer-post__title">{item.title}</strong>
          {flags.teaser && <p className="designer-post__teaser">{item.teaser}</p>}
          <NewsBadges item={item} />
        </div>
      </div>
      <div className="designer-post__footer">
        {flags.author && <NewsAuthor item={item} />}
        {flags.interactionCounters && <NewsInteractionCounters item={item} />}
      </div>
      {flags.interactionButtons && (
        <div data-testid="news-interaction-buttons">Interaction Buttons in the making</div>
      )}
    </div>
  );
}

/** A short message: who writes stands above it, and its pictures below. */
function UpdatePostCard({ item, flags }: Pick<NewsCardProps, 'item' | 'flags'>) {
  // Any one of these three flags is enough for the header. With author alone it holds the avatar
  // and the name, since NewsMetaLine returns null when neither date nor channel is wanted.
  const { author, publicationDate, channelName } = flags;
  const { name, initials } = shownAuthor(item);
  // Without this check, a post that has only pictures would get an empty title above them.
  const hasBody = item.title || item.highlighted || item.acknowledgingEnabled || item.acknowledged;
  return (
    <div data-testid="update-post-card" className="designer-update">
      {(author || publicationDate || channelName) && (
        <div className="designer-update__header">
          {author && (
            <Avatar src={item.author.avatarUrl} alt={name} size="48">
              {initials}
            </Avatar>
          )}
          <div>
            {author && <strong>{name}</strong>}
            <NewsMetaLine item={item} flags={flags} />
          </div>
        </div>
      )}
      {hasBody && (
        <div>
          <strong className="designer-post__title">{item.title}</strong>
          <NewsBadges item={item} />
        </div>
      )}
      {item.image && flags.image && <PostImage item={item} hasImageCount />}
      {flags.interactionCounters && <NewsInteractionCounters item={item} />}
    </div>
  );
}

/**
 * The badge counts the pictures besides the one shown: an imageCount of 4 gives "3+", and 1 or 0
 * gives no badge. An empty alternative text falls through to the title, and an empty title to the
 * general text in NewsImage.
 */
const PostImage = ({ item, hasImageCount }: { item: NewsItem; hasImageCount: boolean }) => (
  <div className="designer-post__image">
    <NewsImage image={item.image} altText={item.primaryMediaAltText || item.title} />
    {hasImageCount && item.imageCount > 1 && (
      <span className="designer-post__image-count" data-testid="image-count-badge">
        {item.imageCount - 1}+
      </span>
    )}
  </div>
);
