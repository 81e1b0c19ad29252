/*
 * Gathers what a search may find into one flat list of documents, whatever their source.
 * documentsFor settles the language and who is asking, then one builder for each kind maps the
 * tenant's data or the fixed lists to the same shape. Markup is reduced to plain text on the way,
 * and the menu tree supplies the breadcrumbs of news and pages. The list is built anew on each
 * call, so changes to the tenant show up in the next one.
 */
import type { Tenant } from '../tenant';
import { HASHTAGS } from '../tenant/hashtags';
import type { MenuNode } from '../tenant/menu';
import { PAGES } from '../tenant/pages';
import type { Person } from '../tenant/people';
import { STORED_FILES, SYSTEMS } from '../tenant/search';

type Value = { id: string; title: string };

/** Something that can be found. */
export interface Document {
  /**
   * Unique within its kind at most by construction of the builders: files and outside documents
   * are numbered by their place in the list, so reordering those lists changes their ids.
   */
  id: string;
  /** What requests ask for. */
  searchType: string;
  /** What the hit says it is. */
  type: string;
  title: string;
  /** Its place in the alphabet, where that is not the title. */
  sortedAs?: string;
  /**
   * Plain text. Sentences need their closing mark, because answers are cut from it sentence by
   * sentence.
   */
  text: string;
  /**
   * A path within the client for news, people and pages on the tenant's origin; files, apps and
   * outside documents bring their own full or configured url.
   */
  link: string;
  date: string;
  /** Values by the key of the filter. */
  filters: Record<string, Value[]>;
  /** What the hit carries beside these. */
  more?: Record<string, unknown>;
}

const DAY = 24 * 60 * 60 * 1000;
/**
 * Counted back from the moment of the call, so an entry keeps its age however long the process
 * runs.
 */
const ago = (days: number) => new Date(Date.now() - days * DAY).toISOString();
const glyph = (char: string) => ({ type: 'font', char, fontFamily: 'corvantel-icon' });
const nameOf = ({ firstName, lastName }: Pick<Person, 'firstName' | 'lastName'>) =>
  [firstName, lastName].filter(Boolean).join(' ');
/**
 * Keys are entities without "&" and ";". An unknown entity stays as written, and since there is a
 * single pass, "&amp;lt;" becomes "&lt;" and not "<".
 */
