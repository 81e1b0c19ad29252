import { load } from '@/core/on-demand';
import type { LoadablePage, NavigationData } from '../types';

type Loads<Page = LoadablePage> = () => Promise<Page>;

/** The group manager opens as a dialog on the desktop. */
export interface GroupManagerPage extends LoadablePage {
  show(options: Pick<NavigationData, 'filter'>): unknown;
}

/** Where the rules get the older page objects from. Each entry gives the page to show, new or shared. */
export interface PageObjects {
  Editor: Loads;
  GroupManager: Loads<GroupManagerPage>;
  JourneyPostView: Loads;
  NotificationSettingsPage: Loads;
  NotificationsPage: Loads;
  PluginPage: Loads;
  /** Reads its state from the address; the type, when it is one of the search's own, replaces that of the state. */
  TabbedSearchResultsPage: (type: string | null) => Promise<{ page: LoadablePage; searchTerm: string }>;
  UserList: Loads;
  UserProfilePage: Loads;
  UserSettingsPage: Loads;
}

export async function getPageObjects(): Promise<PageObjects> {
  return (await load('pages')).pageObjects;
}
