/*
 * Maps names to functions that fetch code, so that lower floors can ask for a name without
 * importing the module behind it. main.ts hands the table to `provideOnDemand` before it starts
 * the client, and nothing here is fetched until an entry is called. Most entries resolve to a
 * whole module, from which the caller picks an export; a few go on to call a function of that
 * module. Entries made with `later` name no module here, just the type of what they give. The
 * imports at the top are types alone and vanish when compiled, so they pull no code into the
 * start.
 */
import type { Editor } from 'hugerte';
import type { ComponentType } from 'react';
import { later } from '@/core/on-demand';
import type { NewBlockForms } from '@/editor/richtext/plugins/widgets/widgetEntries';
import type { EditorParameters } from '@/frame/header/openEditor';
import type { TasksDataSource } from '@/integrations/hr/tasksDataSource';
import type { MyFilesOverlayProps } from '@/media/upload/useMyFiles';
import type { ShortsSource } from '@/pages/blocks/markup/shortsSource';
import type { AbsenceSettings } from '@/pages/blocks/views/connected';

/** Code that lower floors load when it is needed, by the name they ask `load` for. One line each. */
export const onDemand = {
  appClient: () => import('@/api/typed/app-client'),
  appHeader: () => import('@/frame/header/initAppHeader'),
  appNavigation: () => import('@/frame/header/initializeNavigation'),
  audioPlayer: later<{ renderAudioPlayer(attachments: Element[], imageUrl?: string): unknown }>(),
  blockForms: later<{
    /**
     * The editor may be null, so whatever opens the form must also cope with a block that has
     * none.
     */
    openBlockForm(block: HTMLElement, editor: Editor | null): void;
    newBlockForms: NewBlockForms;
  }>(),
  blockView: () => import('@/pages/blocks/BlockView'),
  breadcrumbs: () => import('@/frame/breadcrumbs/initialize'),
  bridge: () => import('@/native/bridge'),
  clientSidebar: () => import('@/frame/mobile/ClientSidebar'),
  confirmDialog: () => import('@/design/shared/controls/ConfirmDialog'),
  currentTheme: () => import('@/design/shared/theme/appThemeStore'),
  desktopNotifier: () => import('@/notifications/DesktopNotifier'),
  dialog: () => import('@/design/legacy/Dialog'),
  errorMgr: () => import('@/api/error-manager/manager'),
  groupManager: () => import('@/people/groups/GroupManager'),
  growl: () => import('@/design/legacy/Growl'),
  headerSearch: () => import('@/search/header/HeaderSearchSlot'),
  // Gives what `fetchHybridAnswers` resolves to, not the module. `mobileSearch` and
  // `quillmateSearch` import the same module, which runs once however many of the three are
  // called.
  hybridAnswers: async () => (await import('@/search/pages')).fetchHybridAnswers(),
  iconGlyph: () => import('@/design/shared/icons/IconGlyph'),
  iframePage: () => import('@/integrations/IframePage'),
  // older-names.ts imports this module too, as it does those of `dialog`, `growl` and
  // `mediaUploader`. Whichever way comes first runs it, and the other gets the same instance.
  legacyHeader: () => import('@/frame/header/Header'),
  // Brings a table of further loaders, not the widgets themselves. An accordion therefore takes
  // two steps: this table first, then its entry 'corvantel.content.widgets.Accordion', which
  // imports the shared block widgets.
  legacyWidgets: () => import('./legacy-widgets'),
  loader: () => import('@/design/legacy/Loader'),
  mediaUploader: () => import('@/media/registerMediaUploader'),
  menuApi: () => import('@/frame/menu/MenuApi'),
  menuStore: () => import('@/frame/menu/MenuStore'),
  mobileAudioPlayer: later<{ MobileAudioPlayer: ComponentType<{ portalKey: string }> }>(),
  mobileQuicklinks: () => import('@/frame/mobile/MobileQuicklinks'),
  mobileSearch: () => import('@/search/pages'),
  myFiles: later<{ MyFilesOverlayLoader: ComponentType<MyFilesOverlayProps> }>(),
  navigation: () => import('@/navigation/NavigationMgr'),
  navigationRules: () => import('@/navigation/rules'),
  newsPage: () => import('@/news/pages/NewsPage'),
  notificationBell: () => import('@/notifications/inbox/NotificationCenterDropdown'),
  notifications: () => import('@/notifications/initializeNotifications'),
  notificationsApi: () => import('@/notifications/NotificationsApi'),
  offlineStore: () => import('@/native/offline-store'),
  // Loaded for its effects: the module exports nothing, so callers wait for it and ignore the
  // result. The loader of the ExternalScript widget asks for it by this name and resolves once
  // both are there.
  olderNames: () => import('./older-names'),
  pageHeader: () => import('@/frame/header/PageHeader'),
  // As with `legacyWidgets`, this fetches the tables `routedPages` and `pageObjects`, while the
  // code of a page comes when its own entry is called.
  pages: () => import('./pages'),
  photoViewer: () => import('@/media/photo-viewer/PhotoViewer'),
  plugins: () => import('@/native/plugins'),
  postEditor: later<{ editor: { show(parameters: EditorParameters): unknown } }>(),
  postStatistics: later<{ PostStatisticsOverlay: new () => { show(postId: string): unknown } }>(),
  // main.ts imports the same module early without waiting for it, so a call here can join a fetch
  // that is already under way or done.
  preparePage: () => import('./initialize'),
  queryPersistence: () => import('@/api/query/persistence'),
  quillmateSearch: async () => (await import('@/search/pages')).fetchAssistant(),
  requestErrorPage: () => import('@/navigation/pages/RequestErrorPage'),
  reskinWidgets: later<{ writeKivWidgetStyles(): void }>(),
  richText: () => import('@/news/richtext'),
  richTextEditor: () => import('@/editor/richtext/component'),
  runtime: () => import('@/native/runtime'),
  selectChannelDialog: later<{ SelectChannelDialog: new () => { show(newsPageId: string): unknown } }>(),
  serviceNowWidget: later<{ ServiceNowWidget: ComponentType<{ title: string; isInEditor: boolean }> }>(),
  sharePointBridge: later<object>(),
  shortVideos: later<{ ShortsVideo: ComponentType<{ source?: ShortsSource; isInEditor: boolean }> }>(),
  signinPage: () => import('@/auth/signin/SigninPage'),
  singleLogout: () => import('@/auth/singleLogout'),
  tolvaneLinkHelper: () => import('@/frame/header/TolvaneLinkHelper'),
  toolbar: () => import('@/frame/mobile/Toolbar'),
  updatePage: () => import('@/navigation/pages/download/AppUpdatePage'),
  userAbsence: later<{ UserAbsence: ComponentType<AbsenceSettings & { isInEditor: boolean }> }>(),
  userMenu: () => import('@/frame/header/UserMenu'),
  userPayslips: later<{ UserPayslips: ComponentType<{ isInEditor: boolean }> }>(),
  userTasks: later<{ UserTasks: ComponentType<{ dataSource: TasksDataSource; isInEditor: boolean }> }>(),
};

/**
 * Derived from the table, so a new entry or a changed export shows in the type by itself. For that
 * the table carries no annotation of its own: a general one, such as a `Record` with string keys,
 * would lose the names and what each gives.
 */
export type OnDemand = typeof onDemand;
