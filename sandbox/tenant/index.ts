/*
 * Assembles the complete data of one company from the builders and constants of the neighbouring
 * modules. Posts come first, because interactions, comments and reviews are derived from them;
 * many of the other builders need nothing but the origin. The inbox is left unset at this stage,
 * and the list of reported events starts empty.
 */
import { type Branch, createBranch } from './branch';
import { CHANNELS, type Channels } from './channels';
import { type Comment, createComments } from './comments';
import { CONVERSATIONS, type ConversationLine } from './conversations';
import { createFileLibrary, type FileLibrary } from './files';
import { createGroups, type Group } from './groups';
import { createHr, type HrRecords } from './hr';
import type { Inbox } from './inbox';
import { createInteractions, type Interactions } from './interactions';
import { createJourneys, type Journey } from './journeys';
import { createMenu, type Menu } from './menu';
import { PAGES } from './pages';
import type { PageTexts } from './pages/text';
import { createPeople, type Person } from './people';
import { WIDGET_SCRIPTS, type WidgetScript } from './plugins';
import { createPosts, type Post } from './posts';
import { withProfiles } from './profiles';
import { createReviews, type Reviews } from './reviews';
import { createSearchMemory, type SearchMemory } from './search';
import { createServiceDesk, type ServiceDesk } from './service-desk';
import { createApps } from './shortcuts';
import { createShorts } from './shorts';
import { createTickets, type TicketRow } from './tickets';

/** One company's data. Every browser gets a copy of its own and may change it freely. */
export interface Tenant {
  /**
   * Start of the absolute media addresses, for example those of the library, the group pictures
   * and the journeys. They are built in at creation, so changing this field later does not move
   * them.
   */
  origin: string;
  branch: Branch;
  people: Person[];
  groups: Group[];
  menu: Menu;
  pages: PageTexts;
  widgetScripts: WidgetScript[];
  apps: ReturnType<typeof createApps>;
  channels: Channels;
  posts: Post[];
  /** Short films, which stand in no feed. */
  shorts: Post[];
  /**
   * Refers to posts by id and is filled only from those in `posts`; the short films begin without
   * reactions.
   */
  interactions: Interactions;
  comments: Comment[];
  reviews: Reviews;
  /** What the chat begins with; see `chat/state`. */
  conversations: ConversationLine[];
  /** Written when somebody first looks into it. */
  inbox?: Inbox;
  journeys: Journey[];
  library: FileLibrary;
  search: SearchMemory;
  /** Not the platform's, but an outside system. */
  desk: ServiceDesk;
  tickets: TicketRow[];
  hr: HrRecords;
  /** What the client has reported: activities, events, page views. */
  events: Array<Record<string, unknown>>;
}

export function createTenant(origin: string): Tenant {
  // Kept in a constant so that the `posts` field and the three builders that depend on it receive
  // the same array, and the reactions point to posts this tenant really holds.
  const posts = createPosts(origin);
  // No `inbox` here: `createInbox` needs both posts and comments, which a finished tenant can hand
  // over.
  return {
    origin,
    branch: createBranch(origin),
    people: withProfiles(createPeople(origin), origin),
    groups: createGroups(origin),
    menu: createMenu(origin),
    pages: PAGES,
    widgetScripts: WIDGET_SCRIPTS,
    apps: createApps(origin),
    channels: CHANNELS,
    posts,
    shorts: createShorts(origin),
    interactions: createInteractions(posts),
    comments: createComments(origin, posts),
    reviews: createReviews(posts),
    conversations: CONVERSATIONS,
    journeys: createJourneys(origin),
    library: createFileLibrary(origin),
    search: createSearchMemory(),
    desk: createServiceDesk(),
    tickets: createTickets(),
    hr: createHr(),
    events: [],
  };
}
