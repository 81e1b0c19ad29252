import type { ApiErrorRecord } from '@/api/errors';
import type { LinkDescription, LinkParameter } from '@/api/links';
import type { WhitelabelConfig } from '@/core/app';
import type { ThemeImage } from '@/core/theme/app-theme';
import type { Person } from '@/core/ui/people';
import type { UnreadMarker } from '../unreads';

export type { ApiErrorRecord as ErrorRecord } from '@/api/errors';

/** Texts by locale, such as `{en_US: {title: 'Sign in'}}`. */
export type Localized<Texts> = Record<string, Texts | undefined>;

/** An action of a record: `LinksStore` follows it by name. */
export interface LinkRecord extends LinkDescription {
  parameters?: Record<string, FormParameter> | Array<FormParameter & { id: string }>;
  form?: OnboardingField[];
  localization?: Localized<{ title?: string; label?: string }>;
}

/** A value that an action takes; on the forms of exceptions these become the fields. */
export type FormParameter = LinkParameter & Omit<OnboardingField, 'id' | 'value'>;

/** What the platform tells about the session, in its answers to discover and to every sign-in. */
export interface SessionInfo {
  sessionID?: string;
  /** In the stored stub of a session, which has no `user`. */
  hasUser?: boolean;
  user?: User | null;
  /** The public area, when nobody is signed in. */
  token?: PublicAreaToken | null;
  csrfToken?: string;
  e2eSessionID?: string;
  /** Set while the user has to settle something first, such as confirming the legal terms. */
  type?: string;
  identifier?: number;
  app?: {
    onboarding?: OnboardingConfig;
    iosCustomDownloadLink?: string;
    androidCustomDownloadLink?: string;
    recommendedIosVersion?: string;
    recommendedAndroidVersion?: string;
    updateAvailable?: boolean;
  };
  /** The groups that the user may choose from. */
  groups?: { total: number };
  users?: { links?: { search?: LinkRecord } };
  rights?: string[];
  plugins?: PluginList;
  links?: Record<string, LinkRecord>;
  versions?: { backend?: string };
  locations?: string[];
  update?: AppUpdate;
  logoutCause?: ApiErrorRecord;
  hasOnboardingConfig?: boolean;
}

export interface AppUpdate {
  optional?: boolean;
  title?: string;
  text?: string;
  action?: string;
  link?: string;
}

export interface PublicAreaToken {
  branch?: Branch;
  menuNodes?: { data: MenuNode[] };
}

/** A person as the session knows them. System profile fields stand beside the others, named by their slug. */
export interface User extends Person {
  id: string;
  userName?: { value?: string };
  /** Present when the person has a password of the platform. */
  secret?: Person['secret'];
  branch?: Branch;
  config?: UserConfig;
  groupIDs?: string[] | null;
  role?: { type?: string };
  tags?: string[];
  plugins?: PluginList;
  /** Set by the client while a sign-in is not finished. */
  temporary?: boolean;
  [profileField: string]: unknown;
}

export interface UserConfig {
  locale?: string;
  flags?: string[];
  preventTracking?: boolean;
  signupGroupsActive?: boolean;
  [setting: string]: unknown;
}

/** A tenant. */
export interface Branch {
  id: string;
  slug: string;
  name?: string;
  colors?: { backgroundColor?: string; textColor?: string };
  image?: ThemeImage;
  config?: BranchConfig;
  profileFields?: { schema?: ProfileFieldSchema; [field: string]: unknown };
  plugins?: PluginList;
  links?: Record<string, LinkRecord>;
  [field: string]: unknown;
}

export interface BranchConfig {
  displayName?: string;
  backgroundImage?: ThemeImage;
  flags?: string[];
  availableLocales?: string[];
  defaultLocale?: string;
  whitelabelConfig?: Omit<WhitelabelConfig, 'legal'> & { frontendURL?: string; legal?: LegalConfig };
  applockExcludedAccessors?: string[];
  signupGroupsActive?: boolean;
  tutorialActive?: boolean;
  customJS?: string[] | null;
  passwordPolicy?: { minimumLength?: number; minimumComplexity?: number };
  [setting: string]: unknown;
}

export interface LegalConfig {
  items?: LegalDocumentRecord[];
  confirmation?: { enabled?: boolean; localization?: Localized<{ content?: string }> };
  [setting: string]: unknown;
}

export interface LegalDocumentRecord {
  id: string;
  slug?: string;
  localization?: Localized<{ title?: string; content?: string; url?: string }>;
  showInPublic?: boolean;
  visibility?: string;
  confirmable?: boolean;
  majorVersion?: number;
  minorVersion?: number;
  groupIDs?: string[];
  [field: string]: unknown;
}

export type ProfileFieldSchema = Record<string, ProfileField>;

export interface ProfileField {
  slug?: string;
  type?: string;
  format?: string;
  priority?: number;
  /** Defined by the platform, not by the tenant. */
  system?: boolean;
  [setting: string]: unknown;
}

