import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { isPlatformAddress } from '@/core/images';
import { fullName, getUserPic } from '@/core/ui/people';
import { parseInert } from '@/core/util/dom';
import { encodeHTML, extendedSanitizationElements, plainText, sanitize } from '@/core/util/html';
import { withoutAddresses } from '@/core/util/platformActions';

/** What editors may say about the reader and the company: `{{branch.name}}`, `{{user.profile.firstName}}`. */
export interface PersonalizationContext {
  branch?: Record<string, unknown>;
  user?: Record<string, unknown> & { groupIDs?: string[] };
}

const BRANCH_FIELDS = ['colors', 'image', 'name', 'profilefields', 'profileFieldsID', 'slug'];
const USER_FIELDS = ['externalID', 'id', 'profile', 'tags', 'groupIDs'];
const PLACEHOLDER = /\{\{([^{]+?)\}\}/g;
const PAGE_PLACEHOLDER = /\{\{(\s*(?:branch|user)\.[^{]+?)\}\}/g;
const OLDER_WIDGET = '[data-widget-src]';
/** What the others hold can be read before they are drawn. */
const UNREADABLE_WIDGET = `${OLDER_WIDGET}:not([data-widget-src$=".Section"], [data-widget-src$=".StaticContent"])`;

/** All absent in the public area. */
export function getPersonalizationContext(): PersonalizationContext {
  const user = AuthMgr.getUser();
  return {
    branch: pick(AuthMgr.getBranch(true), BRANCH_FIELDS),
    user: { ...namesOf(user), ...pick(user, USER_FIELDS) },
  };
}

/** Editors are offered the names of the reader without their place in the profile. */
function namesOf(user: User | null): Record<string, unknown> {
  const { firstName, lastName } = { ...user, ...user?.profile };
  return { firstName, lastName, fullName: fullName({ firstName, lastName }) };
}

/** Fills the placeholders of a plain text, such as an address. What is not known becomes empty. */
export const fillText = (
  text: string,
  context = getPersonalizationContext(),
  placeholder = PLACEHOLDER,
): string => text.replace(placeholder, (_, path: string) => textOf(resolve(path, context)));

/** Attributes, and options of older widgets, for which browsers load pictures and films by themselves. */
const LOADED =
  /^(?:(?:data-(?:\w+-)?)?src|srcset|poster|background|style|data|data-panel-image|(?:background-image|thumbnail)-url)$/;

/** The same for an attribute or option. No picture tells another host who reads: links, frames and buttons may. */
export function fillValue(
  name: string,
  text: string,
  context: PersonalizationContext,
  placeholder = PLACEHOLDER,
): string {
  const filled = fillText(text, context, placeholder);
  const isTold = filled !== text && LOADED.test(name) && addressesIn(name, filled).some(isElsewhere);
  return isTold ? fillText(text, { ...context, user: undefined }, placeholder) : filled;
}

function addressesIn(name: string, text: string): string[] {
  if (name !== 'style') return name === 'srcset' ? text.split(/[\s,]+/) : [text];
  const addresses: string[] = [];
  withoutAddresses(text, (address) => !addresses.push(address));
  return addresses;
}

function isElsewhere(address: string): boolean {
  if (!URL.canParse(address, document.baseURI)) return false;
  const { protocol, host, href } = new URL(address, document.baseURI);
  return protocol.startsWith('http') && host !== location.host && !isPlatformAddress(href);
}

/** The same for a text that becomes markup: a value neither opens a tag nor ends an attribute. */
export const fillPlaceholders = <Text extends string | null>(
  text: Text,
  context: PersonalizationContext,
): Text =>
  text?.replace(PLACEHOLDER, (_, path: string) => {
    const value = resolve(path, context);
    return value instanceof Element ? value.outerHTML : (encodeHTML(textOf(value)) ?? '');
  }) as Text;

/** The words of a page itself: its widgets fill their own, and what merely looks like a placeholder is text. */
export function fillPageText(html: string): string {
  if (!html.includes('{{')) return html;
  const blocks = [...extendedSanitizationElements].map((name) => CSS.escape(name));
  return fillMarkup(html, getPersonalizationContext(), PAGE_PLACEHOLDER, blocks);
}

/**
 * Fills the placeholders of markup and cleans it, in this order: with its values in place an address may have
 * become one that runs a script. Older widgets in the markup fill theirs when they are drawn.
 */
export const applyPersonalization = (html: string, context = getPersonalizationContext()): string =>
  sanitize(html.includes('{{') ? fillMarkup(html, context) : html);

/** Elements that `others` names, and what they hold, stay as they are; of older widgets all but plain texts does. */
function fillMarkup(
  html: string,
  context: PersonalizationContext,
  placeholder = PLACEHOLDER,
  others: string[] = [],
): string {
  const body = parseInert(html);
  const left = [OLDER_WIDGET, ...others].join();
  const leftTexts = [UNREADABLE_WIDGET, ...others].join();
  for (const element of body.querySelectorAll('*')) {
    if (element.closest(left)) continue;
    const isBlock = extendedSanitizationElements.has(element.localName);
    for (const attribute of element.attributes) {
      const { name, value } = attribute;
      // A block fills what it draws as markup.
      if (!isBlock || !value.includes('<')) attribute.value = fillValue(name, value, context, placeholder);
    }
  }
  const texts = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  const found: Text[] = [];
  while (texts.nextNode()) found.push(texts.currentNode as Text);
  for (const text of found) {
    if (!text.data.includes('{{') || text.parentElement?.closest(leftTexts)) continue;
    // Every second part is a path.
    const parts = text.data.split(placeholder);
    text.replaceWith(...parts.map((part, index) => (index % 2 ? toNode(resolve(part, context)) : part)));
  }
  return body.innerHTML;
}

const toNode = (value: unknown): Node | string => (value instanceof Element ? value : textOf(value));

/** Without any markup; pictures have no text. */
const textOf = (value: unknown): string => (value instanceof Element ? '' : plainText(String(value ?? '')));

function resolve(path: string, context: PersonalizationContext): unknown {
  const names = path.trim().split('.');
  if (names.length === 3 && names[2]?.startsWith('avatar')) return ownPicture(names[2]);
  let value: unknown = context;
  for (const name of names) {
    if (typeof value !== 'object' || value === null || !Object.hasOwn(value, name)) return '';
    value = (value as Record<string, unknown>)[name];
  }
  return value;
}

function ownPicture(name: string): Element | string {
  const user = AuthMgr.getUser();
  const size = Number.parseInt(name.split('avatar-')[1] ?? '', 10);
  return user ? getUserPic(user, size || undefined) : '';
}

function pick(record: object | null, fields: string[]): Record<string, unknown> {
  const entries = Object.entries(record ?? {});
  return Object.fromEntries(entries.filter(([name, value]) => value && fields.includes(name)));
}
