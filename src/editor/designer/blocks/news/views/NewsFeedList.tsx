/*
 * Cuts the posts to the number that the design asks for and draws them in a column or a row. In
 * the designer each post is a NewsCard; elsewhere it is a custom element that gets the post, the
 * flags and the context as text attributes.
 */
import { createElement } from 'react';
import { cx } from '@/design/system';
import type { NewsItem } from '../items';
import type { NewsDesign } from '../settings';
import { useRenderingContext } from './context';
import { elementAttributes } from './elements';
import { NewsCard } from './NewsCard';
import { ShowAllPostsButton } from './parts';

interface NewsFeedListProps {
  items: NewsItem[];
  design: NewsDesign;
  hasAllPostsButton?: boolean;
}

/** Posts below or beside each other. */
export function NewsFeedList({ items, design, hasAllPostsButton }: NewsFeedListProps) {
  const context = useRenderingContext();
  // A design without totalPosts shows no posts at all. An unset direction counts as a row, since
  // only "vertical" stacks the posts. For the custom elements both settings are written as JSON,
  // so vertical arrives with its quotation marks, and unset ones are passed on as undefined.
  const { totalPosts = 0, direction, feedAppearance } = design;
  return (
    <div data-testid="news-feed" className="designer-news">
      <div className={cx('designer-news__posts', direction !== 'vertical' && 'designer-news__posts--row')}>
        {items.slice(0, totalPosts).map((item) =>
          context.target === 'designer' ? (
            <NewsCard key={item.id} item={item} flags={design} {...{ direction, feedAppearance }} />
          ) : (
            createElement('kx-news-feed-item', {
              key: item.id,
              'data-testid': 'news-item-component',
              ...elementAttributes(item, design, context),
              'show-image': String(design.image ?? false),
              'feed-appearance': feedAppearance && JSON.stringify(feedAppearance),
              direction: direction && JSON.stringify(direction),
            })
          ),
        )}
      </div>
      {hasAllPostsButton && <ShowAllPostsButton />}
    </div>
  );
}
