import DOMPurify, { type Config, type UponSanitizeAttributeHookEvent } from 'dompurify';
import { ObservableStore } from '../adapters';
import { keepLines } from '../text/formats';
import { dropPlatformActions, isPlatformAction } from './platformActions';

/**
 * What the company's editors write: "basic" for content, "formatOnly" for short texts with simple formatting. "flat"
 * is for plain text, whoever wrote it. Formatted texts of all others follow `OUTSIDE_RULES`.
 */
export type SanitizeMode = 'basic' | 'formatOnly' | 'flat';

export type SanitizeRules = Pick<
  Config,
  | 'ALLOWED_TAGS'
  | 'FORBID_TAGS'
  | 'ALLOWED_ATTR'
  | 'ALLOW_DATA_ATTR'
  | 'ALLOW_ARIA_ATTR'
  | 'ALLOW_UNKNOWN_PROTOCOLS'
  | 'KEEP_CONTENT'
>;

export interface SanitizeOptions {
  allowComments?: boolean;
  allowIFrame?: boolean;
}

const names = (list: string) => list.split(' ');

export const _rules: Record<SanitizeMode, SanitizeRules> = {
  basic: {
    ALLOWED_TAGS: names(
      'a p ol ul li br img strong b i em u small hr span blockquote table caption thead tbody tfoot tr th td h1 h2 h3 div figure' +
        ' #text video source track button mark',
    ),
    ALLOWED_ATTR: names(
      'id class dir title style href name target rel src height width alt default crossorigin cellpadding' +
        ' cellspacing border colspan rowspan srclang type label kind controls tabindex role',
    ),
    FORBID_TAGS: ['script', 'style'],
    ALLOW_DATA_ATTR: true,
    ALLOW_UNKNOWN_PROTOCOLS: true,
    KEEP_CONTENT: true,
  },
  formatOnly: {
    ALLOWED_TAGS: names('a p br strong b i em u mention-block hashtag-block #text'),
    ALLOWED_ATTR: names('class id href target rel user-id label'),
    FORBID_TAGS: ['script', 'style'],
    ALLOW_DATA_ATTR: true,
    ALLOW_UNKNOWN_PROTOCOLS: true,
    KEEP_CONTENT: true,
  },
  flat: {
    ALLOWED_TAGS: ['#text'],
    ALLOWED_ATTR: [],
    FORBID_TAGS: ['script', 'style'],
    ALLOW_DATA_ATTR: false,
    KEEP_CONTENT: true,
  },
};

/**
 * For formatted texts of other systems and of people with an ordinary account. Nothing in them can cover the page,
 * load a picture or bring a block to life.
 */
export const OUTSIDE_RULES = {
  ALLOWED_TAGS: names(
    'a p br strong b i em u small ol ul li hr div span h1 h2 h3 h4 blockquote pre code table thead tbody tr th td #text',
  ),
  ALLOWED_ATTR: names('href target rel colspan rowspan'),
  FORBID_TAGS: ['script', 'style'],
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
  KEEP_CONTENT: true,
} satisfies SanitizeRules;

/**
 * The client's own blocks in stored texts. Texts are cleaned long before blocks are shown: every first page knows
 * their names, and nothing else of them.
 */
export const BLOCK_NAMES = [
  'accordion-block',
  'button-block',
  'create-post-block',
  'embedded-block',
  'file-list-block',
  'group-subscription-block',
  'hashtag-block',
  'image-block',
  'infobox-block',
  'joyful-animation-block',
  'mention-block',
  'navigation-block',
  'news-slider-block',
  'plugin-block',
  'service-now-block',
  'short-videos-block',
  'static-content-block',
  'user-absence-block',
  'user-payslips-block',
  'user-profile-block',
  'user-tasks-block',
] as const;

/** What content blocks add to the rules for content: elements, and attributes for all elements. */
export const extendedSanitizationElements = new Set<string>(BLOCK_NAMES);
export const extendedSanitizationAttributes = new Set<string>();

