/*
 * Finds the posts or menu pages that carry a hashtag. A table leads from the lower-case tag to
 * English titles, and these titles are looked up among the tenant's posts or menu nodes. A title
 * is therefore the only link between a tag and its content, and changing one on either side alone
 * breaks it.
 */
import { router, type SandboxContext, signedIn } from '../state';
import { HASHTAGS } from '../tenant/hashtags';
import type { MenuNode } from '../tenant/menu';
import { postRecord } from './news';

/** What carries a hashtag, page by page. */
export const hashtags = router();

hashtags.get('/api/hashtags', (c) => {
  // An unknown or missing tag ends in an empty list, not in an error.
  const { posts, pages } = HASHTAGS[c.req.query('query')?.toLowerCase() ?? ''] ?? { posts: [], pages: [] };
  const found = c.req.query('sourceType') === 'page' ? findPages(c, pages) : findPosts(c, posts);
  const start = Number(c.req.query('cursor')) || 0;
  const end = start + (Number(c.req.query('limit')) || 10);
  return c.json({
    data: found.slice(start, end),
    total: found.length,
    ...(end < found.length && { cursor: String(end) }),
  });
});

/** Posts as the search knows them. */
function findPosts(c: SandboxContext, titles: string[]) {
  return c
    .get('visit')
    .tenant.posts.filter(({ contents }) => titles.includes(contents.en_US?.title ?? ''))
    .map((post) => {
      const {
        channel: _channel,
        channelID,
        highlighted,
        sharingURLs,
        ...record
      } = postRecord(c, post) as Hit;
      // Each name gives two switches: `likingAllowed` is repeated as `isLikingAllowed`,
      // `likingEnabled` as `isLikingEnabled`. The old names stay in the record as well.
      const switches = ['acknowledging', 'commenting', 'highlighting', 'liking', 'sharing'].flatMap((name) =>
        ['Allowed', 'Enabled'].map((suffix) => [
          `is${name.charAt(0).toUpperCase()}${name.slice(1)}${suffix}`,
          record[name + suffix],
        ]),
      );
      const renamed = { channelId: channelID, isHighlighted: highlighted, sharingUrls: sharingURLs };
      return { ...record, ...renamed, ...Object.fromEntries(switches) };
    });
}

type Hit = Record<string, unknown>;

interface Step {
  title: string;
  link: string;
}

/** Pages of the menu with the way that leads to them. */
function findPages(c: SandboxContext, titles: string[], nodes?: MenuNode[], above: Step[] = []): object[] {
  const { tenant } = c.get('visit');
  const language = signedIn(c)?.config.locale === 'de_DE' ? 'de_DE' : 'en_US';
  return (nodes ?? tenant.menu.nodes).flatMap((node) => {
    const { localization } = node.config;
    const title = localization[language]?.title ?? '';
    // A new array for each node keeps siblings out of each other's way; the last step is the node
    // itself.
    const breadcrumbs = [...above, { title, link: node.target.url }];
    const page = { id: node.id, title, updatedAt: '2026-11-03T09:00:00.000Z', breadcrumbs };
    // The match uses the English title even when the reader gets the German one.
    const isFound = titles.includes(localization.en_US?.title ?? '');
    // A page comes before its children, and children are searched even if their parent does not
    // match. The recursion ends at an empty list; passing undefined instead would start again at
    // the root.
    return [...(isFound ? [page] : []), ...findPages(c, titles, node.children.data, breadcrumbs)];
  });
}
