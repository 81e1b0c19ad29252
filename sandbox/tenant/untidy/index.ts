/*
 * Puts together a whole tenant by building the ordinary one and laying untidy parts over it.
 * Channels and posts are made first and handed to the parts that refer to them, so that ids agree
 * across menu, pages, comments, reactions and reviews. Parts not named in the returned object stay
 * as createTenant made them.
 */
import { objectId } from '../../ids';
import { createTenant, type Tenant } from '..';
import type { Branch } from '../branch';
import type { ChannelLine, Channels } from '../channels';
import { createGroups } from '../groups';
import { createApps } from '../shortcuts';
import { APPS } from './apps';
import { UNTIDY_CONVERSATIONS } from './conversations';
import { createUntidyFiles } from './files';
import { GROUPS } from './groups';
import { createUntidyHr, createUntidyTickets } from './hr';
import { createUntidyInbox } from './inbox';
import { createUntidyMenu } from './menu';
import { untidyWidgets } from './olderWidgets';
import { createUntidyComments, createUntidyInteractions } from './opinions';
import { createUntidyPages } from './pages';
import { createUntidyPeople } from './people';
import { createUntidyPosts } from './posts';
import { withUntidyProfiles } from './profiles';
import { createUntidyReviews } from './reviews';
import { createUntidyDesk } from './service-desk';
import { createUntidyShorts } from './shorts';
import { both, NINETY_LETTERS, RIGHT_TO_LEFT, WITH_ENTITIES, WITHOUT_BLANKS } from './words';

/**
 * Puts each channel on the news page "company", which leaves the page "locations" without one, as
 * the menu expects.
 */
const channel = (
  key: string,
  number: number,
  title: string,
  contentType: ChannelLine['contentType'],
  layout: ChannelLine['layout'],
): ChannelLine => ({
  key,
  id: objectId('channel', number),
  newsPage: 'company',
  title: both(title),
  contentType,
  layout,
});

/**
 * The key of each entry repeats the channel's own key, and the two must stay alike. The menu
 * refers to "odd" by this name as well.
 */
const CHANNELS: Channels = {
  odd: channel('odd', 1, NINETY_LETTERS, 'articles', 'big-first'),
  updates: channel('updates', 2, WITH_ENTITIES, 'updates', 'big'),
  pictures: channel('pictures', 3, RIGHT_TO_LEFT, 'pictures', 'small'),
  empty: channel('empty', 4, WITHOUT_BLANKS, 'articles', 'small'),
};

/**
 * A company whose data nobody has tidied up. What it does not say stands as in the tidy one: a new area of the
 * sandbox adds a file beside this one and a line below.
 */
export function createUntidyTenant(origin: string): Tenant {
  const tidy = createTenant(origin);
  // Made once and shared: reactions, comments and reviews must point to the very posts that are
  // returned. createUntidyComments also raises the comment total of one of them in place.
  const posts = createUntidyPosts(origin, CHANNELS);
  // Later spreads win. Pages with the same key replace the ordinary ones, while the script that is
  // gone is added behind the ordinary scripts.
  return {
    ...tidy,
    branch: untidyBranch(tidy.branch),
    people: withUntidyProfiles(createUntidyPeople(origin), origin),
    groups: createGroups(origin, GROUPS),
    menu: createUntidyMenu(origin, CHANNELS),
    pages: { ...tidy.pages, ...createUntidyPages(CHANNELS), ...untidyWidgets },
    widgetScripts: [
      ...tidy.widgetScripts,
      { url: '/widgets/gone.mjs', elements: ['halvern-gone'], attributes: ['note'] },
    ],
    apps: createApps(origin, APPS),
    channels: CHANNELS,
    posts,
    shorts: createUntidyShorts(origin, CHANNELS),
    interactions: createUntidyInteractions(posts),
    comments: createUntidyComments(origin, posts),
    reviews: createUntidyReviews(posts),
    inbox: createUntidyInbox(),
    conversations: UNTIDY_CONVERSATIONS,
    library: createUntidyFiles(origin),
    desk: createUntidyDesk(),
    hr: createUntidyHr(),
    tickets: createUntidyTickets(),
  };
}

/**
 * Image and colours are replaced as a whole, so nothing of the ordinary ones shows through. The
 * config keeps its other settings and loses only its name and flags.
 */
const untidyBranch = (branch: Branch): Branch => ({
  ...branch,
  name: WITHOUT_BLANKS,
  image: { icon: { url: '' } },
  colors: { backgroundColor: '#ffe066', textColor: '#000000' },
  config: { ...branch.config, displayName: WITHOUT_BLANKS, flags: [] },
});
