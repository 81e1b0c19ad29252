/*
 * Holds two tables that lead from the name of a page to its code, which is fetched when the entry
 * is called. They differ in what they hand over: entries of `routedPages` mostly resolve to a
 * whole module, those of `pageObjects` to the page object or class taken out of it. on-demand.ts
 * loads both together under the name `pages`, so the tables themselves stay out of the first code
 * as well. Their types come from the navigation code, and the compiler checks the entries against
 * them.
 */
import type { RoutedPages } from '@/navigation/pages/PageRouteTable';
import type { PageObjects } from '@/navigation/rules/pageObjects';

/** The pages of the route table, one line each. */
export const routedPages: RoutedPages = {
  // Resolves to the module with all its exports, so whoever reads the table still has to pick the
  // page from it. The key and the name of the file need not agree: `PasskeySettingsPage`, for one,
  // comes from a file called SettingsPage.
  AboutAppPage: () => import('@/people/about/AboutAppPage'),
  AccountSettingsPage: () => import('@/people/settings/AccountSettingsPage'),
  AppDownloadPage: () => import('@/navigation/pages/download/AppDownloadPage'),
  AppLockPage: () => import('@/navigation/pages/AppLockPage'),
  ApprovalPage: () => import('@/workflow/approvals/ApprovalPage'),
  BookmarksPage: () => import('@/news/bookmarks/BookmarksPage'),
  ChangePasswordPage: () => import('@/auth/signin/ChangePasswordPage'),
  ChannelArchivePage: () => import('@/news/pages/ChannelArchivePage'),
  ChatPage: () => import('@/chat/ChatPage'),
  ConnectedAccountPage: () => import('@/people/settings/accounts/ConnectedAccountPage'),
  CompanyEventPage: () => import('@/integrations/CompanyEventPage'),
  ContentReviewPage: () => import('@/workflow/reviews/ContentReviewPage'),
  ContentPage: () => import('@/pages/content-page/ContentPage'),
  DependenciesPage: () => import('@/people/about/DependenciesPage'),
  EmailSettingsPage: () => import('@/people/settings/EmailSettingsPage'),
  DirectoryResultsPage: () => import('@/people/directory/DirectoryResultsPage'),
  FolderPage: () => import('@/frame/mobile/FolderPage'),
  HashtagExplorePage: () => import('@/news/hashtags/HashtagExplorePage'),
  JourneyNavigator: () => import('@/news/journeys/JourneyNavigator'),
  JourneyNavigatorContentPage: () => import('@/news/journeys/JourneyNavigatorContentPage'),
  LanguageSettingsPage: () => import('@/people/settings/LanguageSettingsPage'),
  LaunchpadPage: () => import('@/frame/launchpad/LaunchpadPage'),
  LegalDocumentsPage: () => import('@/people/legal/LegalDocumentsPage'),
  LegalPage: () => import('@/people/legal/LegalPage'),
  MobileJourneyDetail: () => import('@/news/journeys/MobileJourneyDetail'),
  MobileMenuPage: () => import('@/frame/mobile/MobileMenuPage'),
  MyGroupsPage: () => import('@/people/groups/MyGroupsPage'),
  NotFoundPage: () => import('@/navigation/pages/NotFoundPage'),
  OfflineOverviewPage: () => import('@/navigation/pages/OfflineOverviewPage'),
  PasskeyAfterSignInPage: () => import('@/auth/passkeys/AfterSignInPage'),
  PasskeySettingsPage: () => import('@/auth/passkeys/SettingsPage'),
  PayslipPage: () => import('@/integrations/hr/payslips/PayslipPage'),
  PluginEmbedPage: () => import('@/integrations/plugins/PluginEmbedPage'),
  PostDetailPage: () => import('@/news/detail/PostDetailPage'),
  // Differs from its neighbours: the search module is fetched first, then its `fetchAssistantPage`
  // is called, and the entry resolves to what that gives. A failure in either step rejects the
  // same promise.
  QuillmateSearchPage: async () => (await import('@/search/pages')).fetchAssistantPage(),
  SearchResultsPage: () => import('@/search/results/SearchResultsPage'),
  ReactorsListPage: () => import('@/interactions/reactors/ReactorsListPage'),
  ProfilePageRoute: () => import('@/people/profile/ProfilePageRoute'),
  TasksMainPage: () => import('@/integrations/tasks/TasksMainPage'),
  TicketDetailsPage: () => import('@/integrations/tasks/TicketDetailsPage'),
  TimeOffPage: () => import('@/integrations/hr/time-off/TimeOffPage'),
  WelcomePage: () => import('@/navigation/pages/welcome/WelcomePage'),
};

/** The older page objects, which the navigation rules open by themselves. */
export const pageObjects: PageObjects = {
  // Hands over the object that the module exports. The module runs once, so a second call gets the
  // same editor, with whatever state it has kept.
  Editor: async () => (await import('@/editor/posts/Editor')).editor,
  GroupManager: async () => (await import('@/people/groups/GroupManager')).GroupManager,
  // Makes a new view on each call, though the module is fetched once, so nothing kept on one
  // instance reaches the next. The brackets around the awaited import matter: `new` must apply to
  // the class read from the module, not to the import.
  JourneyPostView: async () => new (await import('@/news/journeys/JourneyPostView')).JourneyPostView(),
  UserProfilePage: async () => (await import('@/people/profile/ProfilePage')).profilePage,
  // Handed over as exported, without `new` or a call, unlike `PluginPage` and `UserList`, which
  // arrive as fresh instances.
  NotificationSettingsPage: async () =>
    (await import('@/notifications/settings/NotificationSettingsPage')).NotificationSettingsPage,
  NotificationsPage: async () => (await import('@/notifications/inbox/NotificationsPage')).NotificationsPage,
  PluginPage: async () => new (await import('@/integrations/plugins/PluginPage')).PluginPage(),
  // The one entry here that takes an argument: `type` is passed on to the function that creates
  // the page, so the caller must know it before the code is fetched.
  TabbedSearchResultsPage: async (type) =>
    (await import('@/search/pages')).createTabbedSearchResultsPage(type),
  UserList: async () => new (await import('@/interactions/reactors/UserList')).UserList(),
  // Leaves it to the module's own function which page object comes back, so this table does not
  // settle whether two calls share one.
  UserSettingsPage: async () => (await import('@/people/settings/UserSettingsPage')).getUserSettingsPage(),
};
