import type { BLOCK_NAMES } from '@/core/util/html';

export type BlockName = (typeof BLOCK_NAMES)[number];

/** The window of the page, or of an editor's frame. */
export type BlockWindow = Window & typeof globalThis;

/** An element that stands in stored texts and draws itself. */
export interface BlockDefinition {
  name: string;
  /** The attributes that texts keep on it. */
  attributes: string[];
  /** Absent while the script of a tenant's widget has not run. */
  factory?: (win: BlockWindow) => CustomElementConstructor;
  /** Inline ones flow in a line of text. */
  blockLevel?: 'inline';
  options?: ElementDefinitionOptions;
  /** How a widget of the tenant is called where somebody edits, and the form of its settings. */
  label?: string;
  iconUrl?: string;
  configurationSchema?: object;
  uiSchema?: object;
}

/** For whom a widget is. */
export const AUDIENCE_ATTRIBUTES = [
  'device-visibility',
  'group-visibility-onlyif',
  'group-visibility-unless',
];

/** What every widget can have: a card, a title and an audience. */
export const WIDGET_ATTRIBUTES = ['on-card', 'title-link', 'widget-title', ...AUDIENCE_ATTRIBUTES];

/** Default values by attribute. Each also tells how the attribute is read: as a text, a number or a switch. */
export type AttributeDefaults = Record<string, string | number | boolean>;

/**
 * The client's own blocks, in the order in which editors know them. How they are drawn comes when the first of them
 * is shown.
 */
export const blockAttributes = {
  'image-block': {
    src: '',
    class: '',
    title: '',
    alt: '',
    'data-original-width': 0,
    'data-original-height': 0,
    width: '',
    height: '',
    style: '',
  },
  'navigation-block': {
    'root-id': '',
    'show-icons': true,
    'expandable-folders': true,
    'highlight-current-page': true,
  },
  'news-slider-block': {
    'source-id': '',
    'source-type': 'channel',
    'feed-type': 'posts',
    layout: 'gradient',
    effect: 'slide',
    limit: 5,
    offset: 0,
    autoplay: false,
    speed: 5000,
    loop: true,
    'show-channel-names': false,
    'show-kicker': false,
    'show-teaser': false,
    'show-social-actions': false,
    'show-dots': true,
    'show-arrows': true,
    'blank-slate-text': '',
    'error-text': '',
    'hide-if-empty': false,
    'render-static-for-single-entry': false,
    updated: 0,
  },
  'mention-block': { 'user-id': '', label: '' },
  'joyful-animation-block': { type: 'confetti' },
  'accordion-block': { 'expand-first-by-default': false, 'auto-collapse': false },
  'button-block': { link: '', 'open-in-mobile-browser': false, 'background-color': '', 'text-color': '' },
  'file-list-block': { 'show-heading': false },
  'group-subscription-block': {
    'group-id': '',
    'join-label': '',
    'leave-label': '',
    'background-color': '',
    'text-color': '',
  },
  'hashtag-block': { label: '' },
  'static-content-block': { 'background-color': '' },
  'user-profile-block': { 'user-id': '' },
  'embedded-block': {
    url: '',
    height: 600,
    'height-mobile': 400,
    'enable-interaction': true,
    'enable-scrolling': true,
    'allow-fullscreen': false,
  },
  'infobox-block': { type: 'info', title: '', text: '' },
  'plugin-block': {
    'installation-id': '',
    height: 400,
    'height-mobile': 0,
    'disable-interaction': false,
    'disable-scrolling': false,
  },
  'create-post-block': { type: '', text: '', 'channel-id': '', 'newspage-id': '' },
  'user-payslips-block': {},
  'user-absence-block': {
    'render-time-off-balance': true,
    'render-time-off': true,
    'policy-mappings': '',
  },
  'user-tasks-block': { 'tasks-data-source': '' },
  'service-now-block': {},
  'short-videos-block': { 'shorts-source': '' },
} satisfies Record<BlockName, AttributeDefaults>;

/** Parts of a line of text. */
const INLINE: readonly string[] = ['image-block', 'mention-block', 'hashtag-block'];
/** They have no title, card and audience. The slider has them from what stands around it. */
const NO_WIDGETS: readonly string[] = [...INLINE, 'news-slider-block', 'joyful-animation-block'];

export const isInline = (name: string): boolean => INLINE.includes(name);
export const isWidget = (name: string): boolean => !NO_WIDGETS.includes(name);
