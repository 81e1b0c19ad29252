import { type ComponentType, lazy, Suspense, useState } from 'react';
import { isKivMobileMenu, isLaunchpadAvailable, menuFeatureKeys } from '@/auth/frameChecks';
import { isPasskeysEnabled } from '@/auth/passkeyChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { fetchTwice, load } from '@/core/on-demand';
import { isOfflinePagesEnabled } from '@/native/offline-pages';
import type { NavigationData } from '../types';
import { PageErrorBoundary } from './PageErrorBoundary';
import { createMatcher, RouteParameters, usePageRouter } from './PageHostRouter';
import { PageLoading } from './PageLoadingContent';

/** The constraints of parameters inside the patterns. */
export const RoutePattern = {
  CHANNEL_TYPE: 'articles|pictures|updates|posts',
  CHANNEL_PAGE_MODE: 'archive|channel',
  // Links in older pages say "posts".
  POST_TYPE: 'article|picture|update|posts?',
  OBJECT_ID: '[a-zA-Z0-9]{24}',
  NUMBER: '[0-9]+',
} as const;

const { CHANNEL_TYPE, CHANNEL_PAGE_MODE, POST_TYPE, OBJECT_ID, NUMBER } = RoutePattern;
const POST = `/content/news/:type(${POST_TYPE})/:id(${OBJECT_ID})`;
const CHANNEL = `/content/news/:mode(${CHANNEL_PAGE_MODE})/:id(${OBJECT_ID})`;

const flag = (name: Parameters<typeof FlagMgr.has>[0]) => () => FlagMgr.has(name);
const always = () => true;

/**
 * The pages by their paths: the first row whose gate is open and whose pattern matches counts. Where more than that has
 * to be decided, a rule in `navigation/rules` comes first.
 */
const ROUTES = [
  { page: 'OfflineOverviewPage', paths: ['/offline'], gate: isOfflinePagesEnabled },
  {
    page: 'AppLockPage',
    paths: ['/lock'],
    gate: () => App.isNative && FlagMgr.has('CHECK_NATIVE_PASSCODE'),
  },
  {
    page: 'ChangePasswordPage',
    paths: ['/settings/password'],
    gate: () => !AuthMgr.isSSOUserOnly(),
    members: true,
  },
  {
    page: 'EmailSettingsPage',
    paths: ['/settings/email'],
    gate: () => AuthMgr.canEditPrimaryEmail(),
    members: true,
  },
  { page: 'AccountSettingsPage', paths: ['/settings/account'], members: true },
  {
    page: 'ConnectedAccountPage',
    paths: ['/settings/integration/:target'],
    gate: () => App.isMobile,
    members: true,
  },
  { page: 'AboutAppPage', paths: ['/about/app'] },
  { page: 'DependenciesPage', paths: ['/about/dependencies'] },
  { page: 'CompanyEventPage', paths: ['/events/:id'], gate: flag('COMPANY_EVENTS'), members: true },
  {
    page: 'AppDownloadPage',
    paths: ['/(download|install|get)/:platform(android|ios)?'],
    gate: () => !App.isNative,
  },
  { page: 'LegalPage', paths: ['/legal/:id'] },
  { page: 'LegalDocumentsPage', paths: ['/legal'] },
  {
    page: 'PasskeyAfterSignInPage',
    paths: ['/passkeys-after-signin'],
    gate: isPasskeysEnabled,
    members: true,
  },
  { page: 'PasskeySettingsPage', paths: ['/settings/passkeys'], gate: isPasskeysEnabled, members: true },
  { page: 'SearchResultsPage', paths: ['/search'], gate: flag('SEARCH_RESULTS_PAGE_V2') },
  { page: 'ContentPage', paths: [`/content/page/:id(${OBJECT_ID})`] },
  { page: 'FolderPage', paths: [`/content/menu/:id(${OBJECT_ID})`] },
  { page: 'ReactorsListPage', paths: [`${POST}/reactions`] },
  {
    page: 'ChannelArchivePage',
    paths: [
      `${CHANNEL}/:type(${CHANNEL_TYPE})/:offset(${NUMBER})`,
      `${CHANNEL}/:type(${CHANNEL_TYPE})`,
      CHANNEL,
    ],
  },
  { page: 'ApprovalPage', paths: [`${POST}/approval`], gate: flag('BLOCKING_APPROVALS') },
  { page: 'ContentReviewPage', paths: [`${POST}/reviews`], gate: flag('CONTENT_REVIEW') },
  {
    page: 'PostDetailPage',
    paths: [`${POST}/comments/:commentId(${OBJECT_ID})`, `${POST}/comments`, `${POST}/:from`, POST],
  },
  { page: 'NewsPage', paths: [`/content/news/:id(${OBJECT_ID})`] },
  { page: 'DirectoryResultsPage', paths: ['/content/network/:pluginId'] },
  { page: 'ChatPage', paths: ['/content/chat/:id/:conversationKind/:conversationId', '/content/chat/:id'] },
  { page: 'TasksMainPage', paths: ['/content/tasks/:menuItemID'], gate: flag('TASKS') },
  { page: 'PluginEmbedPage', paths: [`/content/:pluginId/:menuItemId(${OBJECT_ID})`] },
  {
    page: 'ProfilePageRoute',
    paths: ['/profile/:userId?'],
    gate: flag('USER_PROFILE_WIDGET'),
    members: true,
  },
  {
    page: 'HashtagExplorePage',
    paths: ['/hashtag/:hashtag'],
    gate: flag('HASHTAGS_EXPLORE_PAGE'),
    overlay: always,
  },
  { page: 'MyGroupsPage', paths: ['/mygroups'], gate: flag('MODERN_MY_GROUPS') },
  { target: '/mygroups', paths: ['/settings/groups'], gate: flag('MODERN_MY_GROUPS'), members: true },
  {
    page: 'LaunchpadPage',
    paths: ['/launchpad'],
    gate: isLaunchpadAvailable,
    members: true,
    overlay: ({ forceOverlay }) => forceOverlay,
  },
  { page: 'BookmarksPage', paths: ['/bookmarks'], members: true },
  {
    page: 'PayslipPage',
    paths: ['/hr-integrations/:linkedAccountId/payslip/:id'],
    gate: flag('MERGE_DEV_INTEGRATION'),
    members: true,
  },
  {
    page: 'TimeOffPage',
    paths: ['/hr-integrations/:linkedAccountId/time-off/:id'],
    gate: flag('MERGE_DEV_INTEGRATION'),
    members: true,
  },
  {
    page: 'TicketDetailsPage',
    paths: ['/merge-dev/:linkedAccountId/task/:id'],
    gate: flag('MERGE_DEV_INTEGRATION_EXPERIMENTS'),
    members: true,
  },
  {
    page: 'MobileMenuPage',
    id: menuFeatureKeys.MOBILE_MENU_PAGE_ID,
    paths: ['/mobile-menu-page'],
    gate: () => App.isMobile && isKivMobileMenu(),
    overlay: () => false,
  },
  {
    page: 'JourneyNavigatorContentPage',
    paths: ['/journey-navigator/content'],
    gate: flag('JOURNEY_NAVIGATOR'),
    members: true,
  },
  {
    page: 'MobileJourneyDetail',
    paths: ['/journey-navigator/detail-view/:id'],
    gate: flag('JOURNEY_NAVIGATOR'),
    members: true,
  },
  {
    page: 'JourneyNavigator',
    paths: ['/journey-navigator/:id', '/journey-navigator'],
    gate: flag('JOURNEY_NAVIGATOR'),
    members: true,
  },
  { page: 'WelcomePage', paths: ['/welcome'], members: true },
  {
    page: 'QuillmateSearchPage',
    paths: ['/quillmatesearch'],
    gate: () => FlagMgr.has('QUILLMATE_SEARCH') && !App.isPublic,
    overlay: always,
  },
  { page: 'LanguageSettingsPage', paths: ['/settings/language'], members: true },
  { page: 'NotFoundPage', paths: ['(.*)'] },
] as const satisfies Route[];