const CHARACTERS: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'", nbsp: ' ' };
/** Titles of news and pages are stored as markup. */
const plain = (markup = '') => markup.replace(/&(#?\w+);/g, (sign, name) => CHARACTERS[name] ?? sign);
/**
 * Tags have to go before entities are decoded; the other way round, an escaped "&lt;b&gt;" in the
 * text would be taken for a tag and vanish.
 */
const textOf = (markup: string) => plain(withoutTags(markup)).replace(/\s+/g, ' ').trim();
/**
 * The order of the steps matters. Attribute values go first, as a ">" inside one would end its tag
 * early. Inline tags vanish without a space, so a word that is partly bold stays whole, while the
 * remaining tags become spaces. '<h2>Costs</h2><p>It is <b>free</b></p>' ends up, once textOf has
 * trimmed it, as 'Costs. It is free.'
 */
const withoutTags = (markup: string) =>
  markup
    .replace(/<style.*?<\/style>/gs, ' ')
    // Values of attributes may hold markup themselves.
    .replace(/="[^"]*"/g, '')
    .replace(/<\/?(?:a|b|em|i|span|strong)\b[^>]*>/g, '')
    // Headings and entries of lists end without a full stop.
    .replace(/([\p{L}\p{N}])\s*<\/(?:h\d|li|p|div|summary)>/gu, '$1. ')
    .replace(/<[^>]*>/g, ' ');

/** Everything that a person may find, in the person's language or the other one. Visitors find the public news. */
export function documentsFor(tenant: Tenant, person?: Person, isForeign = false): Document[] {
  // 0 is English, 1 German. A German reader gets 1, or 0 when isForeign asks for the other
  // language; for anyone else, visitors included, it is the reverse.
  const position = (person?.config.locale === 'de_DE') === isForeign ? 0 : 1;
  const locale = position ? 'de_DE' : 'en_US';
  const news = person || tenant.menu.isPublic ? newsOf(tenant, locale) : [];
  if (!person) return news;
  return [
    ...news,
    ...peopleOf(tenant),
    ...pagesOf(tenant, locale),
    ...filesOf(tenant, position),
    ...appsOf(tenant, locale),
    ...outsideOf(tenant),
  ];
}

function newsOf({ posts, people, menu, channels }: Tenant, locale: string): Document[] {
  return posts
    .filter(({ published }) => published)
    .map((post) => {
      // A post without this language is found in the first one it has; with no contents at all,
      // title and text stay empty.
      const text = post.contents[locale] ?? Object.values(post.contents)[0];
      const channel = Object.values(channels).find(({ id }) => id === post.channelID);
      const author = people.find(({ id }) => id === post.authorID);
      // The path ends with the channel's own node. A post whose channel is unknown gets no
      // breadcrumbs.
      const path = channel ? pathTo(menu.nodes, (node) => node.installationID === channel.id) : [];
      return {
        id: post.id,
        searchType: 'post',
        type: 'post',
        title: plain(text?.title),
        text: `${plain(text?.teaser)} ${textOf(text?.content ?? '')}`,
        link: `/content/news/${post.contentType.replace(/s$/, '')}/${post.id}`,
        date: post.updated,
        filters: {
          hashtag: hashtagsOf('posts', post.contents.en_US?.title),
          ...(author && { author: [{ id: author.id, title: nameOf(author) }] }),
          ...(channel && {
            newsChannel: [{ id: channel.id, title: channel.title[locale === 'de_DE' ? 1 : 0] }],
          }),
        },
        more: {
          authorId: post.authorID,
          publishedAt: post.published,
          icon: glyph('N'),
          ...(text?.image && { image: { type: 'image', href: text.image.compact.url } }),
          breadcrumbs: breadcrumbs(path, locale),
        },
      };
    });
}

/**
 * Posts and pages are listed under a tag by title. Callers pass the English title whatever the
 * reader's language, or the lookup would miss.
 */
const hashtagsOf = (kind: 'posts' | 'pages', title = '') =>
  Object.entries(HASHTAGS)
    .filter(([, tagged]) => tagged[kind].includes(title))
    .map(([tag]) => ({ id: tag, title: `#${tag}` }));

/**
 * Only activated people are found. Each filterable text field of the profile becomes a filter of
 * its own: location 'Kassel' gives user-profile-location with 'Kassel' as both id and title.
 */
function peopleOf({ people, branch }: Tenant): Document[] {
  const { schema } = branch.profileFields;
  return people
    .filter(({ status }) => status === 'activated')
    .map(({ id, firstName, lastName, profile }) => ({
      id,
      searchType: 'user',
      type: 'user',
      title: nameOf({ firstName, lastName }),
      sortedAs: `${lastName} ${firstName}`,
      text: [profile.position, profile.department, profile.location].filter(Boolean).join(', '),
      link: `/profile/${id}`,
      date: ago(100),
      filters: Object.fromEntries(
        Object.entries(profile)
          .filter(([slug, value]) => typeof value === 'string' && schema[slug]?.filterable)
          .map(([slug, value]) => [`user-profile-${slug}`, [{ id: String(value), title: String(value) }]]),
      ),
      more: { authorId: id },
    }));
}

function pagesOf({ menu, origin }: Tenant, locale: string): Document[] {
  const all = (nodes: MenuNode[]): MenuNode[] => nodes.flatMap((node) => [node, ...all(node.children.data)]);
  // The tree is flattened before it is filtered, so pages below a node without a plugin, or below
  // a news channel, are still found.
  return all(menu.nodes)
    .filter(({ pluginID }) => pluginID && pluginID !== 'news')
    .map((node, index) => {
      // A node without a title in this language gets an empty one; unlike the content below, it
      // has no fallback.
      const { title = '', description = '' } = node.config.localization[locale] ?? {};
      const plugin = node.pluginID ?? '';
      // Contents are keyed by the page's English title, so the two have to change together.
      const page = PAGES[node.config.localization.en_US?.title ?? ''];
      const content =
        page?.contents[locale] ?? page?.translation?.[locale] ?? Object.values(page?.contents ?? {})[0];
      // The date depends on the place among the filtered pages: 2 days ago for the first, 11 for
      // the second, 20 for the third.
      return {
        id: node.installationID ?? node.id,
        searchType: 'installation',
        type: 'installation',
        title: plain(title),
        // A page that was never translated is found by what stands in it.
        text: `${plain(description)} ${textOf(content ?? '')}`.trim(),
        link: node.target.url.replace(origin, ''),
        date: ago(2 + index * 9),
        filters: { plugins: [{ id: plugin, title: plugin }] },
        more: {
          icon: glyph(node.config.icon ?? 'n'),
          breadcrumbs: breadcrumbs(pathTo(menu.nodes, ({ id }) => id === node.id).slice(0, -1), locale),
        },
      };
    });
}

function filesOf({ origin }: Tenant, position: 0 | 1): Document[] {
  return STORED_FILES.map(({ name, category, text, daysAgo }, index) => ({
    id: `file-${index + 1}`,
    searchType: 'files',
    type: 'medium',
    title: name,
    text: text[position],
    link: `${origin}/api/media/halvern/raw/upload/v1700002000/${encodeURIComponent(name)}`,
    date: ago(daysAgo),
    filters: { mimeTypeCategory: [{ id: category, title: category }] },
    more: { icon: glyph('j') },
  }));
}

function appsOf({ apps }: Tenant, locale: 'de_DE' | 'en_US'): Document[] {
  return apps.map(({ id, url, enforceNewWindow, image, content }) => ({
    id,
    searchType: 'launchpadApp',
    type: 'launchpadApp',
    title: content[locale].title,
    text: content[locale].description ?? '',
    link: url,
    date: ago(300),
    filters: {},
    more: { enforceNewWindow, ...(image && { image: { type: 'image', href: image } }) },
  }));
}

/** Each system tells only those who have signed in there. */
function outsideOf({ search }: Tenant): Document[] {
  // The test is on target, while the hit's searchType and link come from type.
  return Object.values(SYSTEMS)
    .filter(({ target }) => search.signedInTo.includes(target))
    .flatMap(({ target, type, documents }) =>
      documents.map(({ title, text, daysAgo }, index) => ({
        id: `${target}-${index + 1}`,
        searchType: type,
        type: type === 'ms365' ? 'ms365.listitem' : `${type}.page`,
        title,
        text,
        link: `https://${type}.halvern.example/documents/${index + 1}`,
        date: ago(daysAgo),
        filters: {},
      })),
    );
}

/**
 * Depth first, from the top node down to the first match, both included: for C below B below A it
 * gives A, B, C. An empty result means no match, which is how the recursion tells a dead end from
 * a hit.
 */
function pathTo(nodes: MenuNode[], isWanted: (node: MenuNode) => boolean): MenuNode[] {
  for (const node of nodes) {
    if (isWanted(node)) return [node];
    const rest = pathTo(node.children.data, isWanted);
    if (rest.length > 0) return [node, ...rest];
  }
  return [];
}

/**
 * The base only lets relative urls be parsed; the link keeps the path alone, without host or
 * query.
 */
const breadcrumbs = (path: MenuNode[], locale: string) =>
  path.map(({ config, target }) => ({
    title: config.localization[locale]?.title,
    link: new URL(target.url, 'https://halvern.example').pathname,
  }));
