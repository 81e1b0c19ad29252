import type { NewsItem } from '../items';
import type { NewsFlags } from './context';

/** The attributes by which the elements that draw finished documents know what to show. */
const FLAG_ATTRIBUTES = {
  author: 'show-author',
  channelName: 'show-channel-name',
  publicationDate: 'show-publication',
  interactionCounters: 'show-interaction-counters',
  teaser: 'show-teaser',
} satisfies Partial<Record<keyof NewsFlags, string>>;

/** All in words: as properties, false would be left out. */
export const elementAttributes = (item: NewsItem, flags: NewsFlags, context: object) => ({
  ...Object.fromEntries(
    Object.entries(FLAG_ATTRIBUTES).map(([flag, attribute]) => [
      attribute,
      String(flags[flag as keyof NewsFlags] ?? false),
    ]),
  ),
  'show-avatar': 'false',
  item: JSON.stringify(item),
  'rendering-context': JSON.stringify(context),
});