/** Counts what has been added: a text that was cleaned before may have lost a block that is known now. */
export const sanitizationRulesStore = new ObservableStore(0);

/** What a drawn block holds while somebody writes around it: markup, which no stored text brings along. */
export const HELD_CONTENT = 'data-held-content';

/** Each would let any text run scripts, since all texts share the rules. "on-card" is none of them. */
const RUNS_SCRIPTS = /^(?:on[a-z]|srcdoc$)/i;
/** Browsers act on these by themselves, on any element, and editors on the last one. */
const NEVER_SETTINGS = ['href', 'src', 'style', 'id', 'name', HELD_CONTENT];

/**
 * Makes text from the server, from editors or from users fit for the document. The result is markup, in every
 * mode: for raw text pass it on to `decodeHTML`.
 */
export function sanitize(
  text: unknown,
  mode?: SanitizeMode | SanitizeRules | null,
  options?: SanitizeOptions | null,
): string {
  if (typeof text !== 'string' || text === '') return '';
  const rules = rulesOf(mode);
  const contentOptions = rules === _rules.basic ? options : null;
  const written = rules === _rules.basic ? text : keepBracketedWords(text);
  keepsSettings = Boolean(rules.ALLOW_DATA_ATTR);
  return DOMPurify.sanitize(written, configuration(rules, contentOptions)) || '';
}

export const rulesOf = (mode?: SanitizeMode | SanitizeRules | null): SanitizeRules =>
  (typeof mode === 'string' ? _rules[mode] : mode) ?? _rules.basic;

