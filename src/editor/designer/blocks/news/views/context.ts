import { createContext, useContext } from 'react';
import type { NewsDesign } from '../settings';

/** Who draws the posts: the designer itself, or the elements of the page that shows a finished document. */
interface RenderingContext {
  target: 'designer' | 'html-renderer';
}

export const NewsRenderingContext = createContext<RenderingContext>({ target: 'html-renderer' });

export const useRenderingContext = () => useContext(NewsRenderingContext);

/** What shows of each post. */
export type NewsFlags = Pick<
  NewsDesign,
  | 'author'
  | 'channelName'
  | 'image'
  | 'teaser'
  | 'publicationDate'
  | 'interactionCounters'
  | 'interactionButtons'
>;