interface Route {
  page?: string;
  /** What the page is called in the stack of pages, unless it says so itself. */
  id?: string;
  /** Another path that shows the same. */
  target?: string;
  paths: readonly string[];
  /** The row exists only while this holds. */
  gate?: () => boolean;
  /** Only for those who have signed in. */
  members?: boolean;
  /** Whether the page lies above others, which is so on phones unless this says otherwise. */
  overlay?: (data: NavigationData) => boolean | undefined;
}

export type RoutedPageName = Extract<(typeof ROUTES)[number], { page: string }>['page'];

/** Where the code of each page comes from: a module that exports the page under its name. */
export type RoutedPages = {
  [Name in Exclude<RoutedPageName, 'NewsPage'>]: () => Promise<Record<Name, ComponentType>>;
};

const table = ROUTES.map(({ page = '', ...route }: Route) => {
  const row = { ...route, page, matches: createMatcher(route.paths), LaterPage: createLater() };
  /** It fetches the code once, whatever comes of it. */
  function createLater() {
    return lazy(() =>
      loadPage(page).catch((error) => {
        row.LaterPage = createLater();
        throw error;
      }),
    );
  }
  return row;
});

export function findRoute(path: string) {
  for (const { matches, gate, ...route } of table) {
    const parameters = (!gate || gate()) && matches(path);
    if (parameters) return { ...route, parameters };
  }
  return undefined;
}

export function PageRouteTable() {
  const { path } = usePageRouter();
  const route = findRoute(path);
  if (!route) return null;
  const { page, LaterPage, parameters } = route;
  return (
    <RouteParameters value={parameters}>
      <PageErrorBoundary fetchCode={() => loadPage(page)}>
        <Suspense fallback={<PageLoading />}>
          <Page key={page} {...{ page, LaterPage }} />
        </Suspense>
      </PageErrorBoundary>
    </RouteParameters>
  );
}

const fetchedPages = new Map<string, ComponentType>();

/** Fetches the code of a path's page. The page then shows at once; otherwise its loader stays for a while. */
export async function fetchPage(path: string): Promise<void> {
  const page = findRoute(path)?.page;
  if (page) await loadPage(page);
}

/** Stays with the component that it began with: another one would lose the state of the page. */
function Page({ page, LaterPage }: { page: string; LaterPage: ComponentType }) {
  const [Component] = useState(() => fetchedPages.get(page) ?? LaterPage);
  return <Component />;
}

async function loadPage(name: string): Promise<{ default: ComponentType }> {
  const module: Record<string, ComponentType> = await fetchCode(name as RoutedPageName);
  const component = module[name] as ComponentType;
  fetchedPages.set(name, component);
  return { default: component };
}

/** Most people begin with news: that page does not wait for the list of all others. */
async function fetchCode(name: RoutedPageName) {
  if (name === 'NewsPage') return load('newsPage');
  const { routedPages } = await load('pages');
  return fetchTwice<Record<string, ComponentType>>(routedPages[name]);
}
