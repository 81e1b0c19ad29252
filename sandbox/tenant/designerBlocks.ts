/*
 * Supplies what the larger blocks of the editor need: widget definitions, news sources, the posts
 * of a source and a document that uses them. The ids tie these together: a source's id goes into
 * newsItems, and the news and weather blocks of mediaDocument name a source and a widget defined
 * here. Posts and document are made by functions because their media addresses begin with the
 * origin.
 */
import type { NewsItem, NewsSourceOption } from '@/editor/designer/blocks/news/items';
import type { WidgetDefinition } from '@/editor/designer/blocks/widget/definitions';
import type { Block, BlockDocument } from '@/editor/designer/document/types';

/** What owners of the designer offer for its larger blocks. */
export const WIDGETS: WidgetDefinition[] = [
  {
    name: 'weather',
    version: '1',
    label: 'Weather at the sites',
    configurationSchema: {
      type: 'object',
      required: ['city'],
      properties: {
        city: { type: 'string', title: 'City', description: 'Where the weather is shown for.' },
        unit: { type: 'string', title: 'Unit', enum: ['celsius', 'fahrenheit'], default: 'celsius' },
        days: { type: 'integer', title: 'Days', default: 3 },
        hasWind: { type: 'boolean', title: 'Show the wind' },
        warnings: { type: 'array', title: 'Warnings', items: { type: 'string' } },
      },
    },
    uiSchema: { city: { 'ui:help': 'In English.' } },
  },
  { name: 'canteen', version: '2', configurationSchema: {} },
];

/**
 * The ids are what newsItems takes as its source. Two of them matter there: 'quiet' has no posts,
 * and 'kassel' changes the channel name.
 */
export const NEWS_SOURCES: Record<'page' | 'channel', NewsSourceOption[]> = {
  page: [{ id: 'home', label: 'Home' }],
  channel: [
    { id: 'company', label: 'Company news' },
    { id: 'kassel', label: 'Kassel' },
    {
      id: 'quiet',
      label: 'A channel in which nobody has written yet, and whose name is much too long for one line',
    },
  ],
};

/**
 * What the posts have in common. The three fields left out of the type are filled in by newsItems
 * for each post. Its nested objects, such as author and reactions, are shared by all posts that do
 * not bring their own.
 */
const POST: Omit<NewsItem, 'id' | 'title' | 'channel'> = {
  teaser: 'Since Monday the crane stands at the next foundation.',
  imageCount: 1,
  date: '21 November 2026',
  channelLink: '/content/news/company',
  author: { name: 'Ingrid Solberg' },
  reactions: [
    { type: 'LIKE', count: 12 },
    { type: 'THANKS', count: 3 },
  ],
  comments: { count: 1 },
  highlighted: false,
  acknowledgingEnabled: false,
  acknowledged: false,
  contentType: 'articles',
  likingAllowed: true,
  likingEnabled: true,
  commentingEnabled: true,
  commentingAllowed: true,
};

/** The posts of a page or channel, the newest first: one important, a short message, one by somebody who has left. */
export function newsItems(origin: string, source: string): NewsItem[] {
  // Stands for a channel without posts, so that an empty list can be shown, too.
  if (source === 'quiet') return [];
  // Without a width and height both stay undefined, as for the picture of the third post, so
  // readers cannot count on a known size.
  const image = (name: string, width?: number, height?: number) => ({
    original: { url: `${origin}/api/media/halvern/image/upload/v1700002000/${name}`, width, height },
  });
  // Any source other than 'kassel' gets the name of the company channel, the page 'home' included.
  const channel = source === 'kassel' ? 'Kassel' : 'Company news';
  // Each entry states only where it differs from POST. A nested object replaces the common one as
  // a whole: comments with a count of 0 does not merge with the count of 1.
  const posts: Partial<NewsItem>[] = [
    {
      title: 'The new wind park is connected to the grid',
      image: image('wind-park.jpg', 1600, 900),
      highlighted: true,
      acknowledgingEnabled: true,
    },
    {
      title: 'Cake in the canteen at three!',
      contentType: 'updates',
      imageCount: 3,
      image: image('team-kassel.jpg', 1600, 900),
      acknowledgingEnabled: true,
      acknowledged: true,
    },
    {
      title:
        'A title that goes on and on because nobody ever told its author where titles end, with Donaudampfschifffahrtsgesellschaftskapitän in it',
      author: { name: 'deleted-user' },
      image: image('hills-forest.jpg'),
    },
    { title: 'Bicycles for everybody', comments: { count: 0 }, reactions: [] },
  ];
  // The order of the spreads matters: common values first, then the channel and id, then the
  // post's own, which win. The empty title satisfies the type, since a partial post might have
  // none; all four bring one. Ids come from source and position, such as 'kassel-0', so they stay
  // the same from call to call and differ between sources.
  return posts.map((post, index) => ({ ...POST, title: '', channel, id: `${source}-${index}`, ...post }));
}

/** Texts are named after their words. */
const HEADLINE_ID = '497273ad-7986-5d12-b843-b863d2c6bc4a';

/** A text with a file of each kind, news and a widget. */
export function mediaDocument(origin: string): BlockDocument {
  // The variant also names the folder in the address, except that a pdf lies under 'raw'. The file
  // name serves as the id as well. Without metadata the key is left out, as for the film.
  const file = (variant: string, name: string, metadata?: object): Block => ({
    type: 'medium',
    config: {
      variant,
      source: {
        type: 'internal',
        id: name,
        url: `${origin}/api/media/halvern/${variant === 'pdf' ? 'raw' : variant}/upload/v1700002000/${name}`,
      },
      ...(metadata && { metadata }),
    },
  });
  // Each key in content must exist in blocks. The paragraph finds its words through HEADLINE_ID,
  // used both as child and as key. The weather block repeats the name and version from WIDGETS and
  // sets the required city; a new version there has to be entered here, too.
  return {
    content: ['intro', 'picture', 'film', 'plan', 'posts', 'weather'],
    blocks: {
      intro: { type: 'paragraph', children: [HEADLINE_ID] },
      [HEADLINE_ID]: { type: 'text', config: { value: 'What happened in Kassel' } },
      picture: file('image', 'wind-park.jpg', {
        caption: 'The first turbine',
        altText: 'A turbine on a hill',
      }),
      film: file('video', 'wind-film.mp4'),
      plan: file('pdf', 'shift-plan.pdf', { caption: 'From December' }),
      posts: {
        type: 'news',
        config: {
          settings: {
            content: { sourceType: 'channel', source: 'company', showAllPostsLink: true, skipPosts: 0 },
            design: {
              appearance: 'wide',
              layout: 'feed',
              totalPosts: 3,
              author: true,
              channelName: true,
              image: true,
              teaser: true,
              publicationDate: true,
              interactionCounters: true,
              feedAppearance: 'card',
              direction: 'vertical',
              interactionButtons: false,
            },
          },
        },
      },
      weather: {
        type: 'widget',
        config: { name: 'weather', version: '1', properties: { city: 'Kassel', unit: 'celsius', days: 3 } },
      },
    },
  };
}
