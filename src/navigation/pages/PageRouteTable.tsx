import { type ComponentType, lazy, Suspense, useEffect, useState } from 'react';
import { isPasskeysEnabled } from '@/auth/passkeyChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { isOfflinePagesEnabled } from '@/native/offline-pages';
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

/** The first row whose gate is open and whose pattern matches shows its page. */
const ROUTES = [
  { page: 'OfflineOverviewPage', paths: ['/offline'], gate: isOfflinePagesEnabled },
  { page: 'AppLockPage', paths: ['/lock'] },
  { page: 'ChangePasswordPage', paths: ['/settings/password'] },
  { page: 'EmailSettingsPage', paths: ['/settings/email'], gate: () => AuthMgr.canEditPrimaryEmail() },
  { page: 'AboutAppPage', paths: ['/about/app'] },
  { page: 'DependenciesPage', paths: ['/about/dependencies'] },
  { page: 'CompanyEventPage', paths: ['/events/:id'], gate: flag('COMPANY_EVENTS') },
  { page: 'AppDownloadPage', paths: ['/(download|install|get)/:platform(android|ios)?'] },
  { page: 'LegalPage', paths: ['/legal/:id'] },
  { page: 'LegalDocumentsPage', paths: ['/legal'] },
  { page: 'PasskeyAfterSignInPage', paths: ['/passkeys-after-signin'], gate: isPasskeysEnabled },
  { page: 'PasskeySettingsPage', paths: ['/settings/passkeys'], gate: isPasskeysEnabled },
  { page: 'SearchResultsPage', paths: ['/search'] },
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
  { page: 'ProfilePageRoute', paths: ['/profile/:userId?'], gate: flag('USER_PROFILE_WIDGET') },
  { page: 'HashtagExplorePage', paths: ['/hashtag/:hashtag'], gate: flag('HASHTAGS_EXPLORE_PAGE') },
  { page: 'MyGroupsPage', paths: ['/mygroups'], gate: flag('MODERN_MY_GROUPS') },
  { redirect: '/mygroups', paths: ['/settings/groups'], gate: flag('MODERN_MY_GROUPS') },
  { page: 'LaunchpadPage', paths: ['/launchpad'] },
  { page: 'BookmarksPage', paths: ['/bookmarks'] },
  {
    page: 'PayslipPage',
    paths: ['/hr-integrations/:linkedAccountId/payslip/:id'],
    gate: flag('MERGE_DEV_INTEGRATION'),
  },
  {
    page: 'TimeOffPage',
    paths: ['/hr-integrations/:linkedAccountId/time-off/:id'],
    gate: flag('MERGE_DEV_INTEGRATION'),
  },
  {
    page: 'TicketDetailsPage',
    paths: ['/merge-dev/:linkedAccountId/task/:id'],
    gate: flag('MERGE_DEV_INTEGRATION_EXPERIMENTS'),
  },
  { page: 'MobileMenuPage', paths: ['/mobile-menu-page'] },
  { page: 'JourneyNavigatorContentPage', paths: ['/journey-navigator/content'] },
  { page: 'MobileJourneyDetail', paths: ['/journey-navigator/detail-view/:id'] },
  { page: 'JourneyNavigator', paths: ['/journey-navigator/:id', '/journey-navigator'] },
  { page: 'WelcomePage', paths: ['/welcome'] },
  { page: 'QuillmateSearchPage', paths: ['/quillmatesearch'] },
  { page: 'LanguageSettingsPage', paths: ['/settings/language'] },
  { page: 'NotFoundPage', paths: ['(.*)'] },
] as const satisfies Route[];

interface Route {
  page?: string;
  redirect?: string;
  paths: readonly string[];
  /** The row exists only while this holds. */
  gate?: () => boolean;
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

function findRoute(path: string) {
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
  const { page, LaterPage, redirect, parameters } = route;
  if (redirect) return <Redirect to={redirect} />;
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
  return routedPages[name]();
}

function Redirect({ to }: { to: string }) {
  const { replace } = usePageRouter();
  useEffect(() => replace(to), [replace, to]);
  return null;
}
