/*
 * Shows the first of the given posts large, as a card or in full width. On the page of a finished
 * document NewsStage leaves the drawing to a custom element, and in the designer it uses one of
 * the two stage components. Both of these place the same StageTexts next to the picture.
 */
import { createElement } from 'react';
import { Card, cx } from '@/design/system';
import type { NewsItem } from '../items';
import { type NewsFlags, useRenderingContext } from './context';
import { elementAttributes } from './elements';
import { NewsImage } from './NewsImage';
import { NewsAuthor, NewsBadges, NewsMetaLine, NewsReactionsAndComments } from './parts';

/**
 * The appearance also becomes part of the element name, the test id and the class name, so a new
 * value needs a counterpart in each.
 */
interface NewsStageProps {
  appearance: 'card' | 'wide';
  items: NewsItem[];
  flags: NewsFlags;
}

/** The first post alone, as large as its place allows. */
export function NewsStage({ appearance, items: [item], flags }: NewsStageProps) {
  const context = useRenderingContext();
  const Stage = appearance === 'card' ? NewsStageCard : NewsStageWide;
  // With an empty list, item and so post are undefined, and the text for no posts appears. Without
  // this check the stage components would fail on reading item.image.
  const post =
    item &&
    (context.target === 'html-renderer' ? (
      createElement(`kx-news-stage-${appearance}-item`, elementAttributes(item, flags, context))
    ) : (
      <Stage item={item} flags={flags} />
    ));
  return (
    <div data-testid={`news-stage-${appearance}-variant`} className="designer-news">
      {post ?? 'No posts!'}
    </div>
  );
}

interface PostProps {
  item: NewsItem;
  flags: NewsFlags;
}

/**
 * The picture does not depend on flags.image: a stage always has its picture box, if need be the
 * empty one of NewsImage.
 */
export const NewsStageCard = ({ item, flags }: PostProps) => (
  <div data-testid="news-stage-card">
    <div data-testid="news-stage-card-link" className={useStageClass('card')}>
      <div className="designer-stage__image">
        <NewsBadges item={item} />
        <NewsImage image={item.image} altText={item.primaryMediaAltText || item.title} />
      </div>
      <Card className="designer-stage__texts">
        <StageTexts item={item} flags={flags} />
      </Card>
    </div>
  </div>
);

export const NewsStageWide = ({ item, flags }: PostProps) => (
  <div data-testid="news-stage-wide" className={useStageClass('wide')}>
    <div className="designer-stage__image">
      <NewsBadges item={item} />
      <NewsImage image={item.image} />
    </div>
    <div className="designer-stage__texts">
      <StageTexts item={item} flags={flags} />
    </div>
  </div>
);

/**
 * This is a hook, as it reads the context, so it has to run on every render of a stage and never
 * behind a condition.
 */
function useStageClass(appearance: NewsStageProps['appearance']): string {
  const isLinked = useRenderingContext().target === 'html-renderer';
  return cx(`designer-stage designer-stage--${appearance}`, isLinked && 'designer-post--link');
}

/**
 * The counters come straight from NewsReactionsAndComments, so no custom element is made for them
 * here, unlike in the cards of a feed.
 */
const StageTexts = ({ item, flags }: PostProps) => (
  <>
    <NewsMetaLine item={item} flags={flags} />
    <strong className="designer-stage__title">{item.title}</strong>
    {flags.teaser && <p className="designer-post__teaser">{item.teaser}</p>}
    {flags.author && <NewsAuthor item={item} hasAvatar />}
    {flags.interactionCounters && <NewsReactionsAndComments item={item} />}
  </>
);