const CLOSING_NAMES = /<\/[a-z][^\s/<>]*/g;
/** What stands in angle brackets like an element without values. */
const BRACKETED = /<(?=([a-z][^<>="']*=?)(?<!\/)>)/gi;

/** "R&D <early> shift": in names and titles, what no markup knows and nothing closes is a part of the text. */
function keepBracketedWords(text: string): string {
  // In "Tariff A<B" the rest of the text would go with an element that never ends.
  if (!text.includes('>')) return text.replaceAll('<', '&lt;');
  const closed = new Set(text.toLowerCase().match(CLOSING_NAMES));
  return text.replace(BRACKETED, (bracket, inside: string) => {
    const [name = '', more] = inside.toLowerCase().trimEnd().split(/[\s/]/);
    // In "A<B -> C", too, more than a name stands there.
    return closed.has(`</${name}`) || (!more && isElementName(name)) ? bracket : '&lt;';
  });
}

function isElementName(name: string): boolean {
  try {
    return !(document.createElement(name) instanceof HTMLUnknownElement);
  } catch {
    // Not even a name, as the address in "Ann <ann@example.com>".
    return false;
  }
}

export function extendSanitizationRules(extension: { elements?: string[]; attributes?: string[] }): void {
  const size = () => extendedSanitizationElements.size + extendedSanitizationAttributes.size;
  const before = size();
  for (const name of extension.elements ?? []) {
    if (name.includes('-')) extendedSanitizationElements.add(name);
  }
  for (const name of extension.attributes ?? []) {
    if (!RUNS_SCRIPTS.test(name) && !NEVER_SETTINGS.includes(name)) extendedSanitizationAttributes.add(name);
  }
  if (size() > before) sanitizationRulesStore.set(size());
}

const CHARACTERS: Record<string, string> = {
  '"': 'quot',
  "'": 'apos',
  '<': 'lt',
  '>': 'gt',
  '»': 'raquo',
  '›': 'rsaquo',
  '«': 'laquo',
  '‹': 'lsaquo',
  '”': 'rdquo',
  '“': 'ldquo',
  '’': 'rsquo',
  '‘': 'lsquo',
  '&': 'amp',
};
const SLASH = '&#x2F;';

const characterOf = new Map([
  [SLASH, '/'],
  // The sanitizer writes it; `encodeHTML` leaves the character as it is.
  ['&nbsp;', '\u00a0'],
  ...Object.entries(CHARACTERS).flatMap(([character, name]) => {
    const code = character.charCodeAt(0);
    const forms = [name, `#x${code.toString(16).toUpperCase()}`, `#${code}`];
    return forms.map((form): [string, string] => [`&${form};`, character]);
  }),
]);

/** Leaves named and decimal character references as they are. */
export function encodeHTML(text?: string | null): string | undefined {
  if (!text) return undefined;
  return text.replace(/&(?!(?:[a-z]+|#\d+);)|["'<>»›«‹”“’‘/]/gi, (character) =>
    character === '/' ? SLASH : `&${CHARACTERS[character]};`,
  );
}

/** The markup that shows a text as somebody typed it, character references included. */
export const textToMarkup = (text: string): string =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');

/** Decodes one level of the character references that the client writes. */
export function decodeHTML(text?: string | null): string {
  return (text ?? '').replace(/&#?\w+;/g, (reference) => characterOf.get(reference) ?? reference);
}

/** What people read of a text that may hold markup. */
export const plainText = (markup: unknown): string => decodeHTML(sanitize(markup, 'flat'));

function configuration(rules: SanitizeRules, options?: SanitizeOptions | null): Config {
  const { allowComments, allowIFrame } = options ?? {};
  const isExtended = Boolean(rules.ALLOW_DATA_ATTR);
  return {
    ...rules,
    ADD_TAGS: [
      ...(isExtended ? extendedSanitizationElements : []),
      ...(allowComments ? ['#comment'] : []),
      ...(allowIFrame ? ['iframe'] : []),
    ],
    ADD_ATTR: [
      ...(isExtended ? extendedSanitizationAttributes : []),
      ...(allowIFrame ? ['allowfullscreen', 'scrolling'] : []),
    ],
    // A comment at the start of the text would otherwise end up before the body.
    FORCE_BODY: allowComments,
  };
}

DOMPurify.addHook('uponSanitizeAttribute', (_element, attribute) => {
  if (attribute.attrName === HELD_CONTENT) attribute.keepAttr = false;
  // An untitled widget keeps its title attribute.
  if (attribute.attrName === 'data-widget-title' && !attribute.attrValue) attribute.attrValue = '\u00a0';
});
DOMPurify.addHook('uponSanitizeAttribute', dropPlatformActions);
DOMPurify.addHook('uponSanitizeAttribute', keepBlockSettings);
// Where others may have a style, it could cover the page with more than what their editor offers for words.
DOMPurify.addHook('uponSanitizeAttribute', (element, attribute) => {
  if (keepsSettings || attribute.attrName !== 'style') return;
  attribute.attrValue = keepLines(element as HTMLElement);
  attribute.keepAttr = attribute.attrValue !== '';
});
// A link can say what it likes. Nobody is signed out by one that somebody else has written.
DOMPurify.addHook('uponSanitizeAttribute', (_element, attribute) => {
  if (!keepsSettings && isPlatformAction(attribute.attrValue)) attribute.keepAttr = false;
});

/** In texts of the company's editors. */
let keepsSettings = false;

/**
 * What a block keeps in its attributes are settings, even where they look like the address of a script, or like the
 * end of a comment or an element ("Part 1 --> Part 2").
 */
function keepBlockSettings({ localName }: Element, attribute: UponSanitizeAttributeHookEvent): void {
  const { attrName } = attribute;
  if (!keepsSettings || !extendedSanitizationElements.has(localName)) return;
  if (RUNS_SCRIPTS.test(attrName) || NEVER_SETTINGS.includes(attrName)) return;
  attribute.forceKeepAttr = true;
  // It looks at this value only, and leaves the element's own as it is.
  attribute.attrValue = '';
}
