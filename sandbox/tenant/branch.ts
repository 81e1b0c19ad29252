/*
 * Builds the record of one company: its identity, colours, logo, links, settings and the schema of
 * its profile fields. createBranch takes the origin and puts it in front of the paths for the
 * logo, the tracking link and the live events, and hands it on unchanged as frontendURL. The two
 * store links are fixed and do not follow the origin. Flags and legal texts come from constants at
 * module level, while the profile fields are created anew with each call.
 */
import { objectId } from '../ids';
import { legalConfig } from './legal';
import { createProfileFields, type ProfileField } from './profile-fields';

/**
 * Derived from a kind and a number, as the ids in the neighbouring files are. Records refer to one
 * another by repeating the same pair, so changing the number here changes what such references
 * have to use.
 */
export const BRANCH_ID = objectId('branch', 1);
export const PUBLIC_TOKEN = 'halvern-visitors';

/** Feature flags that the company has switched on. */
const BRANCH_FLAGS = [
  'accessibility_v2',
  'horizontal_menu',
  'intranet_floating_navigation',
  'kiv_desktop_menu',
  'desktop_menu_accessibility',
  'kiv_mobile_menu',
  'preview_client_toolbar',
  'notification_center',
  'launchpad',
  'desktop_quicklinks_v2',
  'breadcrumbs',
  'passkeys',
  'kiv_typography',
  'journey_navigator',
  'news_reposting',
  'hashtags',
  'hashtags_explore_page',
  'mentions_poc',
  'video_subtitles',
  'extended_video_embedding',
  'cad_a11y_improvements',
  'reactions',
  'news_sharing',
  'bookmark_in_newsfeed',
  'chat',
  'chat_copy_message',
  'chat_delete_message',
  'chat_edit_message',
  'chat_opt_out',
  'chat_reactions',
  'chat_share_media',
  'chat_voice_messages',
  'preview_chat_websockets',
  'profile_hover_card',
  'on_page_search',
  'modern_my_groups',
  'edit_primary_email',
  'analytics_opt_out',
  'search_results_page_v2',
  'search_results_page_v2_filters',
  'mobile_search_v2',
  'search_flyout_v2',
  'search_history',
  'semantic_search',
  'quillmate_search',
  'search_results_v2_date_filtering',
  'users_in_search_results',
  'files_in_search_results',
  'microsoft_integration',
  'merge_dev_integration',
  'merge_dev_integration_experiments',
  'multi_language_chooser',
  'content_translation',
  'outdated_content_warning',
  'post_image_caption',
  'file_manager',
  'my_files',
  'video_insights',
  'preview_audio_viewer',
  'shorts_widget',
  'content_review',
  'enable_advanced_reviews',
  'blocking_approvals',
  'intranet_content_widgets',
  'dynamic_page_widgets',
  'navigation_widget',
  'create_post_widget',
  'plugin_widget',
  'service_now_widget',
  'link_widget_custom_icons',
  'personalized_placeholders',
  'joyful_animations',
  'anchor_link_plugin',
  'quillmate_editor',
  'preview_pdf_viewer',
  'post_topic',
];

export interface Branch {
  id: string;
  name: string;
  slug: string;
  tag: string;
  colors: { backgroundColor: string; textColor: string };
  image: { icon: { url: string } };
  links: Record<string, { href: string; method: string }>;
  config: {
    flags: string[];
    displayName: string;
    availableLocales: string[];
    /**
     * A plain string, so the compiler does not check that it is one of availableLocales. Keep the
     * two in step: here 'en_US' is the second of four.
     */
    defaultLocale: string;
    passwordPolicy: { minimumLength: number; minimumComplexity: number };
    whitelabelConfig: Record<string, unknown>;
    /**
     * Lets config carry settings that are not declared above, such as tutorialActive or
     * companyEvents. They are read as unknown and must be narrowed first, and a misspelt setting
     * name passes the compiler.
     */
    [setting: string]: unknown;
  };
  profileFields: { schema: Record<string, ProfileField> };
}

/** Addresses in records are absolute, as the platform sends them. */
export function createBranch(origin: string): Branch {
  // The flags are copied, so changing them on one branch leaves BRANCH_FLAGS alone; legalConfig is
  // the same object in each branch. The origin must not end in a slash, or the paths would start
  // with two, as in "//tracking/event".
  return {
    id: BRANCH_ID,
    name: 'Halvern',
    slug: 'halvern',
    tag: 'TEST',
    colors: { backgroundColor: '#0b5e55', textColor: '#ffffff' },
    image: { icon: { url: `${origin}/api/media/halvern/image/upload/v1700000000/halvern-logo.png` } },
    links: { tracking: { href: `${origin}/tracking/event`, method: 'POST' } },
    config: {
      flags: [...BRANCH_FLAGS],
      displayName: 'Halvern',
      availableLocales: ['de_DE', 'en_US', 'fr_FR', 'pl_PL'],
      defaultLocale: 'en_US',
      passwordPolicy: { minimumLength: 8, minimumComplexity: 2 },
      whitelabelConfig: {
        frontendURL: origin,
        iosStoreLink: 'https://apps.halvern.example/ios',
        androidStoreLink: 'https://apps.halvern.example/android',
        legal: legalConfig,
      },
      internalTranslationEnabled: true,
      tutorialActive: false,
      signupGroupsActive: true,
      companyEvents: { serviceURL: `${origin}/sandbox/live`, access: 'halvern-live' },
    },
    profileFields: { schema: createProfileFields() },
  };
}
