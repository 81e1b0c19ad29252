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
}

/** What every widget can have: a card, a title and an audience. */
export const WIDGET_ATTRIBUTES = [
  'on-card',
  'title-link',
  'widget-title',
  'device-visibility',
  'group-visibility-onlyif',
  'group-visibility-unless',
];

/** Default values by attribute. Each also tells how the attribute is read: as a text, a number or a switch. */
export type AttributeDefaults = Record<string, string | number | boolean>;

/** The client's own blocks. How they are drawn comes when the first of them is shown. */
export const blockAttributes = {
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
  'accordion-block': { 'expand-first-by-default': false, 'auto-collapse': false },
  'button-block': { link: '', 'open-in-mobile-browser': false, 'background-color': '', 'text-color': '' },
  'file-list-block': { 'show-heading': false },
  'static-content-block': { 'background-color': '' },
  'user-profile-block': { 'user-id': '' },
  'infobox-block': { type: 'info', title: '', text: '' },
  'plugin-block': {
    'installation-id': '',
    height: 400,
    'height-mobile': 0,
    'disable-interaction': false,
    'disable-scrolling': false,
  },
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