interface PluginList {
  total: number;
  data: Plugin[];
}

/** A kind of content, such as news or pages, and the places where the tenant installed it. */
export interface Plugin {
  id: string;
  installations?: { total: number; data: Installation[] };
  [field: string]: unknown;
}

export interface Installation {
  id: string;
  pluginID: string;
  [field: string]: unknown;
}

/** An entry of the tenant's menu: a folder, an installation of a plugin, an internal page or a divider. */
export interface MenuNode {
  id: string;
  etag?: string;
  nodeType?: string;
  /** What a news channel holds, such as "posts" or "articles". */
  contentType?: string;
  /** 1 for the nodes at the top. */
  level?: number;
  /** The parent node, or the branch for nodes at the top. */
  parentID?: string;
  pluginID?: string;
  installationID?: string;
  spaceID?: string;
  /** The plugin that a folder is meant for: "news" marks a news page. */
  restrictedPluginID?: string;
  sidebarChannelList?: string;
  feedTypes?: string[] | null;
  dashboardChannelPostLimit?: number | null;
  /** Where a link leads. */
  target?: {
    url?: string | null;
    mobile?: { enforceNewWindow?: boolean; iosNavbar?: boolean; basicAuth?: boolean } | null;
  } | null;
  config?: MenuNodeConfig;
  unreadMarker?: UnreadMarker | null;
  unreadCount?: unknown;
  reference?: unknown;
  marker?: unknown;
  children?: { total?: number; data?: MenuNode[] };
  childrenIds?: string[];
  links?: Record<string, LinkRecord>;
  /** On nodes of the session's menu index: the folder that holds the node. */
  parent?: MenuNode | null;
}

interface MenuNodeConfig {
  /** A character of the icon font. */
  icon?: string;
  logo?: MenuLogo;
  logoDark?: MenuLogo;
  logoDesktopMenu?: MenuLogo;
  localization?: Localized<MenuNodeTexts>;
  /** How the page behind the entry is laid out. */
  showPageBackground?: boolean | null;
  wideMode?: boolean | null;
  [setting: string]: unknown;
}

interface MenuNodeTexts {
  title?: string;
  /** For the bar at the bottom of the phone. */
  shortTitle?: string;
  description?: string;
  image?: { compact?: { url?: string } };
}

/** An image in two sizes. */
export interface MenuLogo {
  icon?: LogoRendition;
  original?: LogoRendition;
}

interface LogoRendition {
  url?: string;
  width?: number;
  height?: number;
}

export interface RootMenu {
  etag?: string;
  children?: { total?: number; data?: MenuNode[] };
  /** Counts everything that the user has not read. */
  unreadMarker?: UnreadMarker | null;
}

/** The ways to sign in that the tenant offers. */
export interface OnboardingConfig {
  views?: OnboardingView[];
}

export interface OnboardingView {
  id: string;
  /** "form" shows fields, "sso" a button that leaves for an identity provider. */
  type?: string;
  /** "embedded": open in the list; "button" or anything else: a button or a link that opens the view. */
  display?: string;
  enabled?: boolean;
  localization?: Localized<{ title?: string; description?: string; label?: string }>;
  links?: Record<string, LinkRecord>;
  /** The way back in for those who cannot use this one. */
  recovery?: OnboardingView;
  configKey?: string;
  displayName?: string;
  basicAuth?: boolean;
}

export interface OnboardingField {
  id: string;
  format?: string;
  value?: string;
  required?: boolean;
  localization?: Localized<{ title?: string; description?: string; icon?: string }>;
}

export interface AppLink {
  platform: 'ios' | 'android';
  link: string;
}

export interface AppLinkGroup {
  type: string;
  links: AppLink[];
}

/** What the session announces; listeners run after the change is complete. */
export interface SessionEvents {
  menuChanged: [nodes: MenuNode[]];
  menuRefreshed: [root: RootMenu];
  userInfoChanged: [user: User];
  userSystemProfileFieldChanged: [user: User];
  userLocaleChanged: [user: User];
  rightsChanged: [];
  pluginsChanged: [plugins: Plugin[]];
  branchChanged: [branch: Branch];
  branchConfigChanged: [config: BranchConfig];
  branchLocalesChanged: [config: BranchConfig];
}

/** The reasons that travel with a sign-out. */
export const LOGOUT_REASON = {
  DECLINED_LEGAL_TERMS: 'declined legal terms',
  DECLINED_MFA_VERIFICATION: 'declined mfa verification',
  HEADER_ITEM_CLICKED: 'header logout clicked',
  LOGOUT_PAGE_CLICKED: 'clicked the logout page',
  UNABLE_OBTAIN_LEGAL_TERMS: 'Unable to obtain legal terms. Logout user ...',
  PROGRESS_SESSION_INFO: 'authMgr processSessionInfo',
  SESSION_TIMEOUT: 'session timed out',
  SHAREPOINT_POST_MSG: 'Sharepoint postMessage',
  SERVICENOW_POST_MSG: 'ServiceNow postMessage',
} as const;
