/*
 * Defines the company's channels and the news pages on which they appear. CHANNELS is built once,
 * when the module loads, from short rows that become records under their own key.
 */
import { objectId } from '../ids';

export interface ChannelLine {
  key: string;
  id: string;
  /**
   * A key of NEWS_PAGES, 'company' or 'locations', and not the id of the page.
   */
  newsPage: string;
  title: [english: string, german: string];
  contentType: 'articles' | 'updates' | 'pictures';
  layout: 'small' | 'big' | 'big-first' | 'hidden' | 'minimal';
}

/** News pages of the menu, by key. */
export const NEWS_PAGES: Record<string, { id: string; feedTypes: string[] }> = {
  company: { id: objectId('newspage', 1), feedTypes: ['posts', 'dashboard'] },
  locations: { id: objectId('newspage', 2), feedTypes: ['posts'] },
};

/** A company's channels, by key. */
export type Channels = Record<string, ChannelLine>;

/**
 * The id comes from the place in the list: 'kassel' is the sixth row and gets objectId('channel',
 * 6). A new row belongs at the end, because one in the middle shifts the ids of all rows after it.
 */
export const CHANNELS: Channels = Object.fromEntries(
  (
    [
      ['company', 'company', 'Company news', 'Unternehmen', 'articles', 'big-first'],
      ['workshop', 'company', 'From the plants', 'Aus den Werken', 'updates', 'big'],
      ['pictures', 'company', 'Pictures of the week', 'Bilder der Woche', 'pictures', 'big'],
      ['product', 'company', 'Products', 'Produkte', 'articles', 'small'],
      ['people', 'company', 'People', 'Menschen', 'articles', 'minimal'],
      ['kassel', 'locations', 'Kassel', 'Kassel', 'articles', 'small'],
      ['leeds', 'locations', 'Leeds', 'Leeds', 'updates', 'big-first'],
    ] as const
  ).map(([key, newsPage, english, german, contentType, layout], index) => [
    key,
    { key, newsPage, title: [english, german], contentType, layout, id: objectId('channel', index + 1) },
  ]),
);
